import { MONTH_ABBR } from '../../../../model/dates'

/** The day that a line tells: the earlier, the lower; nothing where it has several. */
export function dayIn(line: string, today: string) {
  const [, late] = /\b(\d+) days late\b/.exec(line) ?? []
  if (late) return -Number(late)
  const [only, ...others] = line.matchAll(DAYS)
  if (!only && /\btoday\b/.test(line))
    return placeOf(today.slice(0, 4), Number(today.slice(5, 7)) - 1, today.slice(8))
  if (!only || others.length) return undefined
  const [, since, day = '', month = '', year] = only
  const place = placeOf(year ?? today.slice(0, 4), MONTH_ABBR.indexOf(month), day)
  // in January, “since 28 Dec” is that of last year
  const isAhead = place > placeOf(today.slice(0, 4), Number(today.slice(5, 7)) - 1, today.slice(8))
  return since && !year && isAhead ? place - A_YEAR : place
}

const A_YEAR = 400
const placeOf = (year: string, month: number, day: string) => A_YEAR * Number(year) + 31 * month + Number(day)
const DAYS = new RegExp(`(\\bsince )?\\b(\\d{1,2}) (${MONTH_ABBR.join('|')})[a-z]*(?: (\\d{4}))?`, 'g')
