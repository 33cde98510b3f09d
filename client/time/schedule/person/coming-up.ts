/*
 * Gathers a person's leave, the holidays and the celebrations from today onward into one short
 * list of dated lines, each with what its icon needs.
 */
import type { MarkKind } from '../../../../model/time/schedule'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { dayTitle, leaveColor, leaveLabel, markLabel } from '../cell-wording'

interface Coming {
  date: string
  text: string
  icon: { leave: string; pending: boolean } | { mark: MarkKind } | 'holiday'
}

const MOST = 8

/** What lies ahead of the one person shown, the soonest first. */
export function comingUp(index: ScheduleIndex): Coming[] {
  const { data } = index
  const { days, marks, today } = data
  // Row 0 is the one person in the index. Leave is tested by its last day, so one already under
  // way stays and, dated by its start, sorts ahead of what is still to come.
  const leave = index
    .spansOf(0)
    .filter(({ b }) => b >= today)
    .map((span): Coming => {
      const { a, b, st } = span
      const when = a === b ? dayTitle(a) : `${dayTitle(a)} to ${dayTitle(b)}`
      return {
        date: a,
        text: `${leaveLabel(data, span)}, ${when}${st === 'p' ? ' (waiting)' : ''}`,
        icon: { leave: leaveColor(data, span), pending: st === 'p' },
      }
    })
  const holidays = days
    .filter(({ d, hol }) => hol && d >= today)
    .map(({ d, hol }): Coming => ({ date: d, text: `${hol}, ${dayTitle(d)}`, icon: 'holiday' }))
  const celebrations = marks
    .filter(({ d }) => d >= today)
    .map(
      (mark): Coming => ({
        date: mark.d,
        text: `${markLabel(mark)}, ${dayTitle(mark.d)}`,
        icon: { mark: mark.k },
      }),
    )
  // Sorting must precede the cut, or late leave could push out an early holiday. On equal dates
  // the order of joining holds: leave, holiday, celebration.
  return [...leave, ...holidays, ...celebrations]
    .sort((one, other) => one.date.localeCompare(other.date))
    .slice(0, MOST)
}
