import type { ComponentProps } from 'react'
import type { BookPerson } from '../../../model/secretarial/book'
import type { DirectoryEntry } from '../../../model/secretarial/methods'
import { PersonField } from '../../ui/pickers/person-field'
import { draftOf } from './directory'

interface BookPersonSelectProps
  extends Omit<ComponentProps<typeof PersonField>, 'people' | 'ungrouped' | 'addSomeone'> {
  people: BookPerson[]
  /** what they are called among candidates */
  group?: string | undefined
  /** colleagues who would join the book */
  candidates?: DirectoryEntry[]
  /** somebody has to join the book before they can be chosen; without a draft, somebody new */
  onAdd?: (draft?: Partial<BookPerson>) => void
}

/** Somebody of the company book. */
export function BookPersonSelect({
  people,
  group = 'In the company book',
  candidates = [],
  onAdd,
  onChange,
  placeholder = 'Choose',
  ...field
}: BookPersonSelectProps) {
  const choose = (id: string) => {
    const candidate = candidates.find(one => one.id === id)
    if (candidate) onAdd?.(draftOf(candidate))
    else onChange(id)
  }
  return (
    <PersonField
      {...field}
      placeholder={placeholder}
      people={[
        ...people.map(({ id, name }) => ({ id, name, group })),
        ...candidates.map(({ id, name, title }) => ({ id, name, title })),
      ]}
      ungrouped="From People › Directory"
      addSomeone={
        onAdd && { label: 'Add someone new…', onChoose: name => (name ? onAdd({ name }) : onAdd()) }
      }
      onChange={choose}
    />
  )
}
