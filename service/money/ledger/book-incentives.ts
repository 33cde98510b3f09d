import { monthEnd, monthYear, todayBd } from '../../../model/dates'
import type { Events } from '../../../model/events'
import { fromTaka, type Poisha, poisha, splitByWeight } from '../../../model/poisha'
import { approvedIncentiveMonths, approvedIncentives } from '../../incentives'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { costBearers } from '../../payroll'
import { booksOf } from '../books'
import { isClosed } from '../close/month-records'
import { moneyLine } from '../entries/money-line'
import { Places } from '../places/place-records'
import { COMMISSION, commissionSent, countSentAsCost, settleWithSent } from './commission-sent'
import { type Journal, Journals } from './ledger-records'
import { type LineDraft, post, reverse } from './post'
import { undoingOf } from './requests'

/** Commission is a cost of the month in which it was earned; until it's paid it is owed. */
const TO_PAY = '2027'

/**
 * Keeps the books in step with a month of Incentives: its approval is booked once, each payment once, and both are undone
 * with it. What the month's salaries pay, their own entry settles.
 */
export const bookIncentives = job<{ month: string }>('money.incentives', {
  run: (call, { month }) => bookIncentiveMonth(call, month),
})

/** Also once the first day of the books moved, or somebody said from which account they are paid. */
export function bookApprovedIncentives(call: ChangeCall) {
  for (const month of approvedIncentiveMonths(call)) call.later(bookIncentives, { month }, { key: month })
}

export function bookIncentiveMonth(call: ChangeCall, month: string) {
  if (booksOf.get(call).state === 'off') return
  if (!isCostBooked(call, month) && !isClosed(call, monthEnd(`${month}-01`))) bookCost(call, month)
  bookPayments(call, month)
}

function bookCost(call: ChangeCall, month: string) {
  const last = monthEnd(`${month}-01`)
  const [booked] = standing(call, costOf(month))
  if (booked) reverse(call, booked, 'The month’s incentives changed')
  const approved = approvedIncentives(call, month)
  const owed = (approved?.people ?? []).filter(({ total }) => total > 0)
  if (!approved || !owed.length) return
  const today = todayBd(call.now)
  const amount = sum(owed.map(({ total }) => total))
  post(
    call,
    {
      ...{ date: last < today ? last : today, shape: 'salary', dir: 'out', source: costOf(month) },
      ...{ what: `Incentives of ${monthYear(month)}`, amount, ref: approved.version },
    },
    [...byDepartment(call, owed, last), { account: TO_PAY, net: poisha(-amount) }],
  )
}

function byDepartment(call: ReadCall, owed: { person: string; total: number }[], day: string): LineDraft[] {
  const costs = new Map<string, number>()
  for (const { person, total } of owed) {
    const shares = costBearers(call, person, day)
    const parts = splitByWeight(
      fromTaka(total),
      shares.map(({ bp }) => bp),
    )
    shares.forEach(({ id }, at) => {
      costs.set(id, (costs.get(id) ?? 0) + (parts[at] ?? 0))
    })
  }
  return [...costs].map(([dept, net]) => ({ account: COMMISSION, dept, net: poisha(net) }))
}

function bookPayments(call: ChangeCall, month: string) {
  const paid = paidOf(call, month)
  const booked = standing(call, { from: paymentOf(month, ''), to: paymentOf(month, '~') })
  for (const payment of booked)
    if (!paid.some(one => isOf(payment, month, one))) takeBack(call, payment, 'It wasn’t paid after all')
  const place = paidFrom(call)
  // before the books began nothing was owed in them
  const account = isBeforeBooks(call, month) ? COMMISSION : TO_PAY
  for (const one of paid) {
    if (booked.some(payment => isOf(payment, month, one))) continue
    const { person, total, paidOn, paidRef } = one
    const amount = fromTaka(total)
    const source = paymentOf(month, person)
    // whoever reads the books needn't learn what each person earns
    const what = `Incentives of ${monthYear(month)}`
    const sent = commissionSent(call, amount, paidOn)
    if (sent) settleWithSent(call, sent, { account, source, what })
    if (sent || !place) continue
    post(
      call,
      {
        ...{ date: paidOn, shape: 'salary', dir: 'out', place: place.id, what, amount },
        ...{ ref: paidRef, source },
      },
      [{ account, net: amount }, moneyLine(place, { taka: poisha(-amount), fc: 0, rate: '' })],
    )
  }
}

