import { addDays, monthLater } from '../../../model/dates'
import { isPay } from '../../../model/money/chart'
import { type Poisha, poisha } from '../../../model/poisha'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { keepsSalaries } from '../../payroll'
import { needBooks } from '../books'
import { balances, netOf } from './balances'
import { bookedSalaries, isOnSheet } from './booked-salaries'
import { Journals, type Line, Lines } from './ledger-records'
import type { LineDraft } from './post'

export const TO_PAY = '2020'
export const SALARY = '6010'
const [SHARE, SHARE_TO_PAY] = ['7035', '2028']

/** Paying what people earned, or their share of the profit, settles what is owed of it, as that is a cost already. */
export function settleSalaries(
  call: ReadCall,
  side: LineDraft,
  { date, replaced = [] }: { date: string; replaced?: Line[] },
): LineDraft[] {
  const { account, net } = side
  const isShare = account === SHARE
  if (!(isPay(account) || isShare) || net <= 0) return [side]
  const owed = isShare
    ? owedSince(call, date, replaced, SHARE_TO_PAY)
    : settledBy(call, side, { date, replaced })
  const settled = Math.min(net, owed)
  if (!settled) return [side]
  return [
    { ...side, account: isShare ? SHARE_TO_PAY : TO_PAY, net: poisha(settled) },
    { ...side, net: poisha(net - settled), unmoved: poisha(0) },
  ]
}

/**
 * Where salaries are kept here, their approval is the cost, also when it comes after the payment, and what goes beyond it
 * is paid ahead. It isn't for months before the books or before the first sheet, nor for a bonus that no sheet has.
 */
function settledBy(
  call: ReadCall,
  { account, net }: LineDraft,
  { date, replaced }: { date: string; replaced: Line[] },
) {
  const first = needBooks(call).books_from.slice(0, 7)
  const paid = monthPaidOn(date)
  const month = account === SALARY ? paid : monthWithBonus(call, account, date)
  if (!month && keepsSalaries(call, paid, first)) return 0
  if (!month || !keepsSalaries(call, month, first)) return owedSince(call, date, replaced)
  const isFirst = !keepsSalaries(call, monthLater(month, -1), first)
  return isFirst && bookedSalaries(call, month)
    ? settledByFirst(net, stillOwedFor(call, month, replaced))
    : net
}

/**
 * When the first sheet is paid, late pay of earlier months can be as well, which no sheet will ever have. A payment that
 * is mostly for what the sheet owes is for the sheet, and the rest of it paid ahead.
 */
export const settledByFirst = (paid: number, owed: number) => (paid <= 2 * owed ? paid : Math.max(0, owed))

/** The month whose sheet has a bonus that was paid on this day, if one has. */
export const monthWithBonus = (call: ReadCall, account: string, date: string) =>
  [monthPaidOn(date), date.slice(0, 7)].find(month => isOnSheet(call, month, account))

/** Whether books of that first day get the cost of what is paid on a day from the approval of salaries. */
export const isCostByApproval = (call: ReadCall, date: string, booksFrom: string) =>
  keepsSalaries(call, monthPaidOn(date), booksFrom.slice(0, 7))

/** Until the middle of a month people are paid for the one before. */
export const monthPaidOn = (date: string) =>
  Number(date.slice(8)) <= 15 ? monthLater(date, -1) : date.slice(0, 7)

/** When a month is paid, by that rule. */
export const paidWithin = (month: string) => ({ from: `${month}-16`, to: `${monthLater(month, 1)}-15` })

/** What a month owes and no later payment settled: one for a month whose sheet isn't approved yet waits for that. */
export function stillOwedFor(call: ReadCall, month: string, replaced: Line[] = []) {
  const { to } = paidWithin(month)
  const isBooked = remembered((other: string) => Boolean(bookedSalaries(call, other)))
  const ahead = call
    .records(Lines)
    .find({ account: TO_PAY, net: { from: 1 }, date: { from: addDays(to, 1) } })
    .filter(({ date, journal }) => {
      if (isBooked(monthPaidOn(date)) || replaced.some(line => line.journal === journal)) return false
      const { place, reversedBy } = call.records(Journals).need(journal)
      return place && !reversedBy
    })
  return owedSince(call, to, [...replaced, ...ahead])
}

/** What was owed on a day and still is: later payments settled the rest. */
function owedSince(call: ReadCall, day: string, replaced: Line[] = [], toPay = TO_PAY): Poisha {
  const isToPay = ({ account }: { account: string }) => account === toPay
  const gone = replaced.filter(isToPay)
  const moved = [
    ...call
      .records(Lines)
      .totals(['date'], { where: { account: toPay, date: { from: day } }, sum: 'net' })
      .map(({ date, sum }) => ({ date: String(date), net: sum })),
    ...gone.map(({ date, net }) => ({ date, net: -net })),
  ]
  const days = [...new Set([day, ...moved.map(({ date }) => date)])]
  const now = -netOf(balances(call, { accounts: [toPay] })) + netOf(gone)
  const owedOn = days.map(end => moved.reduce((owed, { date, net }) => owed + (date > end ? net : 0), now))
  return poisha(Math.max(0, Math.min(...owedOn)))
}
