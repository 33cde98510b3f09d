/*
 * Draws the bar of the letter editor from groups of Tool objects, with a button for details, the
 * history tools and a menu for headings, lines and new pages. The details button opens no list
 * itself: it types a brace, and the extension from use-field-menu, listening in the same editor,
 * opens the list.
 */
import type { Editor } from '@tiptap/react'
import { Braces, Ellipsis, Heading, Minus, SeparatorHorizontal, TextAlignCenter } from 'lucide-react'
import { Toolbar } from 'radix-ui'
import { Fragment, useState } from 'react'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '../../dropdown-menu'
import { BOLD, BULLETS, HISTORY, ITALIC, inText, NUMBERS, TABLE, TICKS, UNDERLINE } from '../text-tools'
import { keepsFocus, TEXT_TOOL, TOOL, type Tool, ToolBar, ToolButton, ToolDivider, useChanges } from '../tool'

/**
 * `takesDetails` must agree with whether the editor was given the brace extension; LetterEditor
 * derives both from its items. Otherwise the button would only leave a `{` in the text.
 */
export function EditorToolbar({ editor, takesDetails }: { editor: Editor; takesDetails: boolean }) {
  useChanges(editor)
  return (
    <ToolBar aria-label="Formatting" className="sticky top-0 z-10 shrink-0 bg-card sm:pr-1.5 sm:after:hidden">
      {TOOLS.map((group, index) => (
        <Fragment key={index}>
          {index > 0 && <ToolDivider />}
          {group.map(tool => (
            <ToolButton key={tool.label} editor={editor} tool={tool} />
          ))}
        </Fragment>
      ))}
      {takesDetails && (
        <>
          <ToolDivider />
          <Toolbar.Button
            title="Add a detail (or type {)"
            onMouseDown={keepsFocus}
            onClick={() => inText(editor).insertContent('{').run()}
            className={TEXT_TOOL}
          >
            <Braces aria-hidden="true" />
            Detail
          </Toolbar.Button>
        </>
      )}
      <span className="grow" />
      {HISTORY.map(tool => (
        <ToolButton key={tool.label} editor={editor} tool={tool} />
      ))}
      <MoreMenu editor={editor} />
    </ToolBar>
  )
}

function MoreMenu({ editor }: { editor: Editor }) {
  // Held here because a mouse that leaves the content closes the menu. A finger fires pointerleave
  // too, when it is lifted, and is passed over so that a tap doesn't shut the menu.
  const [open, setOpen] = useState(false)
  // On closing, the focus would go back to the trigger; that is prevented while the editor has it,
  // so the cursor stays in the letter.
  return (
    <DropdownMenu open={open} onOpenChange={setOpen} modal={false}>
      <Toolbar.Button asChild>
        <DropdownMenuTrigger aria-label="More" title="More" className={TOOL}>
          <Ellipsis aria-hidden="true" />
        </DropdownMenuTrigger>
      </Toolbar.Button>
      <DropdownMenuContent
        align="end"
        onPointerLeave={({ pointerType }) => pointerType === 'mouse' && setOpen(false)}
        onCloseAutoFocus={event => editor.isFocused && event.preventDefault()}
      >
        <DropdownMenuItem onSelect={() => inText(editor).toggleHeading({ level: 2 }).run()}>
          <Heading />
          Heading
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => inText(editor).setHorizontalRule().run()}>
          <Minus />
          Line across
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => inText(editor).insertContent({ type: 'pageBreak' }).run()}>
          <SeparatorHorizontal />
          Start a new page
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

const CENTRE: Tool = {
  label: 'Centre',
  icon: TextAlignCenter,
  run: editor => inText(editor).toggleTextAlign('center').run(),
  // Without a node name this matches a centred heading as well as a centred paragraph.
  isOn: editor => editor.isActive({ textAlign: 'center' }),
}

/**
 * The label is also the button's React key, so labels must differ within a group.
 */
const TOOLS = [
  [BOLD, ITALIC, UNDERLINE],
  [BULLETS, NUMBERS, { ...TICKS, label: 'Checklist' }, TABLE, CENTRE],
]
