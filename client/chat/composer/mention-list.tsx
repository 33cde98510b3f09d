/*
 * Draws the people who match a mention being typed and reports which one is pointed at or picked.
 * Focus stays in the textarea throughout, so the marked row is made known through ids and not
 * through real focus.
 */
import { AtSign } from 'lucide-react'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import type { Mentionable } from './use-mentioning'

interface MentionListProps {
  id: string
  /**
   * An entry with an empty `id` has no avatar and gets an @ sign in its place.
   */
  people: Mentionable[]
  /**
   * An index into `people`, counted from 0. The owner keeps it, so the keyboard and the mouse move
   * the same mark.
   */
  marked: number
  onMark(place: number): void
  onPick(person: Mentionable): void
}

/** Whom to name, above the field where an @ is typed. */
export const MentionList = ({ id, people, marked, onMark, onPick }: MentionListProps) => (
  <div
    id={id}
    role="listbox"
    aria-label="People"
    className="vkx-fade-in quiet-scroll absolute bottom-full left-0 z-10 mb-1.5 max-h-[min(320px,40dvh)] w-full max-w-96 overflow-y-auto rounded-lg border border-line bg-card p-1 shadow-float"
  >
    {people.map((person, place) => (
      <button
        key={person.id}
        id={optionId(id, place)}
        type="button"
        role="option"
        tabIndex={-1}
        aria-selected={place === marked}
        // the field keeps the focus
        onMouseDown={event => event.preventDefault()}
        onMouseMove={() => onMark(place)}
        onClick={() => onPick(person)}
        className={mergeClasses(
          'flex w-full items-center gap-2.5 rounded-sm px-2 py-1.5 text-left text-sm max-sm:py-2.5',
          place === marked && 'bg-hover',
        )}
      >
        {person.id ? (
          <Avatar id={person.id} name={person.name} size={24} />
        ) : (
          <span className="grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft text-violet-ink">
            <AtSign className="size-3.5" aria-hidden="true" />
          </span>
        )}
        <span className="max-w-[60%] shrink-0 truncate font-medium">{person.name}</span>
        <span className="min-w-0 truncate text-muted text-xs">
          {[person.title, person.away && 'on leave'].filter(Boolean).join(' · ')}
        </span>
      </button>
    ))}
  </div>
)

/**
 * The rows and the field's `aria-activedescendant` both build their id here and must agree, or a
 * screen reader can't find the marked row. List `m` and place 2 give `m-2`.
 */
export const optionId = (list: string, place: number) => `${list}-${place}`
