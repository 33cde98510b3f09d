/*
 * Counts the courses passed from one day to another, for the caller and overall; without the
 * IN_TRAINING right the result is empty.
 */
import { addDays, dayBegins } from '../../../model/dates'
import type { YearSummary } from '../../../model/shell/year'
import { IN_TRAINING } from '../../../model/training/rights'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { Assignments } from '../giving/assignments'

/** The courses that were passed. */
export function learnedInYear(
  call: ReadCall,
  { from, to }: { from: string; to: string },
): Partial<Pick<YearSummary, 'you' | 'company'>> {
  if (!hasRight(call, IN_TRAINING)) return {}
  // The last day counts in full: a year to 31 December runs up to where 1 January begins.
  const passedAt = { from: dayBegins(from), to: dayBegins(addDays(to, 1)) }
  const passed = call.records(Assignments)
  return {
    you: { courses: passed.count({ person: call.me.id, passedAt }) },
    company: { courses: passed.count({ passedAt }) },
  }
}
