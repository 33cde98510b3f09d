import {
  addDays,
  isDay,
  MONTH_ABBR,
  monthEnd,
  WEEKDAY_ABBR,
  weekdayOf,
  weekStart,
} from '../../../model/dates'

interface DatePhrase {
  /** empty when the text names none */
  date: string
  /** as typed, with the white space before it */
  match: string
  /** where it begins */
  at: number
}

/** Finds a typed date, in English or in the Bengali words that people type in Latin letters. */
export function findDatePhrase(text: string, today: string): DatePhrase {
  for (const [phrase, dateOf] of DATE_RULES) {
    const found = phrase.exec(text)
    const date = found && dateOf(today, found.slice(1))
    if (date && isDay(date) && date >= '2000-01-01' && date <= '2100-12-31')
      return { date, match: found[0], at: found.index }
  }
  return { date: '', match: '', at: 0 }
}

/** What stands as words of its own; the groups in it go to the rule's date. */
const words = (phrase: string) => new RegExp(`(?:^|\\s)(?:${phrase})(?=\\s|$)`, 'i')
const BY_ON = '(?:(?:by|on)\\s+)?'
const MONTH = `((?:${MONTH_ABBR.join('|')})[a-z]*)`
const DAY_OF_MONTH = '(\\d{1,2})(?:st|nd|rd|th)?'
const WEEKDAY =
  '(sun(?:day)?|mon(?:day)?|tue(?:s(?:day)?)?|wed(?:nesday)?|thu(?:r(?:s(?:day)?)?)?|fri(?:day)?|sat(?:urday)?)'

/** The first that finds a date wins, wherever in the text it stands. */
const DATE_RULES: [RegExp, (today: string, found: string[]) => string][] = [
  [words(`${BY_ON}(?:today|aj|aaj|ajke)`), today => today],
  [
    words(`${BY_ON}(?:(?<!day\\s+after\\s+)tomorrow|tmrw|tmr|kal|kalke|agamikal)`),
    today => addDays(today, 1),
  ],
  [words(`${BY_ON}(?:porshu|day\\s+after\\s+tomorrow)`), today => addDays(today, 2)],
  [words('(?:by\\s+)?(?:end\\s+of\\s+(?:the\\s+)?month|month\\s+end|eom)'), today => monthEnd(today)],
  [words('next\\s+week'), today => nextMonday(today)],
  [
    words('in\\s+(\\d{1,3})\\s+(day|week)s?'),
    (today, [count, unit]) => addDays(today, Number(count) * (unit?.toLowerCase() === 'week' ? 7 : 1)),
  ],
  [words('(\\d{4}-\\d\\d-\\d\\d)'), (_, [day]) => day as string],
  [
    words('(\\d{1,2})/(\\d{1,2})(?:/(\\d{2}|\\d{4}))?'),
    (today, [day, month, year]) =>
      year ? dayOf(year.padStart(4, '20'), month, day) : comingDay(today, month, day),
  ],
  [
    words(`${BY_ON}${DAY_OF_MONTH}\\s+${MONTH}`),
    (today, [day, month]) => comingDay(today, monthOf(month), day),
  ],
  [
    words(`${BY_ON}${MONTH}\\s+${DAY_OF_MONTH}`),
    (today, [month, day]) => comingDay(today, monthOf(month), day),
  ],
  [
    words(`${BY_ON}(next\\s+)?${WEEKDAY}`),
    (today, [next, name]) => comingWeekday(today, name as string, !!next),
  ],
]

const nextMonday = (today: string) => addDays(weekStart(today, 1), 7)

/** In this year, or in the next one when it's over; the calendar may have no such day. */
function comingDay(today: string, month: string | undefined, day: string | undefined) {
  const year = today.slice(0, 4)
  const thisYear = dayOf(year, month, day)
  return thisYear < today ? dayOf(String(Number(year) + 1), month, day) : thisYear
}

const dayOf = (year: string, month = '', day = '') =>
  `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`

const monthOf = (name = '') => String(positionOf(name, MONTH_ABBR) + 1)

function comingWeekday(today: string, name: string, next: boolean) {
  const weekday = positionOf(name, WEEKDAY_ABBR)
  return next
    ? addDays(nextMonday(today), (weekday + 6) % 7)
    : addDays(today, (weekday - weekdayOf(today) + 7) % 7 || 7)
}

const positionOf = (name: string, names: string[]) =>
  names.findIndex(one => one.toLowerCase() === name.slice(0, 3).toLowerCase())
