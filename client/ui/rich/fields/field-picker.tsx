/*
 * A toolbar button opens a searchable list of template fields under group headings, and the picked
 * one is written into the editor. The editor's selection sets the words of the button and is also
 * what the field replaces, so it has to outlast the opening and closing of the list.
 */
import type { Editor } from '@tiptap/react'
import { Braces, ChevronDown } from 'lucide-react'
import { Toolbar } from 'radix-ui'
import { useState } from 'react'
import { Command, CommandEmpty, CommandGroup, CommandInput, CommandItem, CommandList } from '../../command'
import { Popover, PopoverContent, PopoverTrigger } from '../../popover'
import { keepsFocus, TOOL } from '../tool'
import { FIELD_GROUPS, type TemplateField } from './template-field'

/** Puts a field at the cursor, or in the place of the selected words. */
export function FieldPicker({ editor, fields }: { editor: Editor; fields: TemplateField[] }) {
  // Held here because picking a field closes the popover from code.
  const [open, setOpen] = useState(false)
  // Read while rendering and not watched: a new selection shows once something renders this
  // component again.
  const { from, to } = editor.state.selection
  const words = editor.state.doc.textBetween(from, to, ' ')
  const insert = (key: string) => {
    setOpen(false)
    // The key `job.grade` goes in as the text `{{job.grade}}`, in place of the selection if there
    // is one.
    editor.chain().focus().insertContent(`{{${key}}}`).run()
  }
  // `editor.isFocused` tells the mouse from the keyboard: while the editor still has the focus,
  // the popover's own focus moves are prevented, both on opening and on closing.
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <Toolbar.Button asChild>
        <PopoverTrigger
          title={words ? 'Turn the selected words into a field' : 'Insert a field'}
          onMouseDown={keepsFocus}
          className={`${TOOL} w-auto gap-1.5 px-2 font-medium`}
        >
          <Braces aria-hidden="true" />
          {words ? 'Make field' : 'Field'}
          <ChevronDown aria-hidden="true" />
        </PopoverTrigger>
      </Toolbar.Button>
      <PopoverContent
        align="start"
        aria-label="Fields"
        // with a mouse, one goes on writing; with the keyboard, this is where one wants to be
        onOpenAutoFocus={event => editor.isFocused && event.preventDefault()}
        onCloseAutoFocus={event => editor.isFocused && event.preventDefault()}
        className="p-0"
      >
        {words && (
          <p className="truncate px-3 pt-2.5 text-compact text-muted">Replace “{words.slice(0, 40)}” with:</p>
        )}
        <Command label="Fields" filter={holds}>
          <CommandInput placeholder="Find a field" />
          <CommandList>
            <CommandEmpty>No field is called that.</CommandEmpty>
            {Object.entries(FIELD_GROUPS).map(([group, title]) => (
              <CommandGroup key={group} heading={title}>
                {fields
                  .filter(field => field.group === group)
                  .map(({ key, label }) => (
                    <CommandItem key={key} value={`${label} ${key}`} onSelect={() => insert(key)}>
                      {label}
                    </CommandItem>
                  ))}
              </CommandGroup>
            ))}
          </CommandList>
        </Command>
      </PopoverContent>
    </Popover>
  )
}

/**
 * Answers 1 or 0, so a field either matches or doesn't, with no ranking among matches. Label and
 * key are searched as one string: `grade` finds the key `job.grade` whatever its label says.
 */
const holds = (field: string, typed: string) => Number(field.toLowerCase().includes(typed.toLowerCase()))
