import { monthLater, monthYear } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { thisMonth } from './open-months'

/** As far back as the screens show months. */
const OLDEST = 18

/** Whatever is written down for a month has all months since worked out again. */
export function checkIsWithinReach(call: ReadCall, month: string) {
  const now = thisMonth(call)
  if (month > now) refuse(`${monthYear(month)} hasn’t begun yet.`)
  const oldest = monthLater(now, -OLDEST)
  if (month < oldest) refuse(`This is too long ago. Choose ${monthYear(oldest)} or a later month.`)
}
