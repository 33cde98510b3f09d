/*
 * Spells out a date without its year, reading every piece in UTC.
 */
import { MONTH_NAMES, parseIsoDate, WEEKDAY_NAMES } from '../../../model/dates'

/** "Sunday 5 January" */
export function longDay(day: string) {
  const date = parseIsoDate(day)
  return `${WEEKDAY_NAMES[date.getUTCDay()]} ${date.getUTCDate()} ${MONTH_NAMES[date.getUTCMonth()]}`
}
