import { groupBy } from '../../../model/group-by'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { poisha, totalOf } from '../../../model/poisha'
import { pluralWord } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { namesOf, standingFor } from '../contacts/parties'
import { type Journal, Journals } from '../ledger/ledger-records'
import { freeAhead } from './free-ahead'
import { AHEAD, InvoiceReceipts, Invoices } from './invoice-records'
import { dueTo, openInvoicesOf } from './open-invoices'
import { settle, undoAlong } from './settle'
import { bookUse, takePaidAhead, whatMayPay } from './take-paid-ahead'

/** Their cheque bounced, and both of its bank lines can be sorted in either order. */
export function reopenBounced(call: ChangeCall, journal: Rec<Journal>) {
  if (journal.dir === 'out') return reopenPaidBy(call, journal)
  for (const refund of alike(call, journal, 'out'))
    if (refund.card?.account_id === '2210' && refund.date >= journal.date) reopenPaidBy(call, refund)
}

/**
 * Where all that a payment brought left again, and wasn't theirs to get back, it paid nothing: its invoices are open again.
 * What they kept of it for the government stays, as their next payment brings the same amount.
 */
function reopenPaidBy(call: ChangeCall, refund: Rec<Journal>, among?: string[]) {
  const money = freeAhead(call, refund.party).find(({ id, left }) => id === refund.id && left < 0)
  const payments = money ? alike(call, refund, 'in').filter(({ date }) => date <= refund.date) : []
  let left = -(money?.left ?? 0)
  for (const payment of among ? payments.filter(({ id }) => among.includes(id)) : payments)
    for (const [id, arrived] of countedOn(call, payment)) {
      const invoice = call.records(Invoices).need(id)
      const amount = Math.min(left, arrived)
      if (!money || amount <= 0 || !whatMayPay(call, invoice)(money)) continue
      const opens = { invoice, payment: refund, gross: poisha(-amount), day: refund.date }
      bookUse(call, { ...opens, bounced: payment.id })
      settle(call, id)
      left -= amount
    }
}

/** What is due to them, or ahead, is what went back, however late it's known: only what goes beyond it opens invoices. */
export function followBounced(call: ChangeCall, party: string) {
  const invoice = { in: openInvoicesOf(call, party).map(({ id }) => id) }
  const opening = call
    .records(InvoiceReceipts)
    .find({ invoice })
    .filter(({ bounced, undone }) => bounced && !undone)
  if (!opening.length) return
  if (dueTo(call, party) <= 0 && sumOf(freeAhead(call, party), ({ left }) => left) <= 0) return
  for (const { journal } of opening)
    undoAlong(call, call.records(Journals).need(journal), 'It was theirs to get back')
  takePaidAhead(call, party)
  reopenUncovered(call, party)
}

/** Once what covered it is gone, an invoice that was open for money that went back is so again. */
export function reopenUncovered(call: ChangeCall, party: string) {
  for (const { id, left } of freeAhead(call, party)) if (left < 0) reopenAgain(call, id)
}

function reopenAgain(call: ChangeCall, refund: string) {
  const uses = call.records(Journals).find({ source: AHEAD + refund })
  const opened = call.records(InvoiceReceipts).find({ journal: { in: uses.map(({ id }) => id) } })
  const payments = opened.flatMap(({ bounced }) => bounced ?? [])
  if (payments.length) reopenPaidBy(call, call.records(Journals).need(refund), payments)
}

/** Whoever sorts a returned cheque hears what it did. */
export function reopenedWarning(call: ReadCall, refund: string) {
  const uses = call.records(Journals).find({ source: AHEAD + refund, reversedBy: '' })
  const receipts = call.records(InvoiceReceipts).find({ journal: { in: uses.map(({ id }) => id) } })
  const invoices = { in: receipts.map(({ invoice }) => invoice) }
  const opened = call.records(Invoices).find({ id: invoices, isOpen: true })
  if (!opened.length) return undefined
  const numbers = joinNames(opened.map(({ number }) => number))
  return `Their payment left again, so ${pluralWord(opened.length, 'invoice')} ${numbers} ${pluralWord(opened.length, 'is', 'are')} open.`
}

/** The latest first. */
const alike = (call: ReadCall, { party, amount }: Journal, dir: 'in' | 'out') =>
  call
    .records(Journals)
    .find(
      { party: { in: namesOf(call, standingFor(call)(party)) }, amount, reversedBy: '', posted: { from: 1 } },
      { by: 'posted', down: true },
    )
    .filter(entry => entry.dir === dir && !entry.reverses)

/** The invoices that a payment counts on, with what arrived for them and didn't leave again. */
function countedOn(call: ReadCall, { id }: Rec<Journal>) {
  const receipts = call.records(InvoiceReceipts)
  const uses = call.records(Journals).find({ source: AHEAD + id, reversedBy: '' })
  const own = receipts
    .find({ journal: { in: [id, ...uses.map(use => use.id)] } })
    .filter(({ undone }) => !undone)
  return [...groupBy(own, ({ invoice }) => invoice)].map(([invoice, parts]) => {
    const standing = receipts.find({ invoice }).filter(({ undone }) => !undone)
    const arrivedOf = (some: typeof own) => totalOf(some, ({ gross, vds, tds }) => poisha(gross - vds - tds))
    return [invoice, Math.min(arrivedOf(parts), arrivedOf(standing))] as const
  })
}
