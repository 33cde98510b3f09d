import { DEPOSITS, type Deposit } from '../../../model/money/intents'
import { sumOf } from '../../../model/numbers'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { approvedVersion, keepsSalaries } from '../../payroll'
import { balances } from './balances'
import { bookedSalaries } from './booked-salaries'
import { type Journal, Journals, Lines } from './ledger-records'
import { costPayments, paymentsAmong, salariesToCome } from './salary-payments'

/** What a month's people and its tax are owed, and what pays it. */
export type MonthlyDue = Deposit | 'salary'

export const dueAccount = (pays: MonthlyDue): { label: string; account: string } =>
  pays === 'salary' ? { label: 'Salaries', account: '2020' } : DEPOSITS[pays]

/** Tells by which payments all that a month owed, or several since another one, was paid, if it was: the oldest month comes first. */
export function paidMonths(call: ReadCall, pays: MonthlyDue) {
  const { payments, paid, charged } = settlements(call, pays)
  return (month: string, since = month): Rec<Journal>[] => {
    const own = sumOf([...charged], ([of, amount]) => (since <= of && of <= month ? amount : 0))
    // a month that owed nothing was paid by nobody, unless its salaries became a cost only with their payment
    if (own <= 0) return pays === 'salary' ? paidAsCost(call, month) : []
    let open = sumOf([...charged], ([of, amount]) => (of <= month ? amount : 0))
    const found: Rec<Journal>[] = []
    for (const payment of payments) {
      const settled = paid.get(payment.id)
      if (payment.reversedBy || !settled) continue
      open -= settled
      if (open < own) found.push(payment)
      if (open <= 0) return found
    }
    return []
  }
}

/**
 * Tells what people had got of a month's salaries by the end of a day, when it owed `approved` or what it does by now. Once
 * most of it is paid, a payment beyond the rest is for something else, as a raise may never have gone out, unless it settles
 * later months as well.
 */
export function salariesPaidFor(call: ReadCall, month: string, approved = 0) {
  const { payments, paid, charged } = settlements(call, 'salary')
  const isInBooks = Boolean(bookedSalaries(call, month))
  const now = charged.get(month) ?? 0
  const own = isInBooks ? Math.max(now, approved) : now
  const owedBy = (last: string) =>
    own - now + sumOf([...charged], ([of, amount]) => (of <= last ? amount : 0))
  const owed = owedBy(month)
  const owedLater = [...charged.keys()].map(owedBy).filter(sum => sum > owed)
  return (day: string): Poisha => {
    let [open, all] = [owed, 0]
    for (const { id, date, reversedBy, amount } of payments) {
      const settled = paid.get(id) ?? 0
      if (date > day || reversedBy) continue
      all += settled
      if (Math.max(settled, amount) <= open || 2 * open >= own || owedLater.includes(all)) open -= settled
    }
    const asCost = isInBooks ? 0 : costPayments(call, month, day).paid
    return poisha(Math.max(0, own - open) + asCost)
  }
}

/** What each month owed, the payments, and what each of them settled. */
function settlements(call: ReadCall, pays: MonthlyDue) {
  const { account } = dueAccount(pays)
  const payments = pays === 'salary' ? salaryPayments(call) : deposits(call, pays)
  // one that was undone and what undid it can lie in different months: neither says what was owed
  const moved = call
    .records(Lines)
    .find({ journal: { in: payments.flatMap(({ id, reversedBy }) => (reversedBy ? [id, reversedBy] : id)) } })
    .filter(line => line.account === account)
  const paid = sumsBy(moved, ({ journal }) => journal)
  const charged = sumsBy(
    [
      ...moved.map(({ date, net }) => ({ month: date.slice(0, 7), net: Number(net) })),
      ...balances(call, { accounts: [account] }).map(({ month, net }) => ({ month, net: -net })),
      ...salariesToCome(call, pays),
    ],
    ({ month }) => month,
  )
  return { payments, paid, charged }
}

function paidAsCost(call: ReadCall, month: string) {
  // how much people are to get is known once their sheet is approved
  const isPrepared = keepsSalaries(call, month, month) && !approvedVersion(call, month)
  return isPrepared ? [] : costPayments(call, month).payments
}

/** VAT kept from suppliers can go with the return. */
const deposits = (call: ReadCall, what: Deposit) =>
  call
    .records(Journals)
    .find({ intent: 'tax', posted: { from: 1 } }, { by: 'date' })
    .filter(({ card }) => card?.what === what || (what === 'supplier_vds' && card?.what === 'vat'))

/** Whatever they were recorded as: salaries, a cost, or a line of the bank. */
const salaryPayments = (call: ReadCall) =>
  paymentsAmong(call, call.records(Lines).find({ account: dueAccount('salary').account, net: { from: 1 } }))

function sumsBy<Row extends { net: number }>(rows: Row[], key: (row: Row) => string) {
  const sums = new Map<string, number>()
  for (const row of rows) sums.set(key(row), (sums.get(key(row)) ?? 0) + row.net)
  return sums
}
