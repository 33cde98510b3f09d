/*
 * Walks the days of row 0 once, adding up attendance marks, leave and minutes into one flat
 * object.
 */
import { isWorkDay, type ScheduleIndex } from '../../../../model/time/schedule-index'

/** A person's days added up, until today; leave also counts days to come. */
export function personTotals(index: ScheduleIndex) {
  const { days, today, rows } = index.data
  const totals = { worked: 0, onTime: 0, late: 0, absent: 0, wm: 0, em: 0 }
  let leave = 0
  for (const [day, { d }] of days.entries()) {
    const cell = index.cell(0, day)
    const span = index.leaveOn(0, d)
    const isOnLeave = span?.st === 'a' && isWorkDay(cell)
    if (isOnLeave) leave += span.h ? 0.5 : 1
    if (cell.att && ['present', 'late', 'half', 'worked_off'].includes(cell.att)) totals.worked++
    if (cell.att === 'present') totals.onTime++
    if (cell.att === 'late') totals.late++
    if (cell.att === 'absent') totals.absent++
    if (d > today) continue
    totals.wm += cell.wm ?? 0
    // A full day of leave adds nothing to em; a half day still adds cell.m.
    if (isWorkDay(cell) && !(isOnLeave && !span.h)) totals.em += cell.m ?? 0
  }
  // Fields present in sum replace the counts made above; leave comes last, so the loop's value
  // stands.
  return { ...totals, ...rows[0]?.sum, leave }
}
