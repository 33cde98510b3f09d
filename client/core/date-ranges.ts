import {
  addDays,
  dayMonthShort,
  daysBetween,
  monthEnd,
  monthStart,
  todayBd,
  weekStart,
} from '../../model/dates'
import { periodOf } from '../../model/periods'

/** A span of days on the Bangladesh calendar, both ends included. */
export interface DateRange {
  preset: DatePreset | 'custom'
  from: string
  to: string
  /** covers whole periods, days to come included */
  whole?: boolean
}

/** Every span with a name, in the order of menus, and what the one before it is called. */
export const DATE_PRESETS = {
  today: { label: 'Today', before: 'yesterday' },
  yesterday: { label: 'Yesterday', before: 'the day before' },
  week: { label: 'This week', before: 'last week' },
  lastweek: { label: 'Last week', before: 'the week before' },
  '7d': { label: 'Last 7 days', before: 'previous 7 days' },
  '30d': { label: 'Last 30 days', before: 'previous 30 days' },
  '90d': { label: 'Last 90 days', before: 'previous 90 days' },
  month: { label: 'This month', before: 'last month' },
  lastmonth: { label: 'Last month', before: 'the month before' },
  quarter: { label: 'This quarter', before: 'last quarter' },
  fy: { label: 'FY to date (Jul–Jun)', before: 'last FY' },
  all: { label: 'All time', before: '' },
  next7: { label: 'Next 7 days', before: '' },
  next30: { label: 'Next 30 days', before: '' },
  nextmonth: { label: 'Next month', before: '' },
}
export type DatePreset = keyof typeof DATE_PRESETS

/** What a list that looks back offers. */
export const PAST_PRESETS = (Object.keys(DATE_PRESETS) as DatePreset[]).filter(id => !id.startsWith('next'))

/** What a list that also looks ahead offers. */
export const FUTURE_PRESETS: DatePreset[] = [
  'all',
  'today',
  'week',
  'next7',
  'next30',
  'month',
  'nextmonth',
  'lastmonth',
  'quarter',
  'fy',
]

/** The days a preset means today; with `whole`, a period that is still running is given to its end. */
export function rangeFromPreset(preset: string, today = todayBd(), whole = false): DateRange {
  if (!isPreset(preset)) return { preset: 'custom', from: today, to: today }
  return { preset, ...spanOf(preset, today, whole) }
}

function spanOf(preset: DatePreset, today: string, whole: boolean): Omit<DateRange, 'preset'> {
  const running = (from: string, end: string) => (whole ? { from, to: end, whole } : { from, to: today })
  const last = (days: number) => ({ from: addDays(today, 1 - days), to: today })
  const next = (days: number) => ({ from: today, to: addDays(today, days - 1), whole: true })
  const saturday = weekStart(today)
  const quarter = periodOf(today, 3)
  const year = periodOf(today, 12)

  switch (preset) {
    case 'today':
      return last(1)
    case 'yesterday':
      return { from: addDays(today, -1), to: addDays(today, -1) }
    case 'week':
      return running(saturday, addDays(saturday, 6))
    case 'lastweek':
      return { from: addDays(saturday, -7), to: addDays(saturday, -1) }
    case '7d':
      return last(7)
    case '30d':
      return last(30)
    case '90d':
      return last(90)
    case 'month':
      return running(monthStart(today), monthEnd(today))
    case 'lastmonth':
      return { from: monthStart(today, -1), to: monthEnd(today, -1) }
    case 'quarter':
      return running(quarter.from, quarter.to)
    case 'fy':
      return running(year.from, year.to)
    case 'all':
      return running('2000-01-01', '2100-12-31')
    case 'next7':
      return next(7)
    case 'next30':
      return next(30)
    case 'nextmonth':
      return { from: monthStart(today, 1), to: monthEnd(today, 1), whole: true }
  }
}

const MONTHS_BACK: Partial<Record<DateRange['preset'], number>> = { month: 1, quarter: 3, fy: 12 }

/** What a range is compared with: the same stretch of the period before, or as many days before. */
export function previousRange(range: DateRange): DateRange {
  const { preset, from, to } = range
  if (preset === 'all') return range
  if (preset === 'week' || preset === 'lastweek')
    return { preset: 'custom', from: addDays(from, -7), to: addDays(to, -7) }

  const dayBefore = addDays(from, -1)
  const length = daysBetween(from, to)
  const months = MONTHS_BACK[preset]
  if (!months) return { preset: 'custom', from: addDays(dayBefore, -length), to: dayBefore }

  const start = monthStart(from, -months)
  // a shorter month ends before the stretch does
  return {
    preset: 'custom',
    from: start,
    to: addDays(start, Math.min(length, daysBetween(start, dayBefore))),
  }
}

export const previousPeriodWord = ({ preset }: DateRange) =>
  preset === 'custom' ? 'previous period' : DATE_PRESETS[preset].before

/** "This week", "3 Mar", "28 Dec – 3 Jan 2027" */
export function rangeLabel({ preset, from, to, whole }: DateRange) {
  if (whole && preset === 'fy') return 'This FY (Jul–Jun)'
  if (isPreset(preset)) return DATE_PRESETS[preset].label
  if (from === to) return dayMonthShort(from)
  const year = from.slice(0, 4) === to.slice(0, 4) ? '' : ` ${to.slice(0, 4)}`
  return `${dayMonthShort(from)} – ${dayMonthShort(to)}${year}`
}

/** The day of a date or a moment. */
export const dayOf = (value: unknown) => String(value || '').slice(0, 10)

export function inRange(value: unknown, { preset, from, to }: DateRange) {
  const day = dayOf(value)
  return preset === 'all' || (day !== '' && from <= day && day <= to)
}

/** The days to plot, oldest first; of a long range the latest `max`. */
export function rangeDays({ preset, from, to }: DateRange, max = 120) {
  const start = preset === 'all' ? addDays(to, -89) : from
  const count = Math.max(1, Math.min(max, daysBetween(start, to) + 1))
  return Array.from({ length: count }, (_, index) => addDays(to, index + 1 - count))
}

export const isPreset = (id: string): id is DatePreset => Object.hasOwn(DATE_PRESETS, id)
