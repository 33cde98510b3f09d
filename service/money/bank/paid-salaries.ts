import { monthLater, monthYear } from '../../../model/dates'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import { fromTaka } from '../../../model/poisha'
import { rememberedOf } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { approvedNets } from '../../payroll'
import { balances, netOf } from '../ledger/balances'
import type { BankLine } from './bank-records'
import { namedAmong } from './named-in'

/**
 * Tells why a line is salaries that are owed: all of them, or one that it names. Who sees no salaries is told by the name
 * alone, or a statement full of made-up amounts would show them what somebody earns.
 */
export function salaryFinder(call: ReadCall) {
  const seesPay = hasRight(call, DOES_SALARIES)
  const owed = -netOf(balances(call, { accounts: ['2020'] }))
  const paidIn = (month: string) => namedPaid(approvedNets(call, month))
  return ({ amount, date, description, ref }: BankLine) => {
    if (amount >= 0 || -amount > owed) return undefined
    if (-amount === owed) return 'The amount is what is owed in salaries.'
    const text = `${description} ${ref}`
    // a month is paid at its end, or in the next one
    for (const month of [monthLater(date, -1), date.slice(0, 7)]) {
      const paid = paidIn(month)(text).find(({ net }) => !seesPay || net === -amount)
      if (paid) return `${paid.name} is paid ${seesPay ? 'this' : 'a salary'} for ${monthYear(month)}.`
    }
    return undefined
  }
}

/** Thousands are paid in a month. */
const namedPaid = rememberedOf((nets: ReturnType<typeof approvedNets>) =>
  namedAmong(nets.map(({ name, net }) => ({ number: name, name, net: fromTaka(net) }))),
)
