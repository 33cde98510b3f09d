import { useState } from 'react'
import type { LocationsAnswer } from '../../../model/time/locations'
import { PersonPicker } from '../../ui/pickers/person-picker'

interface PersonFilterProps {
  people: LocationsAnswer['people']
  /** an id, or empty for everyone */
  value: string
  onChange(person: string): void
}

/** So many people are found sooner by their department. */
const MOST_UNFOLDED = 60

/** Whose check-ins to look at, by department. */
export function PersonFilter({ people, value, onChange }: PersonFilterProps) {
  /** the departments somebody folded or unfolded */
  const [opened, setOpened] = useState<Record<string, boolean>>({})
  return (
    <PersonPicker
      align="end"
      everyone="Everyone"
      anyone={
        <>
          Everyone
          <span className="num text-muted">{people.length}</span>
        </>
      }
      people={people
        .map(({ personId, name, title, department }) => ({ id: personId, name, title, group: department }))
        .sort((one, other) => one.name.localeCompare(other.name))}
      ungrouped="No department"
      folds={{
        isOpen: department => opened[department] ?? people.length <= MOST_UNFOLDED,
        onOpen: (department, isOpen) => setOpened({ ...opened, [department]: isOpen }),
      }}
      value={value}
      onChange={onChange}
      label="Person"
      searchLabel="Search people"
      placeholder="Search name or department"
      nobody={search => `Nobody matches "${search}".`}
    />
  )
}
