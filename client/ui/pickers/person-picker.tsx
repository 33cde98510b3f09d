/*
 * Puts a `PeopleList` behind a `Picker` button and closes the popover once somebody is chosen.
 */
import type { ComponentProps } from 'react'
import { PeopleList, type PeopleListProps } from './people-list'
import { Picker } from './picker'

interface PersonPickerProps extends PeopleListProps, Pick<ComponentProps<typeof Picker>, 'align'> {
  /** what the button says while nobody is chosen */
  everyone: string
}

/** One of many people, in a filter bar. */
export function PersonPicker({ everyone, align, label = 'Person', onChange, ...list }: PersonPickerProps) {
  // Nobody found, whether none is chosen or the id is unknown, makes the button say `everyone`.
  // The same text is the list's `anyone` row, unless the caller passes one, as the spread comes
  // later.
  const chosen = list.people.find(({ id }) => id === list.value)
  return (
    <Picker label={label} text={chosen?.name ?? everyone} align={align}>
      {close => (
        <div className="w-72">
          <PeopleList
            anyone={everyone}
            {...list}
            onChange={person => {
              onChange(person)
              close()
            }}
          />
        </div>
      )}
    </Picker>
  )
}
