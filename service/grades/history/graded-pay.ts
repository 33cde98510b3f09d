/*
 * Works out a payroll line from the grade entry in force on a given day, with that entry's amounts
 * but the benefits of its level as ladders has them.
 */
import { splitOf } from '../../../model/grades/levels'
import { isLongServing, linkedPay } from '../../../model/grades/linked-pay'
import type { PayrollGradeLine } from '../../../model/payroll/graded-pay'
import type { ReadCall } from '../../kernel/call'
import { People } from '../../people'
import { codeOf, ladders } from '../frameworks/frameworks'
import { entryOn, GradeEntries } from './entries'
import { levelOn, payChecks, payOf } from './pay'

/** What somebody's grade paid on a day; nothing for who had none, or none with an amount. */
export function gradedPayOn(call: ReadCall, personId: string, day: string): PayrollGradeLine | null {
  const entries = call.records(GradeEntries).find({ personId }, { by: 'effective' })
  // Relies on the ascending order asked for above, as entryOn takes the last entry that isn't
  // later than the day.
  const entry = entryOn(
    entries.filter(({ removed }) => !removed),
    day,
  )
  const standing = entry && ladders(call).levels.get(entry.level)
  const pay = entry && payOf(entry)
  // Also ends here when the entry's level is no longer among the ladders.
  if (!standing || !pay) return null
  const { startDate } = call.records(People).need(personId)
  // Long service is judged on the day asked about, not today, so an earlier month keeps its own
  // answer.
  return {
    level: codeOf(call, entry.framework, entry.level),
    splitName: splitOf(standing.framework.data, standing.level)?.name ?? '',
    gross: pay.gross,
    lines: pay.lines,
    linked: linkedPay(pay.basic, standing.level.benefits, isLongServing(startDate, day)),
    checks: payChecks(levelOn(standing, day), pay),
  }
}
