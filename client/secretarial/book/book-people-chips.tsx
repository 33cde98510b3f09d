import { Check, Plus } from 'lucide-react'
import type { BookPerson } from '../../../model/secretarial/book'
import { FilterChip } from '../../ui/form/filter-chip'
import { useFoldedList } from '../../ui/use-folded-list'

interface BookPeopleChipsProps {
  id?: string
  'aria-describedby'?: string
  /** ids */
  value: string[]
  onChange(ids: string[]): void
  people: BookPerson[]
  onAdd?: () => void
}

const MOST_SHOWN = 24

/** Some of the people in the company book. */
export function BookPeopleChips({ id, value, onChange, people, onAdd, ...field }: BookPeopleChipsProps) {
  const { shown, link } = useFoldedList(people, MOST_SHOWN)
  const toggle = (person: string) =>
    onChange(value.includes(person) ? value.filter(other => other !== person) : [...value, person])
  return (
    <div
      id={id}
      role="group"
      aria-labelledby={id && `${id}-label`}
      {...field}
      className="flex flex-wrap items-center gap-2"
    >
      {people
        .filter(person => shown.includes(person) || value.includes(person.id))
        .map(person => {
          const isChosen = value.includes(person.id)
          return (
            <FilterChip key={person.id} on={isChosen} onClick={() => toggle(person.id)}>
              {isChosen && <Check aria-hidden="true" className="size-3.5" />}
              {person.name}
            </FilterChip>
          )
        })}
      {onAdd && (
        <FilterChip on={false} className="border-dashed" onClick={onAdd}>
          <Plus aria-hidden="true" className="size-3.5" />
          Someone new
        </FilterChip>
      )}
      {!people.length && !onAdd && <p className="text-muted text-sm">No one in the book yet.</p>}
      {link}
    </div>
  )
}
