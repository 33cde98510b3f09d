/*
 * Counts the applications approved within a span of days, for the company part of a year's
 * summary.
 */
import type { YearSummary } from '../../../model/shell/year'
import type { ReadCall } from '../../kernel/call'
import { actsAs } from '../../kernel/rights'
import { Applications } from '../applications/applications'
import { momentsOf } from './applicants'

/** How many applicants were hired, whoever's jobs they were. */
export function hiredInYear(
  call: ReadCall,
  days: { from: string; to: string },
): Pick<YearSummary, 'company'> {
  // An empty object, not a zero, keeps callers without this right apart from a year without hires.
  if (!actsAs(call.me, 'member', 'hiring')) return {}
  const hired = call.records(Applications).count({ status: 'approved', decidedAt: momentsOf(days) })
  return { company: { hired } }
}
