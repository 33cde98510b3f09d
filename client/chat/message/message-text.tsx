/*
 * Turns the text of a message into React elements. `textParts` splits it into typed parts, with
 * the help of the people it mentions, and `Part` picks the markup for each kind. Text is handed to
 * React as children, so markup typed by somebody shows as characters.
 */
import type { ChatPerson } from '../../../model/chat/chat'
import { type TextPart, textParts } from '../../../model/chat/message-text'
import { findById } from '../../core/find-by-id'
import { mergeClasses } from '../../ui/merge-classes'

interface MessageTextProps {
  text: string
  /** the ids of those whom it names */
  mentions: string[]
  people: Pick<ChatPerson, 'id' | 'name'>[]
  me: string
  edited?: boolean
}

/**
 * Characters of a link's label, not counting the scheme.
 */
const LONGEST_LINK = 80
const SCHEME = /^https?:\/\//

/** What somebody wrote, with its links, names, bold and code. */
export function MessageText({ text, mentions, people, me, edited = false }: MessageTextProps) {
  // An id that isn't among `people` is dropped here, so `textParts` gets only people whose name is
  // known.
  const mentioned = mentions.flatMap(id => findById(people, id) ?? [])
  return (
    <div data-vexo-outside="" className="whitespace-pre-wrap wrap-anywhere">
      {textParts(text, mentioned).map((part, place) => (
        <Part key={place} part={part} me={me} />
      ))}
      {edited && <EditedMark />}
    </div>
  )
}

export const EditedMark = () => <span className="text-faint text-xs"> (edited)</span>

function Part({ part, me }: { part: TextPart; me: string }) {
  const { kind, text } = part
  if (kind === 'text') return text
  if (kind === 'bangla')
    return (
      <span lang="bn" className="bn">
        {text}
      </span>
    )
  if (kind === 'link')
    return (
      <a
        href={text}
        target="_blank"
        rel="noopener noreferrer"
        className="no-hit text-violet-ink underline underline-offset-2"
      >
        {linkLabel(text)}
      </a>
    )
  if (kind === 'bold') return <strong className="font-semibold">{text}</strong>
  if (kind === 'code')
    return <code className="rounded-sm bg-surface px-1 py-0.5 font-mono text-compact">{text}</code>
  // Asks `part.kind` rather than the `kind` taken out above, because only that narrows `part` to
  // the type that has an `id`. A mention of somebody else gets the lighter style; the reader's
  // own, or a part of another kind that comes this far, gets the highlighted one.
  const isForMe = part.kind !== 'mention' || part.id === me
  return (
    <span
      className={mergeClasses(
        'text-violet-ink',
        isForMe ? 'rounded-sm bg-violet-soft px-0.5 font-semibold' : 'font-medium',
      )}
    >
      {text}
    </span>
  )
}

/**
 * Shortens only what is seen; the `href` keeps the whole link. For https the limit is 80 + 8 = 88
 * characters in all: a label of 80 stays whole, one of 81 is cut to 80 and gets an ellipsis.
 */
function linkLabel(link: string) {
  const label = link.replace(SCHEME, '')
  return link.length > LONGEST_LINK + 'https://'.length ? `${label.slice(0, LONGEST_LINK)}…` : label
}
