/*
 * Lets somebody tick colleagues in a popover and shows the first names of those picked on its
 * button. The picker holds no choice of its own: `value` comes in as ids, and each tick hands a
 * whole new list to `onChange`, which the parent has to pass back for the tick to show.
 */
import { ChevronDown, Users } from 'lucide-react'
import type { TeamMember } from '../../../model/hiring/job-methods'
import { firstName, joinNames } from '../../../model/names'
import { ENTRY, FORM_ENTRY } from '../../ui/input'
import { mergeClasses } from '../../ui/merge-classes'
import { TickList } from '../../ui/pickers/tick-list'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'

/**
 * The order of `value` carries meaning: names are shown in it, and a new pick is put at the end.
 */
interface TeamPickerProps {
  people: TeamMember[]
  value: string[]
  onChange(ids: string[]): void
  /** shown while nobody is picked */
  empty: string
  /**
   * Also the stem of the label's id: a picker with id `panel` is named by the element
   * `panel-label` together with its own text.
   */
  id?: string
}

/** Several colleagues, in the order in which they were picked. */
export function TeamPicker({ people, value, onChange, empty, id }: TeamPickerProps) {
  // An id that matches nobody in `people` drops out of the names but stays in `value`, and
  // toggling others keeps it. With only such ids, as while the team is still loading, the button
  // shows the `empty` text.
  const picked = value.flatMap(one => people.find(person => person.id === one)?.name ?? [])
  return (
    <Popover>
      <PopoverTrigger
        id={id}
        aria-labelledby={`${id}-label ${id}`}
        className={mergeClasses(ENTRY, FORM_ENTRY, 'flex items-center gap-2 text-left')}
      >
        <Users aria-hidden="true" className="size-4 shrink-0 text-faint" />
        <span className={mergeClasses('min-w-0 grow truncate', !picked.length && 'text-muted')}>
          {picked.length ? joinNames(picked.map(firstName)) : empty}
        </span>
        <ChevronDown aria-hidden="true" className="size-4 shrink-0 text-faint" />
      </PopoverTrigger>
      <PopoverContent align="start" className="grid w-(--radix-popover-trigger-width) min-w-72 gap-2 p-2">
        <TickList
          items={people}
          keyOf={person => person.id}
          textOf={({ name, title }) => `${name} ${title}`}
          isPicked={person => value.includes(person.id)}
          onToggle={({ id: own }) =>
            onChange(value.includes(own) ? value.filter(one => one !== own) : [...value, own])
          }
          searchLabel="Search people"
          nobody={typed => (typed ? `Nobody is called “${typed}”.` : 'Invite your team in People first.')}
          className="max-h-64"
        >
          {({ name, title }) => (
            <span className="min-w-0">
              <span className="block truncate">{name}</span>
              <span className="block truncate text-compact text-muted">{title}</span>
            </span>
          )}
        </TickList>
      </PopoverContent>
    </Popover>
  )
}
