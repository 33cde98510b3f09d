import { addDays, monthEnd, monthYear, todayBd } from '../../../model/dates'
import type { Events } from '../../../model/events'
import { COMMISSION } from '../../../model/money/chart'
import { sumOf } from '../../../model/numbers'
import { fromTaka, poisha, splitByWeight } from '../../../model/poisha'
import { approvedIncentiveMonths, approvedIncentives, monthsPaidWithin } from '../../incentives'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { costBearers } from '../../payroll'
import { booksOf } from '../books'
import { isClosed } from '../close/month-records'
import {
  bookCommissionPaid,
  isBeforeBooks,
  isCommissionPayment,
  standing,
  TO_PAY,
  unbookedPayments,
  wasSent,
} from './commission-paid'
import { MARKED_WITHIN, NEAR } from './commission-sent'
import { type Journal, Journals } from './ledger-records'
import { type LineDraft, post, reverse } from './post'

/**
 * Keeps the books in step with a month of Incentives: its approval is booked once, each payment once, and both are undone
 * with it. What the month's salaries pay, their own entry settles.
 */
export const bookIncentives = job<{ month: string }>('money.incentives', {
  run: (call, { month }) => bookIncentiveMonth(call, month),
})

/** Also once the first day of the books moved, or somebody said from which account they are paid. */
export const bookApprovedIncentives = (call: ChangeCall) => bookLater(call, approvedIncentiveMonths(call))

/** What was sent may be what several people were marked paid before. */
export function bookSentTogether(call: ChangeCall, { entry }: Events['money.commission']) {
  const { date, lateFor: sentOn = date } = call.records(Journals).need(entry)
  // a moment of the last day comes after that day's name
  const marked = { from: addDays(sentOn, -NEAR), to: addDays(sentOn, MARKED_WITHIN + 1) }
  bookLater(call, monthsPaidWithin(call, marked))
}

/** Once somebody undoes what was sent, such as by sorting its bank line anew, what is marked paid is booked by itself. */
export function bookSentLater(call: ChangeCall, { entry }: Events['money.undone']) {
  const payment = call.records(Journals).need(entry)
  const [, month = ''] = payment.source.split(':')
  if (isCommissionPayment(payment) && wasSent(payment) && payment.posted) bookLater(call, [month])
}

function bookLater(call: ChangeCall, months: string[]) {
  for (const month of months) call.later(bookIncentives, { month }, { key: month })
}

export function bookIncentiveMonth(call: ChangeCall, month: string) {
  if (booksOf.get(call).state === 'off') return
  if (!isCostBooked(call, month) && !isClosed(call, monthEnd(`${month}-01`))) bookCost(call, month)
  bookCommissionPaid(call, month)
}

function bookCost(call: ChangeCall, month: string) {
  const last = monthEnd(`${month}-01`)
  const [booked] = standing(call, costOf(month))
  if (booked) reverse(call, booked, 'The month’s incentives changed')
  const approved = approvedIncentives(call, month)
  const owed = (approved?.people ?? []).filter(({ total }) => total > 0)
  if (!approved || !owed.length) return
  const today = todayBd(call.now)
  const amount = fromTaka(sumOf(owed, ({ total }) => total))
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

/** What the books hold of a month's cost, where its statements come to something else. */
export function commissionThatDiffers(call: ReadCall, month: string) {
  const [booked] = standing(call, costOf(month))
  const approved = approvedIncentives(call, month)
  if (!booked || !approved) return undefined
  const owed = fromTaka(sumOf(approved.people, ({ total }) => Math.max(0, total)))
  return booked.amount === owed ? undefined : booked.amount
}

const costOf = (month: string) => `incentives:${month}`
/** Booked for a month of Incentives: its cost, or what somebody was paid of it. */
export const isOfIncentives = ({ source }: Journal) => source.startsWith('incentive')
