/*
 * Lists requests to undo something, those still waiting above those already answered. One call
 * brings the items and whether the reader is an owner, and that flag decides whose waiting
 * requests show. After an answer or a withdrawal the row calls `reload`, so the list is read
 * afresh and not patched here.
 */
import type { UndoRequest } from '../../model/undo/methods'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { Card } from '../ui/layout'
import { WaitingRequest } from './waiting-request'

const MOST_ANSWERED = 5

/** Requests to undo a decision: owners answer them, others follow their own. */
export function TakeBackRequests() {
  const { data, error, reload } = useLoaded(() => rpc('undo.list'))
  if (error)
    return (
      <p role="alert" className="text-bad text-sm">
        {error}
      </p>
    )
  if (!data) return <div aria-busy="true" className="h-16" />

  const { items, owner } = data
  // An owner sees everybody's waiting requests, others just their own.
  const waiting = items.filter(({ status, mine }) => status === 'waiting' && (owner || mine))
  // Owners too see only answers to their own requests. Nothing is sorted here: the first five are
  // kept in the order they arrive.
  const answered = items.filter(({ status, mine }) => status !== 'waiting' && mine).slice(0, MOST_ANSWERED)
  if (!waiting.length && !answered.length)
    return (
      <Card className="px-4 py-3 text-muted text-sm">
        {owner
          ? 'Nobody is asking for anything to be undone.'
          : 'When you ask an owner to undo something, it shows here until they answer.'}
      </Card>
    )
  return (
    <Card className="divide-y divide-line text-sm">
      {waiting.map(request => (
        <WaitingRequest key={request.id} request={request} owner={owner} onAnswered={reload} />
      ))}
      {answered.map(request => (
        <p key={request.id} className="px-4 py-3 text-muted">
          Undo {request.title} · {outcomeText(request)}
        </p>
      ))}
    </Card>
  )
}

/**
 * Any status besides `done` and `declined` reads as withdrawn, so waiting requests must be
 * filtered out before.
 */
function outcomeText({ status, decidedBy, answer }: UndoRequest) {
  if (status === 'done') return `undone by ${decidedBy}`
  return status === 'declined' ? `declined by ${decidedBy}: “${answer}”` : 'withdrawn'
}
