import { MONTH_ABBR, WEEKDAY_ABBR, weekdayOf } from '../../../../model/dates'

/** The day that a line tells: the earlier, the lower; nothing where it has several. */
export function dayIn(line: string, today: string) {
  const [, late] = /\b(\d+) days late\b/.exec(line) ?? []
  if (late) return -Number(late)
  const [only, ...others] = line.matchAll(DAYS)
  if (!only && /\btoday\b/.test(line))
    return placeOf(today.slice(0, 4), Number(today.slice(5, 7)) - 1, today.slice(8))
  if (!only || others.length) return undefined
  const [, since, weekday = '', day = '', month = '', year] = only
  const at = MONTH_ABBR.indexOf(month)
  const place = placeOf(year ?? today.slice(0, 4), at, day)
  // in January, “since 28 Dec” is that of last year, and so is a day that is no such weekday this year
  const now = WEEKDAY_ABBR[weekdayOf(`${today.slice(0, 4)}-${twoDigits(at + 1)}-${twoDigits(day)}`)]
  const isAhead = place > placeOf(today.slice(0, 4), Number(today.slice(5, 7)) - 1, today.slice(8))
  return (since || (weekday && weekday !== now)) && !year && isAhead ? place - A_YEAR : place
}

const A_YEAR = 400
const twoDigits = (part: string | number) => String(part).padStart(2, '0')
const placeOf = (year: string, month: number, day: string) => A_YEAR * Number(year) + 31 * month + Number(day)
const DAYS = new RegExp(
  `(\\bsince )?\\b(?:(${WEEKDAY_ABBR.join('|')}) )?(\\d{1,2}) (${MONTH_ABBR.join('|')})[a-z]*(?: (\\d{4}))?`,
  'g',
)

/** Whether a line tells any */
export const A_DAY = new RegExp(`\\d (?:${MONTH_ABBR.join('|')})`)
