import { monthYear } from '../../../model/dates'
import { isPay, PAY } from '../../../model/money/chart'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { keepsSalaries } from '../../payroll'
import { booksOf } from '../books'
import { isClosed } from '../close/month-records'
import { carryProofs } from '../entries/proofs'
import { Places } from '../places/place-records'
import { type Journal, Journals, type Line, Lines } from './ledger-records'
import { type LineDraft, post, reverse } from './post'
import { undoingOf } from './requests'
import { owedSince, paidWithin, TO_PAY } from './settle-salaries'

/**
 * What was paid before its month had a sheet was a cost until then: beside the approved one it is none, as far as that
 * owes it.
 */
export function settlePaidBefore(call: ChangeCall, month: string) {
  bookPaymentsAnew(call, month, {
    from: PAY,
    to: () => TO_PAY,
    most: owedSince(call, paidWithin(month).to),
    why: `Salaries of ${monthYear(month)} are approved`,
  })
}

/** Of a month that was voided no approval is a cost any more: what was paid for it is one again. */
export function countPaidAsCost(call: ChangeCall, month: string) {
  const { state, books_from } = booksOf.get(call)
  const first = books_from.slice(0, 7)
  if (state === 'off' || month < first || keepsSalaries(call, month, first)) return
  bookPaymentsAnew(call, month, {
    from: [TO_PAY],
    to: ({ card }) => (card?.account_id && isPay(card.account_id) ? card.account_id : '6010'),
    most: paidTooMuch(call, paidWithin(month).to),
    why: `Salaries of ${monthYear(month)} were voided`,
  })
}

/** Beyond what people were owed until a day: later months are owed something of their own. */
function paidTooMuch(call: ReadCall, to: string) {
  const [net] = call
    .records(Lines)
    .totals(['account'], { where: { account: TO_PAY, date: { to } }, sum: 'net' })
  return poisha(net?.sum ?? 0)
}

interface Anew {
  from: string[]
  to: (payment: Journal) => string
  /** what goes beyond it stays where it is */
  most: Poisha
  why: string
}

function bookPaymentsAnew(call: ChangeCall, month: string, { from, to, most, why }: Anew) {
  const paid = call.records(Lines).find({ account: { in: from }, net: { from: 1 }, date: paidWithin(month) })
  let left: number = most
  for (const id of new Set(paid.map(({ journal }) => journal))) {
    if (left <= 0) return
    const journal = call.records(Journals).need(id)
    const lines = call.records(Lines).find({ journal: id })
    if (isFixed(call, journal, lines)) continue
    const anew = lines.flatMap((line): LineDraft[] => {
      const same = draftOf(line)
      const part = from.includes(line.account) ? Math.max(0, Math.min(line.net, left)) : 0
      left -= part
      return part
        ? [
            { ...same, account: to(journal), net: poisha(part) },
            { ...same, net: poisha(line.net - part) },
          ]
        : [same]
    })
    const { date, shape, dir, intent, card, place, what, text, ref, party, amount, source } = journal
    reverse(call, journal, why)
    const { id: corrected } = post(
      call,
      {
        ...{ date, shape, dir, intent, card, place, what, text, ref, party, amount, source },
        ...{ corrects: id, why },
      },
      anew,
    )
    carryProofs(call, id, corrected)
  }
}

const isFixed = (call: ReadCall, { id, place, date, reversedBy }: Rec<Journal>, lines: Line[]) =>
  !place ||
  reversedBy ||
  isClosed(call, date) ||
  undoingOf(call, id) ||
  lines.some(line => line.place && call.records(Places).need(line.place).closedOn)

const draftOf = ({ account, net, place, party, dept, cur, fc, rate, text, cash }: Line): LineDraft => ({
  ...{ account, net, place, party, dept, cur, fc, rate, text, cash },
})
