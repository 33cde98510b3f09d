import { SEES_MONEY } from '../../../model/money/rights'
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { allParties, standingFor } from '../contacts/parties'
import { balancesWith, netOf } from '../ledger/balances'

/** What the books hold between the company and somebody who leaves, beside their pay. */
export function staffDues(call: ReadCall, person: string) {
  if (!hasRight(call, SEES_MONEY)) return []
  const parties = allParties(call)
  const standing = standingFor(call)
  const theirs = [...parties.keys()].filter(id => parties.get(standing(id))?.person === person)
  const own = balancesWith(call, theirs)
  const on = (code: string) => netOf(own.filter(({ account }) => account === code))
  const [advances, owed] = [on('1230'), poisha(-on('2015') || 0)]
  return [
    ...(advances > 0 ? [`${formatMoney(advances)} of advances to give back`] : []),
    ...(owed > 0 ? [`${formatMoney(owed)} that they paid for the company`] : []),
  ]
}
