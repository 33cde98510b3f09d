/*
 * Turns what was asked for into a first and last day, then cuts those days into the buckets that a
 * report shows. The company calendar says where weeks begin, both for the span and for the
 * buckets. Later figures are matched to the buckets by place, so their order matters.
 */
import {
  daysOf,
  dayText,
  monthEnd,
  monthStart,
  monthYear,
  parseIsoDate,
  shortDay,
  todayBd,
} from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { BucketKind, HoursBucket, HoursQuery } from '../../../model/time/hours'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { companyCalendar } from '../calendar'

/**
 * In days, both ends included, so that a leap year still fits.
 */
const LONGEST = 366

type Span = Pick<HoursQuery, 'period' | 'at' | 'from' | 'to'>

export type HoursPeriod = ReturnType<typeof hoursPeriod>

/** The days of a report, and the parts in which it shows them. */
export function hoursPeriod(call: ReadCall, query: Span) {
  const { weekStart, weekOf } = companyCalendar(call)
  const { from, to } = spanOf(query, weekOf)
  if (from > to || daysOf(from, to).length > LONGEST) refuse('Choose a period of a year at most.')
  // The dates found replace those of the query, which may be empty for a week or a month.
  return { from, to, ...bucketsOf({ ...query, from, to }, weekStart, todayBd(call.now)) }
}

function spanOf({ period, at, from, to }: Span, weekOf: (day: string) => string[]) {
  if (period === 'custom') return { from, to }
  if (period === 'month') return { from: monthStart(at), to: monthEnd(at) }
  const week = weekOf(at)
  return { from: week[0] ?? at, to: week.at(-1) ?? at }
}

/** A week is shown by its days, a month by its weeks, and longer by months. A week begins as the company's weeks did then. */
function bucketsOf({ period, from, to }: Span, weekStart: (day: string) => string, today: string) {
  const length = daysOf(from, to).length
  // A custom period of 14 days is shown by day, one of 15 to 92 by week, one of 93 by month.
  const bucketKind: BucketKind =
    period === 'week' || length <= 14 ? 'day' : period === 'month' || length <= 92 ? 'week' : 'month'
  const startOf = {
    day: (day: string) => day,
    week: weekStart,
    month: (day: string) => monthStart(day),
  }[bucketKind]
  const labelOf = {
    day: (day: string) => dayText(parseIsoDate(day), { weekday: true }).replace(/ \w+$/, ''),
    week: (day: string) => shortDay(day),
    month: (day: string) => monthYear(day).replace(/^(\w{3})\w*/, '$1'),
  }[bucketKind]
  // The key may lie before the period: December 2026 begins on a Tuesday, so its first week has
  // the key 2026-11-28, but starts from 2026-12-01. A bucket that holds today isn't done yet.
  const buckets = [...groupBy(daysOf(from, to), startOf)].map(([key, days]): HoursBucket => {
    const [first = from] = days
    return { key, label: labelOf(first), from: first, done: (days.at(-1) ?? to) < today }
  })
  return { bucketKind, buckets }
}
