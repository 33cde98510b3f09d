/*
 * Amends payments of salaries whose treatment changes when the first day of the books moves. It
 * reads the new day from the books, so the caller must save that first and pass the old one as
 * before.
 */
import { laterOf } from '../../../model/dates'
import { PAY } from '../../../model/money/chart'
import type { ChangeCall } from '../../kernel/call'
import { needBooks } from '../books'
import { amendEntry } from '../entries/record-entry'
import { Journals, Lines } from '../ledger/ledger-records'
import { isCostByApproval, TO_PAY } from '../ledger/settle-salaries'

/** With another first day, the books hold other months' salaries: what paid those settles them now, or is a cost again. */
export function settleAnew(call: ChangeCall, before: string, reason: string) {
  const { books_from } = needBooks(call)
  const date = { from: laterOf(before, books_from) }
  const paid = call.records(Lines).find({ account: { in: [...PAY, TO_PAY] }, net: { from: 1 }, date })
  // A payment can have several matching lines; the Set brings it up once.
  const payments = call
    .records(Journals)
    .find({ id: { in: [...new Set(paid.map(({ journal }) => journal))] } })
  for (const { id, intent, card, date, ref, reversedBy } of payments) {
    // The same question is asked for the old and the new first day, and a payment with equal
    // answers is left alone.
    const isOther = isCostByApproval(call, date, before) !== isCostByApproval(call, date, books_from)
    if (isOther && intent && card && !reversedBy) amendEntry(call, id, { intent, card, date, ref, reason })
  }
}
