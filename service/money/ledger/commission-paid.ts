import { monthEnd, monthYear } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { COMMISSION } from '../../../model/money/chart'
import { sumOf } from '../../../model/numbers'
import { fromTaka, type Poisha, poisha } from '../../../model/poisha'
import { approvedIncentives } from '../../incentives'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { BankLines } from '../bank/bank-records'
import { booksOf } from '../books'
import { openDayFor } from '../close/month-records'
import { moneyLine } from '../entries/money-line'
import { Places } from '../places/place-records'
import { isFixed } from './book-anew'
import { bookSentAnew, commissionSent } from './commission-sent'
import { type Journal, Journals, Lines } from './ledger-records'
import { post, reverse } from './post'
import { undoingOf } from './requests'

/** Commission is a cost of the month in which it was earned; until it's paid it is owed. */
export const TO_PAY = '2027'

/** Has the books hold what people are marked paid of a month: once each, however it was sent. */
export function bookCommissionPaid(call: ChangeCall, month: string) {
  takeBackUnpaid(call, month)
  settleWithSent(call, month)
  const place = paidFrom(call)
  if (!place) return
  for (const { person, total, paidOn, paidRef } of unbooked(call, month)) {
    const amount = fromTaka(total)
    const { account, ...paidFor } = settling(call, month, [person])
    post(
      call,
      {
        ...{ date: paidOn, shape: 'salary', dir: 'out', place: place.id, amount, ref: paidRef },
        ...paidFor,
      },
      [{ account, net: amount }, moneyLine(place, { taka: poisha(-amount), fc: 0, rate: '' })],
    )
  }
}

function takeBackUnpaid(call: ChangeCall, month: string) {
  const stillPaid = paidWith(call, month)
  const totalOf = totalsOf(call, month)
  const why = 'It wasn’t paid after all'
  for (const payment of paymentsIn(call, month)) {
    const people = stillPaid(payment)
    // it can wait for approval already
    if (people.length === peopleOf(payment).length || undoingOf(call, payment.id)) continue
    if (!wasSent(payment) || !payment.posted) reverse(call, payment, why)
    // what one that waited for approval was to replace still stands
    const sent = payment.posted ? payment : call.records(Journals).get(payment.corrects)
    if (wasSent(payment) && sent && (sent.source || people.length))
      bookSentFor(call, sent, { month, people, paid: totalOf(people), why })
  }
}

/**
 * The books can hold what was sent before it was marked paid, or learn afterwards that one transfer paid several: all
 * whom somebody marked paid on a day, or all of the month whose payment is on no bank's statement yet.
 */
function settleWithSent(call: ChangeCall, month: string) {
  const booked = bookedOf(call, month)
  const totalOf = totalsOf(call, month)
  const restOf = (payment: Journal) => payment.amount - totalOf(peopleOf(payment))
  const inPart = new Set(
    paymentsIn(call, month).filter(
      payment => wasSent(payment) && payment.posted && restOf(payment) > 0 && !isStuck(call, payment),
    ),
  )
  const isSettled = settledAmong(call, [...booked.values()])
  const open = new Map(
    paidOf(call, month)
      .filter(({ person }) => !isSettled(booked.get(person)))
      .map(({ person, paidOn }) => [person, paidOn]),
  )

  function settle(marked: [person: string, paidOn: string][]) {
    const people = marked.map(([person]) => person)
    const [markedOn = ''] = marked
      .map(([, paidOn]) => paidOn)
      .sort()
      .reverse()
    const amount = totalOf(people)
    const sent =
      [...inPart].find(payment => restOf(payment) === amount) ?? commissionSent(call, amount, markedOn)
    const alone = people.flatMap(person => booked.get(person) ?? [])
    // whoever sorted it beside one like it said that it is another; it can also have waited for approval until now
    const isAnother = people.length === 1 && alone.some(({ at }) => at < (sent?.at ?? ''))
    if (!sent || isAnother || alone.some(payment => isStuck(call, payment))) return
    inPart.delete(sent)
    for (const person of people) open.delete(person)
    // nobody has to approve what follows from it: of a closed month, it happens in the next open one
    for (const payment of alone)
      reverse(call, payment, 'The books have it as it was sent', openDayFor(call, payment.date))
    const together = [...peopleOf(sent), ...people]
    const why = 'It is marked paid in Incentives'
    bookSentFor(call, sent, { month, people: together, paid: totalOf(together), why })
  }
  for (const one of [...open]) settle([one])
  const days = groupBy([...open], ([, paidOn]) => paidOn)
  for (const marked of days.values()) if (marked.length > 1) settle(marked)
  if (open.size > 1) settle([...open])
}

