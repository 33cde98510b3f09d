import { addDays } from '../../../model/dates'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { netOf } from '../ledger/balances'
import { Journals, type Line, Lines } from '../ledger/ledger-records'
import type { BookSums } from '../reports/book-sums'
import { claimedInVain } from '../vat/unclaimable'
import { taxPeriods } from './tax-periods'

const TO_PAY = ['2110', '2120', '2150']
const BY_CUSTOMERS = '1320'
const DECLARED = [...TO_PAY, '1310']

/** What returns owe until a day beyond what was paid. */
export const owedOn = (call: ReadCall, books: BookSums, to: string) =>
  books.sum({ accounts: DECLARED, sign: -1, to }) + claimedInVain(call, to)

/**
 * What returns before a day could claim beyond what they owed, or was paid beyond them, comes off the next one. A return
 * that isn't paid yet is still to be paid, and takes nothing of it.
 */
export function carriedInto(call: ReadCall, books: BookSums, from: string): Poisha {
  const last = addDays(from, -1)
  const returned = taxPeriods(call).flatMap(({ to }) => (to < last ? to : []))
  const payments = vatPayments(call)
  let carried = 0
  let [start, inVain] = [books.begin, 0]
  for (const to of [...returned.reverse(), last]) {
    const inVainBefore = inVain
    inVain = claimedInVain(call, to)
    const paid = netOf(payments.filter(({ date }) => date >= start && date <= to))
    const declared = books.sum({ accounts: DECLARED, sign: -1, from: start, to }) + paid
    carried = Math.max(0, carried - declared - inVain + inVainBefore)
    start = addDays(to, 1)
  }
  return poisha(Math.max(carried, -owedOn(call, books, last)))
}

/** With what undid them, and journals by which somebody else paid it or nobody has to: no return declares them. */
function vatPayments(call: ReadCall) {
  const lines = call.records(Lines)
  const entriesOf = (where: Where<Line>) =>
    lines.totals(['journal'], { where }).map(({ journal }) => String(journal))
  const settling = entriesOf({ account: { in: TO_PAY }, net: { from: 1 } })
  // sales, and certificates of VAT that customers kept
  const onReturns = new Set(
    entriesOf({ journal: { in: settling }, account: { in: [...SOLD_ACCOUNTS, BY_CUSTOMERS] } }),
  )
  const paid = call
    .records(Journals)
    .find({ id: { in: settling } })
    .filter(({ id, intent, shape }) => intent === 'tax' || (shape === 'manual' && !onReturns.has(id)))
  const ids = paid.flatMap(({ id, reversedBy }) => [id, ...(reversedBy ? [reversedBy] : [])])
  return lines.find({ journal: { in: ids }, account: { in: DECLARED } })
}
