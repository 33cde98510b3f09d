import type { ReadCall } from '../../kernel/call'
import type { Held } from '../records'

const DAY = 86_400_000

/** What a yes can still be said to: after a day without one, it would come out of the blue. */
export const stillWaiting = ({ now }: ReadCall) => ({
  state: 'waiting' as const,
  at: { from: new Date(now.getTime() - DAY).toISOString() },
})

export const waitsUntil = ({ at }: Held) => new Date(Date.parse(at) + DAY)

/** Whether an app that asks for the same may have lost the answer; a day later it wants it once more. */
export const isAskedAgain = (call: ReadCall, { isTold, at, answeredAt = at }: Held) =>
  !isTold && answeredAt >= stillWaiting(call).at.from

export const isOver = (call: ReadCall, { state, at }: Held) =>
  state === 'waiting' && at < stillWaiting(call).at.from
