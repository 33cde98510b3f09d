import type { ChangeCall, ReadCall } from '../kernel/call'
import { type Job, job } from '../kernel/job'
import { refuse } from '../kernel/refusal'

/** Seconds in which an approval can be undone, before anything comes of it and anybody hears. */
const UNDO_SECONDS = 10

interface Approval {
  id: string
  by: string
}

/** What comes of an approval, in the name of whoever gave it; its module lists it among its jobs. */
export const afterApproval = (name: string, work: (call: ChangeCall, id: string) => void) =>
  job<Approval>(name, {
    run(call, { id, by }) {
      work(call.inNameOf(call.member(by) ?? refuse('Whoever approved this was erased.')), id)
    },
  })

/** For how long an approval stays quiet: until then it can be undone, and whoever asked still sees a waiting request. */
export const quietTime = (call: ReadCall, undo = false) =>
  undo ? new Date(call.now.getTime() + UNDO_SECONDS * 1000).toISOString() : ''

export const isQuiet = (call: ReadCall, { quietUntil = '' }: { quietUntil?: string | undefined }) =>
  quietUntil > call.now.toISOString()

/** Does what comes of an approval at once, or when its quiet time is over. Answers in how many seconds that is. */
export function carryOut(
  call: ChangeCall,
  work: Job<Approval>,
  { id, quietUntil }: { id: string; quietUntil?: string | undefined },
) {
  const approval = { id, by: call.me.id }
  if (quietUntil) call.later(work, approval, { at: new Date(quietUntil), key: id })
  else work.run(Object.assign(call, { prepared: undefined }), approval)
  return { undoSeconds: quietUntil ? UNDO_SECONDS : 0 }
}

/** Takes back what would have come of an approval. Once it has, `late` says what can be done instead. */
export function undoApproval(
  call: ChangeCall,
  work: Job<Approval>,
  { id, decidedBy }: { id: string; decidedBy: string },
  { isApproved, late }: { isApproved: boolean; late: string },
) {
  if (!isApproved) refuse('This isn’t approved any more, so there is nothing to undo.', 'stale')
  if (decidedBy !== call.me.id) refuse('Only who approved it can undo it.', 'forbidden')
  if (!call.forget(work, id)) refuse(late)
}
