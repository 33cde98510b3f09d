/*
 * Decides which spans of days a report sets side by side, and turns a span into a labelled column.
 * A span without a first day reaches back to where the books begin. A breakdown by month goes
 * before a comparison, if the kind allows it and the span has a first day.
 */
import { daysBetween, monthEnd, monthStart, periodText } from '../../../model/dates'
import {
  earlier,
  MONTHLY,
  type ReportColumn,
  type ReportKind,
  type ReportParams,
} from '../../../model/money/reports'
import { refuse } from '../../kernel/refusal'

interface Span {
  from?: string
  to: string
}

/** The times that a report shows side by side; what it is about comes first. */
export function spansOf(
  kind: ReportKind,
  span: Span,
  { compare = 'none', by }: Pick<ReportParams, 'compare' | 'by'>,
): Span[] {
  if (by === 'month' && span.from && MONTHLY.includes(kind)) return [span, ...monthsIn(span.from, span.to)]
  return compare === 'none' ? [span] : [span, earlier(span, compare)]
}

const MOST_DAYS = 3 * 366

function monthsIn(from: string, to: string) {
  if (daysBetween(from, to) > MOST_DAYS) refuse('Month by month, a report covers up to three years.')
  const months: Span[] = []
  // The first and last month are cut to the span: 2026-11-15 to 2027-01-10 gives 15–30 Nov, all of
  // December and 1–10 Jan.
  for (let month = monthStart(from); month <= to; month = monthStart(month, 1))
    months.push({ from: month < from ? from : month, to: monthEnd(month) > to ? to : monthEnd(month) })
  return months
}

export const spanColumn = (span: Span, begin: string): ReportColumn => ({
  label: spanLabel(span),
  drill: { from: span.from ?? begin, to: span.to },
})

/** "Nov 2026", "24 Dec 2026", "1 Jul – 24 Dec 2026" */
export function spanLabel({ from, to }: Span) {
  if (!from || from === to) return periodText(to)
  if (from === monthStart(to) && to === monthEnd(to)) return periodText(to.slice(0, 7))
  const begin = periodText(from)
  const isSameYear = from.slice(0, 4) === to.slice(0, 4)
  // Within one year the first day drops its last five characters, a space and the year: 1 Jul 2026
  // becomes 1 Jul.
  return `${isSameYear ? begin.slice(0, -5) : begin} – ${periodText(to)}`
}
