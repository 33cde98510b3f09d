import type { AttendanceInsights } from '../../model/insights/people-insights'
import { lowerFirst } from '../../model/words'
import { type DateRange, rangeLabel } from '../core/date-ranges'

/** In words, the days that the charts of attendance cover, and those for which people are counted. */
export function attendanceSpans({ chosen }: AttendanceInsights, dates: DateRange) {
  const span = lowerFirst(rangeLabel(dates))
  return chosen ? { days: span, people: span } : { days: 'last 30 days', people: 'this month' }
}

export type AttendanceSpans = ReturnType<typeof attendanceSpans>

/** Ends a sentence with a span: "last week.", ", 3 Mar – 9 Apr." */
export const endingIn = (span: string) => `${/\d/.test(span) ? ',' : ''} ${span}.`
