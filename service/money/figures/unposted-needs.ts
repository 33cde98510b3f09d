/*
 * Builds the reminders for salaries, share issues and commission payments that were approved but
 * not booked. Each of the three helpers gives one item or none, and the list keeps their order.
 * They only read; the item's go field names the page where a person can act.
 */
import { monthYear } from '../../../model/dates'
import type { NeedItem } from '../../../model/money/overview'
import { joinNames } from '../../../model/names'
import { poisha, totalOf } from '../../../model/poisha'
import { plural, pluralWord } from '../../../model/words'
import { approvedIncentiveMonths } from '../../incentives'
import type { ReadCall } from '../../kernel/call'
import { booksOf } from '../books'
import { unbookedSalaries } from '../ledger/booked-salaries'
import { paidFrom, unbookedPayments } from '../ledger/commission-paid'
import { salariesToCome } from '../ledger/salary-payments'
import { unbookedShares } from '../owners/book-shares'

/** What the company approved elsewhere and the books miss until somebody helps. */
export const unpostedNeeds = (call: ReadCall): NeedItem[] => [
  ...salariesToPost(call),
  ...sharesToPost(call),
  ...commissionToPost(call),
]

function salariesToPost(call: ReadCall): NeedItem[] {
  const months = unbookedSalaries(call)
  if (!months.length) return []
  // Several months become one item with one sum. Should the nets come to less than nothing, it
  // shows 0.
  const owed = totalOf(salariesToCome(call, 'salary', months), ({ net }) => net)
  return [
    {
      ...{ key: 'salaries-to-post', money_p: poisha(Math.max(0, owed)), urgency: 1, verb: 'Look' },
      text: `The salaries of ${joinNames(months.map(monthYear))} aren’t in the books`,
      why: 'the figures miss what they cost',
      go: { page: 'money.close', params: {} },
    },
  ]
}

function sharesToPost(call: ReadCall): NeedItem[] {
  const issues = unbookedShares(call)
  if (!issues.length) return []
  // The money of an issue is its capital and premium together: 100 and 50 make 150.
  return [
    {
      ...{ key: 'shares-to-post', urgency: 1, verb: 'Look' },
      money_p: totalOf(issues, ({ capital, premium }) => poisha(capital + premium)),
      text: `${plural(issues.length, 'issue')} of shares ${pluralWord(issues.length, 'isn’t', 'aren’t')} in the books`,
      why: 'the company book has more shares than Money',
      go: { page: 'money.close', params: {} },
    },
  ]
}

/** Payments wait for the account they came from. */
function commissionToPost(call: ReadCall): NeedItem[] {
  // With the books off there is nothing to ask, and once an account is chosen the question is
  // answered, so no month is read in either case.
  if (booksOf.get(call).state === 'off' || paidFrom(call)) return []
  // the newest ones tell: each month is read by itself
  const isWaiting = approvedIncentiveMonths(call)
    .slice(-3)
    .some(month => unbookedPayments(call, month))
  // A payment that waits in a month before the last three doesn't bring up the item by itself.
  if (!isWaiting) return []
  return [
    {
      ...{ key: 'commission-account', money_p: poisha(0), urgency: 1, verb: 'Choose' },
      text: 'Say which account commission is paid from',
      why: 'until then its payments aren’t in the books',
      go: { page: 'money.settings', params: {} },
    },
  ]
}
