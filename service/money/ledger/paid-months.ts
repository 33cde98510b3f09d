import { monthEnd, monthStart } from '../../../model/dates'
import { DEPOSITS, type Deposit } from '../../../model/money/intents'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { balances, netOf } from './balances'
import { type Journal, Journals, Lines } from './ledger-records'

/** What a month's people and its tax are owed, and what pays it. */
export type MonthlyDue = Deposit | 'salary'

export const dueAccount = (pays: MonthlyDue): { label: string; account: string } =>
  pays === 'salary' ? { label: 'Salaries', account: '2020' } : DEPOSITS[pays]

/** Tells by which payments all that a month owed was paid, if it was: the oldest month comes first. */
export function paidMonths(call: ReadCall, pays: MonthlyDue) {
  const { account } = dueAccount(pays)
  const payments = call
    .records(Journals)
    .find({ intent: pays === 'salary' ? pays : 'tax', posted: { from: 1 } }, { by: 'date' })
    .filter(({ card }) => pays === 'salary' || card?.what === pays)
  // one that was undone and what undid it can lie in different months: neither says what was owed
  const moved = call
    .records(Lines)
    .find({ journal: { in: payments.flatMap(({ id, reversedBy }) => (reversedBy ? [id, reversedBy] : id)) } })
    .filter(line => line.account === account)
  const rows = balances(call).filter(row => row.account === account)
  const owedUntil = (month: string) =>
    sumOf(
      moved.filter(({ date }) => date <= monthEnd(`${month}-01`)),
      ({ net }) => net,
    ) - netOf(rows.filter(row => row.month <= month))

  return (month: string): Rec<Journal>[] => {
    let left = owedUntil(month)
    const own = left - owedUntil(monthStart(`${month}-01`, -1).slice(0, 7))
    // a month that owed nothing was paid by nobody
    if (own <= 0) return []
    const found: Rec<Journal>[] = []
    for (const payment of payments) {
      if (payment.reversedBy) continue
      left -= sumOf(
        moved.filter(({ journal }) => journal === payment.id),
        ({ net }) => net,
      )
      if (left < own) found.push(payment)
      if (left <= 0) return found
    }
    return []
  }
}