function takeBack(call: ChangeCall, payment: Rec<Journal>, why: string) {
  // it waits for approval already
  if (undoingOf(call, payment.id)) return
  if (wasSent(payment) && payment.posted) countSentAsCost(call, payment, why)
  else reverse(call, payment, why)
}

/** Once somebody undoes what was sent, such as by sorting its bank line anew, what is marked paid is booked by itself. */
export function bookSentLater(call: ChangeCall, { entry }: Events['money.undone']) {
  const payment = call.records(Journals).need(entry)
  const [, month = ''] = payment.source.split(':')
  if (isCommissionPayment(payment) && wasSent(payment) && payment.posted)
    call.later(bookIncentives, { month }, { key: month })
}

/** Payments that the books can hold. */
const paidOf = (call: ReadCall, month: string) =>
  (approvedIncentives(call, month)?.people ?? []).filter(
    ({ paidOn }) => paidOn && paidOn >= booksOf.get(call).books_from,
  )

/** Paid again after it was taken back, it may be another payment. */
const isOf = (
  payment: Journal,
  month: string,
  { person, paidOn, paidRef }: { person: string; paidOn: string; paidRef: string },
) =>
  payment.source === paymentOf(month, person) &&
  (wasSent(payment) || (payment.ref === paidRef && (payment.lateFor ?? payment.date) === paidOn))

/** It took the place of what the books held of it before it was marked paid, and keeps that one's day. */
const wasSent = ({ corrects }: Journal) => Boolean(corrects)

export const paidFrom = (call: ReadCall) =>
  call.records(Places).get(booksOf.get(call).incentives_paid_from ?? '')

const isBeforeBooks = (call: ReadCall, month: string) =>
  monthEnd(`${month}-01`) < booksOf.get(call).books_from

/** Whether the books hold what is approved for a month, or rightly nothing. */
const isCostBooked = (call: ReadCall, month: string) =>
  isBeforeBooks(call, month) ||
  standing(call, costOf(month))[0]?.ref === approvedWithPay(call, month)?.version

function approvedWithPay(call: ReadCall, month: string) {
  const approved = approvedIncentives(call, month)
  return approved?.people.some(({ total }) => total > 0) ? approved : undefined
}

/** Months whose cost or payments the books don't hold as they are. */
export function unbookedIncentives(call: ReadCall) {
  if (booksOf.get(call).state === 'off') return []
  const booked = standing(call, { from: costOf(''), to: costOf('~') }).map(({ source }) =>
    source.slice(costOf('').length),
  )
  return [...new Set([...approvedIncentiveMonths(call), ...booked])]
    .sort()
    .filter(month => !isCostBooked(call, month) || unbookedPayments(call, month) > 0)
}

export function unbookedPayments(call: ReadCall, month: string) {
  const booked = standing(call, { from: paymentOf(month, ''), to: paymentOf(month, '~') })
  return paidOf(call, month).filter(one => !booked.some(payment => isOf(payment, month, one))).length
}

/** What the books hold of a month's cost, where its statements come to something else. */
export function commissionThatDiffers(call: ReadCall, month: string) {
  const [booked] = standing(call, costOf(month))
  const approved = approvedIncentives(call, month)
  if (!booked || !approved) return undefined
  const owed = sum(approved.people.map(({ total }) => Math.max(0, total)))
  return booked.amount === owed ? undefined : booked.amount
}

const costOf = (month: string) => `incentives:${month}`
const paymentOf = (month: string, person: string) => `incentive:${month}:${person}`
/** Booked for a month of Incentives: its cost, or what somebody was paid of it. */
export const isOfIncentives = ({ source }: Journal) => source.startsWith('incentive')
export const isCommissionPayment = ({ source = '' }: Pick<Journal, 'source'>) =>
  source.startsWith('incentive:')

/** Entries that nobody undid. */
const standing = (call: ReadCall, source: string | { from: string; to: string }): Rec<Journal>[] =>
  call
    .records(Journals)
    .find({ source })
    .filter(({ reversedBy, reverses }) => !reversedBy && !reverses)

const sum = (taka: number[]): Poisha => fromTaka(taka.reduce((total, one) => total + one, 0))
