import { addDays, dayRangeText, daysOf, earlierOf, todayBd } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { type LeaveSpan, leaveDays } from '../../../model/time/leave'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { Attendances } from '../attendance/attendance-records'
import { workdays } from '../calendar'
import { reviewLeaveLater } from '../reviews/review-jobs'
import { daysWorked } from './days-worked'
import { type ApprovedLeave, type Leave, Leaves, LeaveTypes, unchanged } from './leave-records'

/**
 * What somebody has taken of approved leave while a change of it waited, and wouldn't have by that change. Days on which they came
 * to work all the same are none of it.
 */
export function takenBefore(
  call: ReadCall,
  { personId, ...changed }: Leave,
  approved: ApprovedLeave | undefined = changed.approved,
): LeaveSpan[] {
  const today = todayBd(call.now)
  if (!approved || approved.start > today) return []
  const { start, half, typeId, rule = call.records(LeaveTypes).get(typeId)?.rule ?? 'none' } = approved
  const end = earlierOf(approved.end, today)
  const came = daysWorked(call, personId, { start, end, half }).map(({ day }) => day)
  // whoever is there right now has come after all
  const here = half === 'first' ? undefined : call.records(Attendances).first({ personId, day: today })
  if (here && !here.out) came.push(today)
  const spans: LeaveSpan[] = []
  for (const day of daysOf(start, end)) {
    const left = came.includes(day) ? undefined : halfLeft(half, changed, day)
    const last = spans.at(-1)
    if (left === 'none' && last && addDays(last.end, 1) === day) last.end = day
    else if (left) spans.push({ start: day, end: day, half: left })
  }
  const works = workdays(call)(personId)
  return spans.filter(span => leaveDays(rule, span, works) > 0)
}

/** Says so before somebody approves the change. */
export const takenText = (spans: LeaveSpan[]) =>
  spans.length
    ? `${joinNames(spans.map(({ start, end }) => dayRangeText(start, end)))} ${isOneDay(spans) ? 'was' : 'were'} taken as approved, and stay${isOneDay(spans) ? 's' : ''} leave as well.`
    : ''

const isOneDay = ([first, ...more]: LeaveSpan[]) => !more.length && first?.start === first?.end

/** What of a day's leave a change leaves out. */
function halfLeft(half: LeaveSpan['half'], changed: LeaveSpan, day: string) {
  if (day < changed.start || changed.end < day) return half
  if (changed.half === 'none' || changed.half === half) return undefined
  return changed.half === 'first' ? 'second' : 'first'
}

/** Leave that was taken as it was approved stays leave, beside what it's changed to. */
export function keepTaken(call: ChangeCall, leave: Rec<Leave>, approved = leave.approved) {
  if (!approved) return
  const { personId, reason, createdAt } = leave
  for (const span of takenBefore(call, leave, approved)) {
    const kept = call.records(Leaves).add({
      ...{ personId, reason, createdAt, file: '', note: '', cancelReason: '', quietUntil: '' },
      ...unchanged(approved),
      ...span,
    })
    reviewLeaveLater(call, kept)
  }
}
