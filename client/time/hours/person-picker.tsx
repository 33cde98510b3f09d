/*
 * Lets the viewer pick one person from a roster, or nobody in particular, through a searchable
 * list in a popup. PersonPicker holds no choice of its own: the value comes from the caller, and a
 * pick goes out through onChange before the popup is closed. PeopleList keeps just the search text
 * and derives the matches and their department groups from it on each render.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { groupBy } from '../../../model/group-by'
import type { RosterPerson } from '../../../model/time/hours'
import { Avatar } from '../../ui/avatar'
import { Command, CommandEmpty, CommandGroup, CommandInput, CommandItem, CommandList } from '../../ui/command'
import { Picker } from '../../ui/pickers/picker'

interface PersonPickerProps {
  /** an id, or empty for anyone */
  value: string
  roster: RosterPerson[]
  /**
   * Gets an empty string when "Anyone" is picked.
   */
  onChange(person: string): void
}

/** One of the people the viewer may look at, found by name, department or team. */
export function PersonPicker({ value, roster, onChange }: PersonPickerProps) {
  // An id that isn't in the roster finds nobody, so the button then reads "Anyone" as well.
  const chosen = roster.find(({ id }) => id === value)
  return (
    <Picker label="Person" text={chosen?.name ?? 'Anyone'}>
      {close => (
        <PeopleList
          value={value}
          roster={roster}
          onChange={person => {
            onChange(person)
            close()
          }}
        />
      )}
    </Picker>
  )
}

function PeopleList({ value, roster, onChange }: PersonPickerProps) {
  const [search, setSearch] = useState('')
  // An empty search is contained in every text, so the whole roster is listed until something is
  // typed.
  const wanted = search.trim().toLowerCase()
  // The search must occur within a single field; words spread over name and team don't match
  // together.
  const found = roster.filter(({ name, pid, dept, team }) =>
    [name, pid, dept, team].some(text => text.toLowerCase().includes(wanted)),
  )
  // Subtracting the two booleans puts groups that start with "No " last, and names decide the
  // rest: "Accounts", "Sales", "No department".
  const groups = [...groupBy(found, ({ dept }) => dept)].sort(
    ([one], [other]) => Number(isNone(one)) - Number(isNone(other)) || one.localeCompare(other),
  )
  // Filtering is switched off in Command because it is done above on four fields, while the items
  // carry ids as their values.
  return (
    <Command label="People" shouldFilter={false} className="w-72">
      <CommandInput
        autoFocus
        value={search}
        onValueChange={setSearch}
        aria-label="Find a person"
        placeholder="Find a person or department"
      />
      <CommandList className="max-h-[340px]">
        <CommandEmpty>Nobody called “{search}”.</CommandEmpty>
        {!wanted && (
          <CommandGroup>
            <CommandItem value="anyone" onSelect={() => onChange('')}>
              <span className="grow">Anyone</span>
              {!value && <Check aria-label="Chosen" />}
            </CommandItem>
          </CommandGroup>
        )}
        {groups.map(([dept, people]) => (
          <CommandGroup key={dept} heading={dept}>
            {people.map(({ id, name, team }) => (
              <CommandItem key={id} value={id} onSelect={() => onChange(id)}>
                <Avatar id={id} name={name} size={22} />
                <span className="min-w-0 grow truncate">
                  {name}
                  {team !== 'No team' && <span className="text-muted"> {team}</span>}
                </span>
                {id === value && <Check aria-label="Chosen" />}
              </CommandItem>
            ))}
          </CommandGroup>
        ))}
      </CommandList>
    </Command>
  )
}

/**
 * The space matters: "No team" counts, "Northern" doesn't.
 */
const isNone = (group: string) => group.startsWith('No ')
