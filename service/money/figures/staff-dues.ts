import { SEES_MONEY } from '../../../model/money/rights'
import { formatMoney } from '../../../model/money-text'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { balancesWith, netOf } from '../ledger/balances'
import { staffContacts } from '../ledger/staff-advances'

/**
 * What the books hold between the company and somebody who leaves, beside their pay. Whoever does salaries is told there what is
 * left of advances after the last one.
 */
export function staffDues(call: ReadCall, person: string) {
  if (!hasRight(call, SEES_MONEY)) return []
  const own = balancesWith(call, staffContacts(call).get(person) ?? [])
  const on = (code: string) => netOf(own.filter(({ account }) => account === code))
  const advances = hasRight(call, DOES_SALARIES) ? poisha(0) : on('1230')
  const owed = poisha(-on('2015') || 0)
  return [
    ...(advances > 0 ? [`${formatMoney(advances)} of advances to give back`] : []),
    ...(advances < 0 ? [`${formatMoney(poisha(-advances))} kept back beyond their advances`] : []),
    ...(owed > 0 ? [`${formatMoney(owed)} that they paid for the company`] : []),
  ]
}
