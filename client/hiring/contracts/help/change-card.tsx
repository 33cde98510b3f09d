/*
 * Turns one suggested change into a readable line, chosen by the type of its operation. Headings,
 * centring, tables and the contract's kind are put into words. Other changes show the text itself:
 * with the replaced words marked in place where the operation names them, or else as a
 * word-by-word comparison of before and after.
 */
import type { ReactNode } from 'react'
import { CONTRACT_FIELD_LABELS, withFieldLabels } from '../../../../model/hiring/contract-fields'
import type { AssistChange, AssistOperation } from '../../../../model/hiring/contract-help'
import { wordDiff } from './word-diff'

/** What a change does to the text, with what it replaces. */
export const ChangeCard = ({ change }: { change: AssistChange }) => (
  <div data-vexo-outside="" className="min-w-0 break-words text-sm">
    {contentOf(change)}
  </div>
)

function contentOf({ op, before, after }: AssistChange): ReactNode {
  switch (op.t) {
    case 'heading':
      return (
        <>
          <span className={op.level === 1 ? 'font-semibold text-base' : 'font-medium'}>{after}</span>
          {op.level === 1 ? ' becomes the title' : ' becomes a heading'}
        </>
      )
    case 'center':
      return `${after} centred`
    case 'table':
      return (
        <>
          <span className="line-clamp-2 whitespace-pre-line text-muted">{before}</span> becomes {after}
        </>
      )
    case 'kind':
      return (
        <>
          Reads as <strong>{after}</strong>: set the contract's kind to match
        </>
      )
    // An operation with a `find` that occurs in `before` is marked in place. Otherwise the two
    // texts are compared, as for an insertion: `before` is empty there, so the whole of `after`
    // shows as added. Field labels are put into `after` only.
    default:
      return 'find' in op && before.includes(op.find) ? (
        <Replaced before={before} op={op} />
      ) : (
        <Difference before={before} after={withFieldLabels(after)} />
      )
  }
}

/**
 * The operations that carry the words they look for; in this union `t` tells a field, which has a
 * `key`, from a rewording, which has a `to`.
 */
type Replacement = Extract<AssistOperation, { find: string }>

function Replaced({ before, op }: { before: string; op: Replacement }) {
  // The caller has checked that `find` occurs, so this is never -1, which would make the slices
  // cut in the wrong places. Only the first occurrence is marked. For "You recieve it." and
  // "recieve" it is 4: "You " stays in front, and " it." follows from position 11.
  const at = before.indexOf(op.find)
  return (
    <>
      {before.slice(0, at)}
      <Removed>{op.find}</Removed>{' '}
      {op.t === 'field' ? (
        <span className="rounded-sm bg-violet-soft px-1.5 py-0.5 font-medium text-compact text-violet-ink">
          {CONTRACT_FIELD_LABELS.get(op.key) ?? op.key}
        </span>
      ) : (
        <Added>{op.to}</Added>
      )}
      {before.slice(at + op.find.length)}
    </>
  )
}

const Difference = ({ before, after }: Pick<AssistChange, 'before' | 'after'>) => (
  <span className="whitespace-pre-line">
    {wordDiff(before, after).map(([mark, text], at) => {
      // Kept text needs no element. The marked pieces have no id of their own, so their position
      // serves as the key.
      if (mark === 'kept') return text
      const Marked = mark === 'added' ? Added : Removed
      return <Marked key={at}>{text}</Marked>
    })}
  </span>
)

const Removed = ({ children }: { children: string }) => (
  <del className="rounded-sm bg-bad-soft px-0.5 text-bad">{children}</del>
)
const Added = ({ children }: { children: string }) => (
  <ins className="rounded-sm bg-good-soft px-0.5 text-good no-underline">{children}</ins>
)
