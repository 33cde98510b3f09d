import { remembered } from './remembered'

/**
 * Days travel as `YYYY-MM-DD`, months as `YYYY-MM`. A "wall time" is a Date whose UTC fields hold the time on a
 * clock in Dhaka: whatever reads only those is right in every time zone.
 */
const DAY = 86_400_000
/** Bangladesh is six hours ahead of UTC all year. */
export const DHAKA_OFFSET = 6 * 3_600_000

export const WEEKDAY_NAMES = 'Sunday Monday Tuesday Wednesday Thursday Friday Saturday'.split(' ')
export const MONTH_NAMES =
  'January February March April May June July August September October November December'.split(' ')
export const WEEKDAY_ABBR = WEEKDAY_NAMES.map(name => name.slice(0, 3))
export const MONTH_ABBR = MONTH_NAMES.map(name => name.slice(0, 3))

export const wallTimeOf = (moment: Date | number) => new Date(Number(moment) + DHAKA_OFFSET)

/** Today in Bangladesh. */
export const todayBd = (now: Date | number = Date.now()) => isoDate(wallTimeOf(now))

/** The day in Bangladesh on which a moment fell; none for no moment. */
export const dayOfMoment = (moment: string) => (moment ? todayBd(new Date(moment)) : '')

/** A moment as a text that begins with the day and time in Bangladesh. */
export const bdMoment = (now: Date) => `${wallTimeOf(now).toISOString().slice(0, 19)}+06:00`

/** When a day begins in Dhaka, as moments are written down. */
export const dayBegins = (day: string) => new Date(`${day}T00:00:00+06:00`).toISOString()

export const isoDate = (date: Date) => date.toISOString().slice(0, 10)
export const parseIsoDate = (day: string) => new Date(`${day}T00:00:00Z`)

/** Days since 1970-01-01. */
export const dayNumber = remembered((day: string) => parseIsoDate(day).getTime() / DAY)
const dayOfNumber = remembered((number: number) => isoDate(new Date(number * DAY)))
export const laterOf = (one: string, other: string) => (one > other ? one : other)
export const earlierOf = (one: string, other: string) => (one < other ? one : other)

export const addDays = (day: string, days: number) => dayOfNumber(dayNumber(day) + days)
export const daysBetween = (from: string, to: string) => dayNumber(to) - dayNumber(from)

/** From 0, Sunday; the first day of 1970 was a Thursday. */
export const weekdayOf = (day: string) => (((dayNumber(day) + 4) % 7) + 7) % 7

/** Each day of a period, with its first and its last. */
export const daysOf = (from: string, to: string) =>
  Array.from({ length: Math.max(0, daysBetween(from, to) + 1) }, (_, index) => addDays(from, index))

/** The latest day on or before this one that begins a week, Saturday unless told otherwise (0 is Sunday). */
export const weekStart = (day: string, firstWeekday = 6) => addDays(day, -daysIntoWeek(day, firstWeekday))

/** How many days of its week lie before a day: before the first of a month, a calendar leaves them blank. */
export const daysIntoWeek = (day: string, firstWeekday: number) => (weekdayOf(day) - firstWeekday + 7) % 7

export function monthStart(day: string, monthsLater = 0) {
  const date = parseIsoDate(day)
  return isoDate(new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + monthsLater, 1)))
}

/** The first day of its quarter; quarters of the year and of the tax year are the same. */
export const quarterStart = (day: string) => monthStart(day, -((Number(day.slice(5, 7)) - 1) % 3))
export const nextQuarter = (day: string) => monthStart(quarterStart(day), 3)

/** "2026-12" of a month, or of a day in it, some months later. */
export const monthLater = (month: string, months: number) =>
  monthStart(`${month.slice(0, 7)}-01`, months).slice(0, 7)

/** The same day, or `MM-DD`, in another year: the 29th of February falls on the 28th where there is none. */
export function sameDayIn(year: string, day: string) {
  const same = `${year}-${day.slice(-5)}`
  return same.endsWith('-02-29') ? monthEnd(`${year}-02-01`) : same
}

export const monthEnd = (day: string, monthsLater = 0) => addDays(monthStart(day, monthsLater + 1), -1)

/** The same day some months later, or the last one that its month has. */
export function monthsAfter(day: string, months: number) {
  const last = monthEnd(day, months)
  const same = `${last.slice(0, 8)}${day.slice(8)}`
  return same < last ? same : last
}

/** The calendar year in which a day's financial year begins; it runs from July to June. */
export const fiscalYearOf = (day: string) => Number(day.slice(0, 4)) - (day.slice(5, 7) < '07' ? 1 : 0)

