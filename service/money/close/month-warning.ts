/*
 * Turns the status of an entry's month into a list of warnings, empty when the month is open, or
 * soft closed for somebody with Finance.
 */
import { monthYear } from '../../../model/dates'
import { FINANCE } from '../../../model/money/rights'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { isClosed, monthOf, openDayFor, statusOf } from './month-records'

/** What comes of an entry of a day whose month isn't open to everybody. */
export function monthWarning(call: ReadCall, date: string) {
  const month = monthYear(date)
  if (isClosed(call, date))
    return [
      `${month} is closed. Somebody else with Finance approves this entry, and it goes into ${monthYear(openDayFor(call, date))}.`,
    ]
  // A closed month has returned above, so only a soft close is left to tell.
  const isLocked = statusOf(call, monthOf(date)) === 'soft_closed' && !hasRight(call, FINANCE)
  return isLocked ? [`${month} is locked. Somebody with Finance can record this.`] : []
}
