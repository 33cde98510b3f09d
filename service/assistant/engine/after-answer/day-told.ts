import { MONTH_ABBR } from '../../../../model/dates'

/** The day that a line tells: the earlier, the lower; nothing where it has several. */
export function dayIn(line: string, today: string) {
  const [, late] = /\b(\d+) days late\b/.exec(line) ?? []
  if (late) return -Number(late)
  const [only, ...others] = line.matchAll(DAYS)
  if (!only && /\btoday\b/.test(line))
    return placeOf(today.slice(0, 4), Number(today.slice(5, 7)) - 1, today.slice(8))
  if (!only || others.length) return undefined
  const [, day = '', month = '', year = today.slice(0, 4)] = only
  return placeOf(year, MONTH_ABBR.indexOf(month), day)
}

const placeOf = (year: string, month: number, day: string) => 400 * Number(year) + 31 * month + Number(day)
const DAYS = new RegExp(`\\b(\\d{1,2}) (${MONTH_ABBR.join('|')})[a-z]*(?: (\\d{4}))?`, 'g')