/** Of which payments the books know how they were sent. */
function settledAmong(call: ReadCall, payments: Rec<Journal>[]) {
  const ids = payments.map(({ id }) => id)
  const lines = call.records(BankLines).find({ journal: { in: ids }, state: 'sorted' })
  const onStatement = new Set(lines.map(({ journal }) => journal))
  return (payment: Rec<Journal> | undefined) =>
    payment !== undefined && (wasSent(payment) || !payment.posted || onStatement.has(payment.id))
}

const isStuck = (call: ReadCall, payment: Rec<Journal>) =>
  isFixed(call, payment, call.records(Lines).find({ journal: payment.id }))

const bookSentFor = (
  call: ChangeCall,
  sent: Rec<Journal>,
  { month, people, paid, why }: { month: string; people: string[]; paid: Poisha; why: string },
) => bookSentAnew(call, sent, { ...settling(call, month, people), paid }, why)

const settling = (call: ReadCall, month: string, people: string[]) => ({
  // before the books began nothing was owed in them
  account: isBeforeBooks(call, month) ? COMMISSION : TO_PAY,
  source: paymentOf(month, people),
  // whoever reads the books needn't learn what each person earns
  what: `Incentives of ${monthYear(month)}`,
})

/** Payments that the books can hold. */
const paidOf = (call: ReadCall, month: string) =>
  (approvedIncentives(call, month)?.people ?? []).filter(
    ({ paidOn }) => paidOn && paidOn >= booksOf.get(call).books_from,
  )

function unbooked(call: ReadCall, month: string) {
  const booked = bookedOf(call, month)
  return paidOf(call, month).filter(({ person }) => !booked.has(person))
}

export const unbookedPayments = (call: ReadCall, month: string) => unbooked(call, month).length

/** With which entry the books hold what each person was paid. */
function bookedOf(call: ReadCall, month: string) {
  const stillPaid = paidWith(call, month)
  return new Map(
    paymentsIn(call, month).flatMap(payment => stillPaid(payment).map(person => [person, payment] as const)),
  )
}

/** Whom an entry paid, as far as they are marked paid. */
function paidWith(call: ReadCall, month: string) {
  const paid = new Map(paidOf(call, month).map(one => [one.person, one]))
  return (payment: Journal) =>
    peopleOf(payment).filter(person => {
      const one = paid.get(person)
      // paid again after it was taken back, it may be another payment
      const isSame = payment.ref === one?.paidRef && (payment.lateFor ?? payment.date) === one.paidOn
      return one && (wasSent(payment) || isSame)
    })
}

/** It took the place of what the books held of it before it was marked paid, and keeps that one's day. */
export const wasSent = ({ corrects }: Journal) => Boolean(corrects)

export const paidFrom = (call: ReadCall) =>
  call.records(Places).get(booksOf.get(call).incentives_paid_from ?? '')

export const isBeforeBooks = (call: ReadCall, month: string) =>
  monthEnd(`${month}-01`) < booksOf.get(call).books_from

/** What people earned in a month, together. */
function totalsOf(call: ReadCall, month: string) {
  const totals = new Map(approvedIncentives(call, month)?.people.map(({ person, total }) => [person, total]))
  return (people: string[]) => fromTaka(sumOf(people, person => totals.get(person) ?? 0))
}

/** One transfer can pay several people. */
const paymentOf = (month: string, people: string[]) => `incentive:${month}:${people.join('+')}`
const peopleOf = ({ source }: Journal) => source.split(':')[2]?.split('+') ?? []
const paymentsIn = (call: ReadCall, month: string) =>
  standing(call, { from: paymentOf(month, []), to: paymentOf(month, ['~']) })
export const isCommissionPayment = ({ source = '' }: Pick<Journal, 'source'>) =>
  source.startsWith('incentive:')

/** Entries that nobody undid. */
export const standing = (call: ReadCall, source: string | { from: string; to: string }): Rec<Journal>[] =>
  call
    .records(Journals)
    .find({ source })
    .filter(({ reversedBy, reverses }) => !reversedBy && !reverses)
