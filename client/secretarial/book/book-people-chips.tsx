/*
 * Offers people as chips that can be switched on and off, with the chosen ids held by the parent.
 * A chip of somebody in the book toggles their id through onChange. Chips for candidates and for
 * someone new have no on state and choose nobody; they call onAdd, with a draft or without, and
 * leave it to the parent to add the person.
 */
import { Check, Plus } from 'lucide-react'
import type { BookPerson } from '../../../model/secretarial/book'
import type { DirectoryEntry } from '../../../model/secretarial/methods'
import { FilterChip } from '../../ui/form/filter-chip'
import { useFoldedList } from '../../ui/use-folded-list'
import { draftOf } from './directory'

interface BookPeopleChipsProps {
  id?: string
  'aria-describedby'?: string
  /** ids */
  value: string[]
  /**
   * Receives the complete new selection, not just the id that changed.
   */
  onChange(ids: string[]): void
  people: BookPerson[]
  /** colleagues who would join the book */
  candidates?: DirectoryEntry[]
  /** somebody has to join the book before they can be chosen; without a draft, somebody new */
  onAdd?: (draft?: Partial<BookPerson>) => void
}

const MOST_SHOWN = 24

/** Some of the people in the company book. */
export function BookPeopleChips({
  id,
  value,
  onChange,
  people,
  candidates = [],
  onAdd,
  ...field
}: BookPeopleChipsProps) {
  // Folding applies to people only; candidates are all listed. Somebody chosen is shown even when
  // folded away, so a selection is never hidden and can be undone.
  const { shown, link } = useFoldedList(people, MOST_SHOWN)
  // Keeps the order of choosing: from [a, b], clicking a gives [b], and clicking it again gives
  // [b, a].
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
      {candidates.map(candidate => (
        <FilterChip
          key={candidate.id}
          on={false}
          className="border-dashed"
          title="In People › Directory: adds them to the company book"
          onClick={() => onAdd?.(draftOf(candidate))}
        >
          <Plus aria-hidden="true" className="size-3.5" />
          {candidate.name}
        </FilterChip>
      ))}
      {onAdd && (
        <FilterChip on={false} className="border-dashed" onClick={() => onAdd()}>
          <Plus aria-hidden="true" className="size-3.5" />
          Someone new
        </FilterChip>
      )}
      {!people.length && !onAdd && <p className="text-muted text-sm">No one in the book yet.</p>}
      {link}
    </div>
  )
}
