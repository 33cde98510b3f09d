import { monthLater, monthYear } from '../../../model/dates'
import { isPay, PAY } from '../../../model/money/chart'
import { poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { keepsSalaries } from '../../payroll'
import { booksOf } from '../books'
import { isClosed } from '../close/month-records'
import { netOf } from './balances'
import { bookAnew, draftOf, isFixed } from './book-anew'
import { bookedSalaries, isOnSheet } from './booked-salaries'
import { type Journal, Journals, Lines } from './ledger-records'
import type { LineDraft } from './post'
import {
  monthPaidOn,
  monthWithBonus,
  paidWithin,
  SALARY,
  settledByFirst,
  stillOwedFor,
  TO_PAY,
} from './settle-salaries'

/**
 * What was paid before its month had a sheet was a cost until then, as is a bonus: beside the approved sheet it is none,
 * as far as that owes it.
 */
export function settlePaidBefore(call: ChangeCall, month: string) {
  const { from, to } = paidWithin(month)
  const start = `${month}-01`
  const settle = (accounts: string[], since: string) =>
    bookPaymentsAnew(call, {
      from: accounts,
      to: () => TO_PAY,
      within: { from: since, to },
      most: stillOwedFor(call, month),
      partOf: settledByFirst,
      why: `Salaries of ${monthYear(month)} are approved`,
    })
  // once the month before has a sheet too, what paid more than that one was for this month
  settle([SALARY], hasEarlier(call, month) ? start : from)
  settle(
    PAY.filter(account => account !== SALARY && isOnSheet(call, month, account)),
    start,
  )
}

/**
 * What was paid beside the first sheet here, for earlier months, is a cost; so is all that was paid for a month that was
 * voided, and a bonus that its sheet has no more. What else goes beyond a sheet is paid ahead.
 */
export function countPaidAsCost(call: ChangeCall, month: string) {
  const { state, books_from } = booksOf.get(call)
  const isVoid = !keepsSalaries(call, month, month)
  if (state === 'off' || month < books_from.slice(0, 7) || !(isVoid || bookedSalaries(call, month))) return
  const within = paidWithin(month)
  const asCost = {
    from: [TO_PAY],
    to: accountPaid,
    why: `Salaries of ${monthYear(month)} ${isVoid ? 'were voided' : 'owe less'}`,
  }
  if (!isVoid || hasEarlier(call, month))
    bookPaymentsAnew(call, {
      ...asCost,
      within: { from: `${month}-01`, to: within.to },
      most: Number.POSITIVE_INFINITY,
      only: payment =>
        accountPaid(payment) !== SALARY && !monthWithBonus(call, accountPaid(payment), payment.date),
    })
  if (!hasEarlier(call, month))
    bookPaymentsAnew(call, {
      ...asCost,
      within,
      most: isVoid ? paidTooMuch(call, within.to) : paidForEarlier(call, month),
    })
}

/** Once a payment is undone, another one beside the first sheet may be what pays it; a correction is there by then. */
export function settleOthersLater(call: ChangeCall, { entry }: { entry: string }) {
  const { dir, place, date } = call.records(Journals).need(entry)
  const month = monthPaidOn(date)
  if (dir !== 'out' || !place || !bookedSalaries(call, month) || hasEarlier(call, month)) return
  const lines = call.records(Lines).find({ journal: entry })
  if (lines.some(({ account }) => account === TO_PAY)) call.later(settleOthers, { month }, { key: month })
}

export const settleOthers = job<{ month: string }>('money.salary-payments', {
  run(call, { month }) {
    if (bookedSalaries(call, month)) settlePaidBefore(call, month)
  },
})

const accountPaid = ({ card }: Journal) =>
  card?.account_id && isPay(card.account_id) ? card.account_id : SALARY

const hasEarlier = (call: ReadCall, month: string) =>
  keepsSalaries(call, monthLater(month, -1), booksOf.get(call).books_from.slice(0, 7))

/** Beyond what people were owed until a day: later months are owed something of their own. */
function paidTooMuch(call: ReadCall, to: string) {
  const [net] = call
    .records(Lines)
    .totals(['account'], { where: { account: TO_PAY, date: { to } }, sum: 'net' })
  return poisha(net?.sum ?? 0)
}

/** Of that, what was for months from before the first sheet. */
function paidForEarlier(call: ReadCall, month: string) {
  const within = paidWithin(month)
  const tooMuch = paidTooMuch(call, within.to)
  if (tooMuch <= 0) return 0
  const lines = call.records(Lines)
  const sheet = lines.find({ journal: bookedSalaries(call, month)?.id ?? '' })
  let owed = -netOf(sheet.filter(({ account }) => account === TO_PAY))
  let earlier = 0
  for (const { journal, net } of lines.find({ account: TO_PAY, net: { from: 1 }, date: within })) {
    const { place, reversedBy, reverses } = call.records(Journals).need(journal)
    if (!place || reversedBy || reverses) continue
    const settled = settledByFirst(net, owed)
    owed -= settled
    earlier += net - settled
  }
  return Math.min(earlier, tooMuch)
}

interface Anew {
  from: string[]
  to: (payment: Journal) => string
  within: { from: string; to: string }
  only?: (payment: Journal) => boolean
  /** what goes beyond it stays where it is, */
  most: number
  /** unless more of a payment belongs to it */
  partOf?: (paid: number, left: number) => number
  why: string
}

function bookPaymentsAnew(call: ChangeCall, { from, to, within, only, most, partOf = Math.min, why }: Anew) {
  const paid = call.records(Lines).find({ account: { in: from }, net: { from: 1 }, date: within })
  let left = most
  for (const id of new Set(paid.map(({ journal }) => journal))) {
    if (left <= 0) return
    const journal = call.records(Journals).need(id)
    const lines = call.records(Lines).find({ journal: id })
    if (isClosed(call, journal.date) || isFixed(call, journal, lines) || only?.(journal) === false) continue
    const anew = lines.flatMap((line): LineDraft[] => {
      const same = draftOf(line)
      const part = from.includes(line.account) ? Math.max(0, partOf(line.net, left)) : 0
      left -= part
      return part
        ? [
            { ...same, account: to(journal), net: poisha(part) },
            { ...same, net: poisha(line.net - part) },
          ]
        : [same]
    })
    bookAnew(call, journal, anew, why)
  }
}
