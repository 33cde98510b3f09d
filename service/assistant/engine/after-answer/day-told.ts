import { MONTH_ABBR, WEEKDAY_ABBR, weekdayOf } from '../../../../model/dates'

/** The day that a line tells: the earlier, the lower; nothing where it has several. */
export function dayIn(line: string, today: string) {
  const [, late] = /\b(\d+) days late\b/.exec(line) ?? []
  if (late) return -Number(late)
  if (Array.from(line.matchAll(DAYS)).length > 1) return undefined
  const day = firstDayIn(line, today) ?? (/\btoday\b/.test(line) ? today : undefined)
  return day ? Number(day.replaceAll('-', '')) : undefined
}

/** The day that a line names first; answers leave out the running year. */
export function firstDayIn(line: string, today: string) {
  const [first] = line.matchAll(DAYS)
  if (!first) return undefined
  const [, since, weekday, day = '', month = '', year] = first
  const dayOf = (year: string | number) =>
    [year, ...[MONTH_ABBR.indexOf(month) + 1, day].map(part => String(part).padStart(2, '0'))].join('-')
  const told = dayOf(year ?? today.slice(0, 4))
  // in January, “since 28 Dec” is that of last year, and so is a day that is no such weekday this year
  const isBefore = since || (weekday && weekday !== WEEKDAY_ABBR[weekdayOf(told)])
  return isBefore && !year && told > today ? dayOf(Number(today.slice(0, 4)) - 1) : told
}

const DAYS = new RegExp(
  `(\\bsince )?\\b(?:(${WEEKDAY_ABBR.join('|')}) )?(\\d{1,2}) (${MONTH_ABBR.join('|')})[a-z]*(?: (\\d{4}))?`,
  'g',
)

/** Whether a line tells any */
export const A_DAY = new RegExp(`\\d (?:${MONTH_ABBR.join('|')})`)
