/*
 * Splits money that goes back to a founder over the accounts it settles, each part limited by what
 * is still owed there. Lines of an entry being replaced are taken out of the balances first. The
 * parts add up to the amount of the side given, and some may be zero.
 */
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { standingFor } from '../contacts/parties'
import { contactBalances, netOf } from '../ledger/balances'
import type { Line } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'

const [FOR_SHARES, AS_SHARES, FOR_REVENUE_SHARE, INTEREST] = ['2036', '3020', '2035', '7020']

/** Money for shares that never came goes back first. What a revenue share brings beyond the money itself is its interest. */
export function settleFounderMoney(
  call: ReadCall,
  party: string,
  side: LineDraft,
  replaced: Line[],
): LineDraft[] {
  if (side.account !== FOR_SHARES) return [side]
  const standing = standingFor(call)
  const rows = contactBalances(call, { accounts: [FOR_SHARES, AS_SHARES, FOR_REVENUE_SHARE] })
  const owedOn = (account: string) => {
    const isTheirs = (row: Pick<Line, 'account' | 'party'>) =>
      row.account === account && Boolean(party) && standing(row.party) === standing(party)
    // Credits are negative, so the sign is turned: a balance of -300 that includes a replaced
    // payback of 200 gives 200 + 300 = 500 owed.
    return netOf(replaced.filter(isTheirs)) - netOf(rows.filter(isTheirs))
  }
  const open = Math.max(0, owedOn(FOR_SHARES))
  const revenue = Math.max(0, owedOn(FOR_REVENUE_SHARE))
  // what shares were issued for is theirs no more, also while its terms are open
  const shares = Math.max(0, owedOn(FOR_SHARES) + owedOn(AS_SHARES))
  // With 100 owed on `2036`, 30 on `3020` and 120 paid, ofShares is 120: 100 for the first and 20
  // for the second.
  const ofShares = Math.min(side.net, shares)
  const ofOpen = Math.min(ofShares, open)
  const ofRevenue = Math.min(side.net - ofShares, revenue)
  const rest = side.net - ofShares - ofRevenue
  if (rest && !revenue)
    refuse(
      shares
        ? `Only ${formatMoney(poisha(shares))} of their money can go back.`
        : 'The company holds no money of theirs for shares or for a revenue share.',
    )
  return [
    { ...side, net: poisha(ofOpen) },
    { ...side, account: AS_SHARES, net: poisha(ofShares - ofOpen) },
    { ...side, account: FOR_REVENUE_SHARE, net: poisha(ofRevenue) },
    { ...side, account: INTEREST, net: poisha(rest) },
  ]
}
