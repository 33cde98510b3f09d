import {
  dayRangeText,
  daysBetween,
  monthEnd,
  monthStart,
  monthYear,
  periodText,
  shortDay,
} from '../../../../model/dates'
import type { Period } from '../../../../model/periods'

/** Days as somebody named them. */
export interface Named extends Period {
  /** as it follows "Nobody is on leave" */
  label: string
  /** what is meant where a single day is asked for */
  day?: string
  /** what was named, where these are all days until then: something that is to be done is due on it */
  itself?: Named
  /** the same name comes again: next week, or next year */
  again?: 'week' | 'year'
  /** called by its weekday alone, so a week beside it tells which one */
  isWeekday?: boolean
}

export interface Clock {
  today: string
  /** the first day of the company's week around a day */
  weekStart(day: string): string
  /** whether the company works */
  isOpen(day: string): boolean
  /**
   * where "Friday" or "25 December" lies; without it whichever is nearer. What is `lately` lies ahead,
   * but for a date of some weeks ago that comes only next year. What is `soon` lies behind, but for the next month. What is `near` may
   * lie on either side, as “the 28th” otherwise does only where that is said.
   */
  tense?: 'past' | 'coming' | 'lately' | 'soon' | 'near' | undefined
  /** of what is `lately`: somebody wants these days off, and enters no more than the last few weeks late */
  isWanted?: true | undefined
  /** what was spoken of before: "and on the 14th?" is that of the same month */
  beside?: Period | undefined
  /** it is `past` only as the last question was: "who was off in December", "and in January?" is the next one */
  isPastBefore?: true | undefined
  /** what adds up over a year: the month in which that begins, from which "until October" counts */
  yearBegins?: number | undefined
  /** they are looked up: "from 1 November" is all since then, and not only the day on which something begins */
  goesOn?: boolean | undefined
}

export const oneDay = (day: string, label = `on ${shortDay(day, true)}`): Named => ({
  from: day,
  to: day,
  label,
})

export const daysFrom = (from: string, to: string): Named => ({
  from,
  to,
  // "1 Jan to 30 Dec" may be several years, and "Monday next week" is one day
  label: `${from === to ? 'on' : 'from'} ${daysBetween(from, to) < 365 ? dayRangeText(from, to).replace(' – ', ' to ') : `${periodText(from)} to ${periodText(to)}`}`,
})

export const monthOf = (day: string): Named => ({
  from: monthStart(day),
  to: monthEnd(day),
  label: `in ${monthYear(day)}`,
})

export const yearOf = (year: number): Named => ({
  from: `${year}-01-01`,
  to: `${year}-12-31`,
  label: `in ${year}`,
})
