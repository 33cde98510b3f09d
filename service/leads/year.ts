/*
 * Adds up one span of days from call counts, sales and leads, once for the caller and once for
 * everybody. Both come from the same grouped rows, so a person without a row counts as 0.
 */
import { sumOf } from '../../model/numbers'
import type { YearSummary } from '../../model/shell/year'
import type { ReadCall } from '../kernel/call'
import { CallDays, Leads } from './leads'
import { Sales } from './prices/sales'
import { salesLevel } from './sight'

/** Calls and customers of a year, of the caller and of everybody. */
export function leadsYear(
  call: ReadCall,
  days: { from: string; to: string },
): Pick<YearSummary, 'you' | 'company'> {
  if (salesLevel(call) === 'Off') return { you: {} }
  const calls = call.records(CallDays).sums(['by'], ['calls'], { day: days })
  // A sale counts by the day it was paid, whenever its lead came, and drops out once reversed.
  const won = call.records(Sales).totals(['seller'], { where: { paidOn: days, reversedOn: '' } })
  return {
    you: {
      calls: calls.find(({ by }) => by === call.me.id)?.calls ?? 0,
      customers: won.find(({ seller }) => seller === call.me.id)?.count ?? 0,
    },
    company: {
      leads: call.records(Leads).count({ cameOn: days }),
      calls: sumOf(calls, one => one.calls),
      customers: sumOf(won, ({ count }) => count),
    },
  }
}
