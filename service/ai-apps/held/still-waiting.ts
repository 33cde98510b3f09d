import type { ReadCall } from '../../kernel/call'
import type { Held } from '../records'

const DAY = 86_400_000

/** What a yes can still be said to: after a day without one, it would come out of the blue. */
export const stillWaiting = ({ now }: ReadCall) => ({
  state: 'waiting' as const,
  at: { from: new Date(now.getTime() - DAY).toISOString() },
})

export const isOver = (call: ReadCall, { state, at }: Held) =>
  state === 'waiting' && at < stillWaiting(call).at.from
