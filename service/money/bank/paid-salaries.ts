import { monthLater, monthYear } from '../../../model/dates'
import { fromTaka } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { approvedNets } from '../../payroll'
import { balances, netOf } from '../ledger/balances'
import type { BankLine } from './bank-records'
import { isNamedIn } from './named-in'

/** Tells why a line is salaries that are owed: all of them, or one that it names. */
export function salaryFinder(call: ReadCall) {
  const owed = -netOf(balances(call).filter(({ account }) => account === '2020'))
  const months = new Map<string, ReturnType<typeof approvedNets>>()
  const netsOf = (month: string) => {
    const nets = months.get(month) ?? approvedNets(call, month)
    months.set(month, nets)
    return nets
  }
  return ({ amount, date, description, ref }: BankLine) => {
    if (amount >= 0 || -amount > owed) return undefined
    if (-amount === owed) return 'The amount is what is owed in salaries.'
    const text = `${description} ${ref}`
    // a month is paid at its end, or in the next one
    for (const month of [monthLater(date, -1), date.slice(0, 7)]) {
      const paid = netsOf(month).find(({ name, net }) => fromTaka(net) === -amount && isNamedIn(text, name))
      if (paid) return `${paid.name} is paid this for ${monthYear(month)}.`
    }
    return undefined
  }
}