/** "FY 2025-26", on one line */
export const fiscalYearLabel = (year: number) => `FY\u00a0${year}-${String(year + 1).slice(-2)}`

/** The wall time written somewhere in a text; what follows it, such as a zone, doesn't count. */
export function parseBdDateTime(text: unknown) {
  const found = String(text ?? '').match(/\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d/)
  return found ? new Date(`${found[0]}Z`) : undefined
}

export const formatBdDateTime = (time: Date) => `${time.toISOString().slice(0, 16)}:00`

export const sameDay = (one: Date, other: Date) => isoDate(one) === isoDate(other)

/** "3:05 pm" */
export const clockText = (time: Date) =>
  hourLabel(time.getUTCHours()).replace(' ', `:${String(time.getUTCMinutes()).padStart(2, '0')} `)

/** "3 pm"; hours before midnight and after it come round again. */
export function hourLabel(hour: number) {
  const ofDay = ((hour % 24) + 24) % 24
  return `${ofDay % 12 || 12} ${ofDay < 12 ? 'am' : 'pm'}`
}

/** "Sun 3 Mar" of a wall time */
export const dayLabel = (time: Date) => dayText(time, { weekday: true })

/** "3 Mar" */
export const dayMonthShort = (day: string) => dayText(parseIsoDate(day))

/** "3 Mar", or "Mon 3 Mar"; nothing for no day */
export const shortDay = (day: string | undefined, weekday = false) =>
  day ? dayText(parseIsoDate(day), { weekday }) : ''

/** "Mon 3 Mar 2025"; what is no day stays as it is */
export const longDayText = (day: string) =>
  isDay(day) ? dayText(parseIsoDate(day), { weekday: true, year: true }) : day

/** "3 Mar – 5 Mar"; a single day has its weekday */
export const dayRangeText = (start: string, end: string) =>
  start === end ? shortDay(start, true) : `${shortDay(start)} – ${shortDay(end)}`

/** The same, with the year where it isn't this one, or the days of another are nearer. */
export function rangeWithYear(start: string, end: string, today = todayBd()) {
  const year = end.slice(0, 4)
  return (
    dayRangeText(start, end) +
    (year === today.slice(0, 4) && Math.abs(daysBetween(today, end)) < HALF_A_YEAR ? '' : ` ${year}`)
  )
}
const HALF_A_YEAR = 183

/** "Mon 3 Mar" of a day or a moment */
export function weekdayDate(text: string | undefined) {
  const day = (text ?? '').slice(0, 10)
  return isDay(day) ? shortDay(day, true) : day
}

/** "3 Mar 2025" of a day, "Mar 2025" of a month; anything else as it is */
export function periodText(period: string) {
  if (!/^\d{4}-\d\d(-\d\d)?$/.test(period)) return period
  const [year, month, day] = period.split('-').map(Number)
  return `${day ? `${day} ` : ''}${MONTH_ABBR[(month as number) - 1]} ${year}`
}

/** "3 Mar 2025" of a day or a moment; anything else as it is, nothing for nothing */
export const shortDate = (text?: string | null) =>
  text && /^\d{4}-\d\d-\d\d/.test(text) ? periodText(text.slice(0, 10)) : (text ?? '')

/** "March 2025" of a month, or of any day in it */
export const monthYear = (month: string) =>
  `${MONTH_NAMES[Number(month.slice(5, 7)) - 1]} ${month.slice(0, 4)}`

/** "Mar" */
export const monthAbbr = (month: string) => monthYear(month).slice(0, 3)

/** How far off a due day is, from a count of days. */
export function dueWords(days: number) {
  if (days < -1) return `${-days} days late`
  if (days === -1) return '1 day late'
  if (days === 0) return 'Due today'
  if (days === 1) return 'Tomorrow'
  if (days < 7) return `In ${days} days`
  if (days < 14) return 'Next week'
  return days < 60 ? `In ${Math.round(days / 7)} weeks` : `In ${Math.round(days / 30)} months`
}

export function dayText(date: Date, { weekday = false, year = false } = {}) {
  const parts = [
    weekday && WEEKDAY_ABBR[date.getUTCDay()],
    date.getUTCDate(),
    MONTH_ABBR[date.getUTCMonth()],
    year && date.getUTCFullYear(),
  ]
  return parts.filter(Boolean).join(' ')
}

/** Whether the calendar has such a day: 31 February is none. */
export function isDay(text: string) {
  if (!/^\d{4}-\d\d-\d\d$/.test(text)) return false
  const date = parseIsoDate(text)
  return !Number.isNaN(date.getTime()) && isoDate(date) === text
}
