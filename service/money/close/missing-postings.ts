import type { MissingPosting } from '../../../model/money/close'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { bookIncentiveMonth, paidFrom, unbookedIncentives, unbookedPayments } from '../ledger/book-incentives'
import { bookMonth } from '../ledger/book-salaries'
import { unbookedSalaries } from '../ledger/booked-salaries'
import { isClosed } from './month-records'

/** What other parts of the company approved, and the books should hold by now. */
export function missingPostings(call: ReadCall): MissingPosting[] {
  const missing = [
    { source: 'salaries' as const, months: unbookedSalaries(call) },
    { source: 'commission' as const, months: unbookedIncentives(call) },
  ]
  return missing.flatMap(one => (one.months.length ? [{ ...one, why: whyMissing(call, one) }] : []))
}

/** What stands in the way, and how to get past it. */
function whyMissing(call: ReadCall, { source, months }: Pick<MissingPosting, 'source' | 'months'>) {
  if (source === 'commission' && !paidFrom(call) && months.some(month => unbookedPayments(call, month)))
    return 'Choose the account that commission is paid from in Money settings.'
  const isLocked = months.some(month => isClosed(call, `${month}-01`))
  return isLocked ? 'The month is closed. Open it again in Month-end, then try again.' : ''
}

/** Answers how many months got there. */
export function postAgain(call: ChangeCall) {
  const salaries = unbookedSalaries(call).filter(month => !isClosed(call, `${month}-01`))
  for (const month of salaries) bookMonth(call, month)
  const incentives = unbookedIncentives(call)
  for (const month of incentives) bookIncentiveMonth(call, month)
  return salaries.length + incentives.length - unbookedIncentives(call).length
}
