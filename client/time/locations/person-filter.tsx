import { Check, ChevronDown, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { groupBy } from '../../../model/group-by'
import type { LocationsAnswer } from '../../../model/time/locations'
import { Avatar } from '../../ui/avatar'
import { Command, CommandEmpty, CommandGroup, CommandInput, CommandItem, CommandList } from '../../ui/command'
import { Picker } from '../../ui/pickers/picker'

interface PersonFilterProps {
  people: LocationsAnswer['people']
  /** an id, or empty for everyone */
  value: string
  onChange(person: string): void
}

/** Whose check-ins to look at, by department. */
export function PersonFilter(props: PersonFilterProps) {
  const { people, value, onChange } = props
  /** the departments somebody folded or unfolded */
  const [opened, setOpened] = useState<Record<string, boolean>>({})
  return (
    <Picker
      align="end"
      label="Person"
      text={people.find(({ personId }) => personId === value)?.name ?? 'Everyone'}
    >
      {close => (
        <PeopleList
          {...props}
          onChange={person => {
            onChange(person)
            close()
          }}
          opened={opened}
          onOpen={(department, isOpen) => setOpened({ ...opened, [department]: isOpen })}
        />
      )}
    </Picker>
  )
}

const NO_DEPARTMENT = 'No department'
/** So many people are found sooner by their department. */
const MOST_UNFOLDED = 60
const MOST_LISTED = 200

interface PeopleListProps extends PersonFilterProps {
  opened: Record<string, boolean>
  onOpen(department: string, isOpen: boolean): void
}

function PeopleList({ people, value, onChange, opened, onOpen }: PeopleListProps) {
  const [search, setSearch] = useState('')
  const words = search.toLowerCase().split(/\s+/).filter(Boolean)
  const isSearch = words.length > 0
  const isOpen = (department: string) => isSearch || (opened[department] ?? people.length <= MOST_UNFOLDED)
  const found = people.filter(({ name, department, title }) => {
    const text = `${name} ${department} ${title}`.toLowerCase()
    return words.every(word => text.includes(word))
  })
  const groups = [...groupBy(found, ({ department }) => department || NO_DEPARTMENT)].sort(
    ([one], [other]) =>
      Number(one === NO_DEPARTMENT) - Number(other === NO_DEPARTMENT) || one.localeCompare(other),
  )
  const shown = groups.flatMap(([department, members]) =>
    isOpen(department) ? members.toSorted((one, other) => one.name.localeCompare(other.name)) : [],
  )
  const listed = new Set(shown.slice(0, MOST_LISTED))
  return (
    <Command label="Person" loop shouldFilter={false} className="w-72">
      <CommandInput
        autoFocus
        autoComplete="off"
        value={search}
        onValueChange={setSearch}
        aria-label="Search people"
        placeholder="Search name or department"
      />
      <CommandList className="max-h-[340px]">
        <CommandEmpty>Nobody matches "{search.trim()}".</CommandEmpty>
        {!isSearch && (
          <CommandItem value="everyone" onSelect={() => onChange('')} className="m-1 mb-0">
            <span className="grow">Everyone</span>
            <span className="num text-muted">{people.length}</span>
            {!value && <Check aria-label="Chosen" />}
          </CommandItem>
        )}
        {groups.map(([department, members]) => (
          <CommandGroup key={department} heading={isSearch && `${department} · ${members.length}`}>
            {!isSearch && (
              <CommandItem
                value={`department ${department}`}
                aria-expanded={isOpen(department)}
                onSelect={() => onOpen(department, !isOpen(department))}
                className="font-medium text-compact text-muted"
              >
                {isOpen(department) ? <ChevronDown /> : <ChevronRight />}
                <span className="grow">{department}</span>
                <span className="num font-normal">{members.length}</span>
              </CommandItem>
            )}
            {shown
              .filter(person => listed.has(person) && members.includes(person))
              .map(({ personId, name, title }) => (
                <CommandItem key={personId} value={personId} onSelect={() => onChange(personId)}>
                  <Avatar id={personId} name={name} size={24} />
                  <span className="min-w-0 grow">
                    <span className="block truncate">{name}</span>
                    {title && <span className="block truncate text-muted text-xs">{title}</span>}
                  </span>
                  {personId === value && <Check aria-label="Chosen" />}
                </CommandItem>
              ))}
          </CommandGroup>
        ))}
        {shown.length > MOST_LISTED && (
          <p className="num px-3 py-2 text-compact text-muted">
            {shown.length - MOST_LISTED} more. Type a name or department to find them.
          </p>
        )}
      </CommandList>
    </Command>
  )
}
