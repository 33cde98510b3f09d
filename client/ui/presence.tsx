/*
 * Shows who else is at a record: a row of overlapping avatars, and a line about those who are
 * typing. Both take a list of people, render nothing when there is nobody to show, and are
 * `status` regions, so that screen readers can announce them.
 */
import type { PresencePerson } from '../../model/kernel/live'
import { presenceText, typingText } from '../core/presence'
import { Avatar } from './avatar'
import { mergeClasses } from './merge-classes'

/**
 * Faces drawn before the rest become a count: 6 people give 4 avatars and “+2”.
 */
const MOST_FACES = 4

/** Who else has this record open. */
export function PresenceAvatars({ people, className }: { people: PresencePerson[]; className?: string }) {
  if (!people.length) return null
  // Made from the whole list, not just from the faces that are drawn.
  const label = presenceText(people)
  return (
    <span
      role="status"
      aria-label={label}
      title={label}
      className={mergeClasses('vkx-fade-in flex items-center', className)}
    >
      {people.slice(0, MOST_FACES).map(({ id, name }, index) => (
        <span
          key={id}
          className={mergeClasses('relative rounded-full ring-2 ring-background', index && '-ml-1.5')}
        >
          <Avatar id={id} name={name} size={24} />
          <span className="absolute right-0 bottom-0 size-2 rounded-full bg-good ring-2 ring-background" />
        </span>
      ))}
      {people.length > MOST_FACES && (
        <span className="num -ml-1.5 grid size-6 place-items-center rounded-full bg-surface text-2xs ring-2 ring-background">
          +{people.length - MOST_FACES}
        </span>
      )}
    </span>
  )
}

export function TypingLine({ people, className }: { people: PresencePerson[]; className?: string }) {
  // Filtered first, so that people who are here but not typing neither keep the line up nor reach
  // `typingText`.
  const typing = people.filter(person => person.typing)
  if (!typing.length) return null
  // The three dots bounce 120 ms apart and are hidden from screen readers, which get the words
  // alone.
  return (
    <p
      role="status"
      className={mergeClasses('vkx-fade-in flex items-center gap-1.5 text-muted text-xs', className)}
    >
      <span className="flex gap-0.5" aria-hidden="true">
        {[0, 120, 240].map(delay => (
          <span
            key={delay}
            className="size-1 animate-bounce rounded-full bg-muted"
            style={{ animationDelay: `${delay}ms` }}
          />
        ))}
      </span>
      {typingText(people)}
    </p>
  )
}
