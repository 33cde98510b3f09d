/*
 * Joins the leave asked for with open leave of the same kind that it touches, and returns a
 * warning if the whole is too long, or an empty text.
 */
import { daysOf, earlierOf, laterOf, rangeWithYear, todayBd } from '../../../model/dates'
import { type LeaveSpan, type LeaveType, workdayAfter } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { workdays } from '../calendar'
import { openLeaveOf } from './balances'

type Days = Pick<LeaveSpan, 'start' | 'end'>
type Asked = Days & { personId: string; id?: string | undefined }

/** Says so where leave goes on from other leave of its kind, and both are longer than it may be each time. */
export function longInARow(call: ReadCall, { id, personId, start, end }: Asked, type: LeaveType) {
  if (type.rule !== 'per_request') return ''
  const works = workdays(call)(personId)
  // Days off don't separate leave: if Friday and Saturday are off, leave until Thursday meets
  // leave from Sunday.
  const meets = (one: Days, next: Days) =>
    one.end < next.start && next.start <= workdayAfter(one.end, 1, works)
  const others = openLeaveOf(call, personId).filter(other => other.typeId === type.id && other.id !== id)
  const beside = () => others.find(other => meets(other, all) || meets(all, other))
  let all = { start, end }
  // Each turn widens the stretch, which may then touch further leave. What was joined lies inside
  // it and no longer meets it, so the loop ends.
  for (let next = beside(); next; next = beside())
    all = { start: earlierOf(all.start, next.start), end: laterOf(all.end, next.end) }
  const days = daysOf(all.start, all.end).length
  return (all.start < start || end < all.end) && days > type.amount
    ? `With the ${type.name.toLowerCase()} beside it, ${daysText(days)} in a row: ${rangeWithYear(all.start, all.end, todayBd(call.now))}. It is at most ${daysText(type.amount)} each time.`
    : ''
}
