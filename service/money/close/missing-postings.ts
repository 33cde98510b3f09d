import type { MissingPosting } from '../../../model/money/close'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { bookIncentiveMonth, unbookedIncentives } from '../ledger/book-incentives'
import { bookMonth } from '../ledger/book-salaries'
import { unbookedSalaries } from '../ledger/booked-salaries'
import { paidFrom, unbookedPayments } from '../ledger/commission-paid'
import { bookIssue, unbookedShares } from '../owners/book-shares'
import { isClosed, monthOf } from './month-records'

/** What other parts of the company approved, and the books should hold by now. */
export function missingPostings(call: ReadCall): MissingPosting[] {
  const missing = [
    { source: 'salaries' as const, months: unbookedSalaries(call) },
    { source: 'commission' as const, months: unbookedIncentives(call) },
    {
      source: 'company book shares' as const,
      months: [...new Set(unbookedShares(call).map(({ date }) => monthOf(date)))].sort(),
    },
  ]
  return missing.flatMap(one => (one.months.length ? [{ ...one, why: whyMissing(call, one) }] : []))
}

/** What stands in the way, and how to get past it. */
function whyMissing(call: ReadCall, { source, months }: Pick<MissingPosting, 'source' | 'months'>) {
  if (source === 'commission' && !paidFrom(call) && months.some(month => unbookedPayments(call, month)))
    return 'Choose the account that commission is paid from in Money settings.'
  // those wait for a second person once they are sent again
  if (source === 'company book shares') return ''
  const isLocked = months.some(month => isClosed(call, `${month}-01`))
  return isLocked ? 'The month is closed. Open it again in Month-end, then try again.' : ''
}

/** Answers how many got there: months of pay, and issues of shares. */
export function postAgain(call: ChangeCall) {
  const salaries = unbookedSalaries(call).filter(month => !isClosed(call, `${month}-01`))
  for (const month of salaries) bookMonth(call, month)
  const incentives = unbookedIncentives(call)
  for (const month of incentives) bookIncentiveMonth(call, month)
  const shares = unbookedShares(call)
  for (const issued of shares) bookIssue(call, issued)
  return salaries.length + incentives.length - unbookedIncentives(call).length + shares.length
}
