/*
 * Merges what the modules count of a year into one summary, where a later module overwrites an
 * earlier one's equal key.
 */
import { todayBd } from '../../model/dates'
import type { YearSummary } from '../../model/shell/year'
import type { ReadCall } from '../kernel/call'

/** What the modules count of a year, up to today. */
export function yearSummary(call: ReadCall, year: number): YearSummary {
  // The earlier date wins: on 2025-03-10, the year 2025 ends that day and 2024 on 2024-12-31.
  const days = { from: `${year}-01-01`, to: [`${year}-12-31`, todayBd(call.now)].sort()[0] as string }
  const parts = call.modules.list.map(module => module.year?.(call, days) ?? {})
  const company = parts.flatMap(part => part.company ?? [])
  return {
    year,
    you: Object.assign({}, ...parts.map(part => part.you)),
    ...(company.length > 0 && { company: Object.assign({}, ...company) }),
  }
}
