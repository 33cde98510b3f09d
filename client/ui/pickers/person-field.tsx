/*
 * A form control that looks like an input and opens a `PeopleList` in a popover. The button shows
 * the person whose id is `value`, and choosing someone reports the id and closes the popover. Only
 * the open state is kept here.
 */
import { ChevronDown } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import { Avatar } from '../avatar'
import { ENTRY, FORM_ENTRY } from '../input'
import { mergeClasses } from '../merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../popover'
import { PeopleList, type PeopleListProps } from './people-list'

/**
 * What a form hands to its control, passed on to the button as it is.
 */
type Trigger = Pick<ComponentProps<'button'>, 'id' | 'disabled' | 'aria-describedby' | 'aria-invalid'>

/** One of many people, in a form; inside a `Field`. */
export function PersonField({
  id,
  placeholder = 'Choose a person',
  onChange,
  people,
  value,
  anyone,
  ungrouped,
  addSomeone,
  ...trigger
}: Pick<PeopleListProps, 'people' | 'value' | 'onChange' | 'anyone' | 'ungrouped' | 'addSomeone'> &
  Trigger & { placeholder?: string }) {
  const [open, setOpen] = useState(false)
  // Undefined when the id is nobody's in `people`; the button then shows the placeholder without
  // an avatar.
  const chosen = people.find(person => person.id === value)
  // The button is named by the element with the id `${id}-label` and by its own text, so both the
  // field and the person are read out. That label must be rendered by whatever surrounds this.
  return (
    // modal, as the dialog around it would keep the list from scrolling
    <Popover modal open={open} onOpenChange={setOpen}>
      <PopoverTrigger
        {...trigger}
        id={id}
        aria-labelledby={`${id}-label ${id}`}
        className={mergeClasses(ENTRY, FORM_ENTRY, 'flex items-center gap-2 text-left')}
      >
        {chosen && <Avatar id={chosen.id} name={chosen.name} size={22} />}
        <span className="min-w-0 grow truncate">
          {chosen?.name ?? placeholder}
          {chosen?.title && <span className="text-muted"> · {chosen.title}</span>}
        </span>
        <ChevronDown className="size-4 shrink-0 text-faint" aria-hidden="true" />
      </PopoverTrigger>
      <PopoverContent
        align="start"
        aria-labelledby={`${id}-label`}
        className="w-(--radix-popover-trigger-width) min-w-72 p-0"
      >
        <PeopleList
          people={people}
          value={value}
          anyone={anyone}
          ungrouped={ungrouped}
          addSomeone={
            addSomeone && {
              ...addSomeone,
              // Stands after the spread so that it replaces the caller's handler. Without this
              // wrapper, the modal popover would stay open over whatever the handler shows.
              onChoose: typed => {
                setOpen(false)
                addSomeone.onChoose(typed)
              },
            }
          }
          onChange={person => {
            onChange(person)
            setOpen(false)
          }}
        />
      </PopoverContent>
    </Popover>
  )
}
