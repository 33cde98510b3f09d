/*
 * Plans and carries out the undoing of a counted journal entry, or of an invoice or credit note.
 * Both plans check the right to record, collect what will happen and set a blocking reason where
 * one applies; both runs end in reverse on the journal behind the record. The reasons come from
 * hangsOn and certifiedOn: receipts, certificates and recorded credit notes hold an invoice, a
 * certificate holds a payment. A posted entry in a closed month also needs a second person's
 * approval.
 */
import { OWNS_MONEY, RECORDS_MONEY } from '../../../model/money/rights'
import { formatMoney } from '../../../model/money-text'
import type { ReadCall } from '../../kernel/call'
import type { Module } from '../../kernel/module'
import { refuse } from '../../kernel/refusal'
import { checkRight, hasRight } from '../../kernel/rights'
import { isClosed } from '../close/month-records'
import { type Journal, Journals } from '../ledger/ledger-records'
import { reverse } from '../ledger/post'
import { AHEAD, InvoiceReceipts, Invoices, paymentOf } from './invoice-records'
import { isCertified, keptVat } from './kept-vat'
import { creditsOf } from './record-invoice'

/**
 * Without OWNS_MONEY the plan is still made, but it answers 'ask' instead of refusing.
 */
const can = (call: ReadCall) => (hasRight(call, OWNS_MONEY) ? ('now' as const) : ('ask' as const))

/** What belongs to an invoice is taken back by an owner: customers and the tax office have its papers. */
export const invoiceUndo = {
  'acc.journal': {
    plan(call, id) {
      checkRight(call, RECORDS_MONEY)
      const journal = countedEntry(call, id)
      const { what, amount, shape, source, reversedBy } = journal
      const paid = call.records(InvoiceReceipts).count({ journal: id })
      // An entry with receipts goes on whatever its shape. Without receipts it needs the shape
      // 'invoice', no source and no invoice record pointing to it; an invoice's own journal is
      // therefore refused here and undone through acc.invoice.
      const isOther = shape !== 'invoice' || source || call.records(Invoices).first({ journal: id })
      if (!paid && isOther) refuse('This entry is changed where it was recorded.')
      const blocked = reversedBy ? 'This was undone already.' : certifiedOn(call, journal.id)
      return {
        area: 'accounting',
        can: can(call),
        title: `${what} (${formatMoney(amount)})`,
        ...undoing(call, journal, [
          'Reverse its entry in the books',
          `Count it no more on ${paid > 1 ? `the ${paid} invoices that it paid` : 'the invoice'}`,
        ]),
        stays: ['Both entries, in the history'],
        ...(blocked && { blocked }),
      }
    },
    // Looks the entry up again from the same id, so that a refund's id leads to the payment here
    // as it did in the plan.
    run: (call, id, reason) => void reverse(call, countedEntry(call, id), reason),
  },
  'acc.invoice': {
    plan(call, id) {
      checkRight(call, RECORDS_MONEY)
      const invoice = call.records(Invoices).need(id)
      const { kind, number, status, journal } = invoice
      const blocked = status === 'cancelled' ? 'This was cancelled already.' : hangsOn(call, journal)
      return {
        area: 'accounting',
        can: can(call),
        title: `${kind === 'credit_note' ? 'credit note' : 'invoice'} ${number}`,
        ...undoing(call, call.records(Journals).need(journal), [
          'Reverse its entry in the books',
          'Free its number',
        ]),
        stays: ['The paper, and both entries in the history'],
        ...(blocked && { blocked }),
      }
    },
    run: (call, id, reason) =>
      void reverse(call, call.records(Journals).need(call.records(Invoices).need(id).journal), reason),
  },
} satisfies Module['undo']

/** What counts on an invoice by an entry: money that went back to a customer is undone whole, or it would be due to them again. */
function countedEntry(call: ReadCall, id: string) {
  // One receipt with a negative gross is enough: for an entry that put -500 on an invoice, the
  // journal that paymentOf names is returned, and the plan's title, amount and blocking reason are
  // then that payment's.
  const journal = call.records(Journals).need(id)
  const wentBack = call
    .records(InvoiceReceipts)
    .find({ journal: id })
    .some(({ gross }) => gross < 0)
  return wentBack ? call.records(Journals).need(paymentOf(journal)) : journal
}

/** Why an entry can't be undone yet; more can have come while its undoing waited for approval. */
export function hangsOn(call: ReadCall, journal: string) {
  const invoice = call.records(Invoices).first({ journal })
  return invoice?.kind === 'invoice' ? stillOnIt(call, invoice.id) : certifiedOn(call, journal)
}

/** Why a payment can't go yet. */
export function certifiedOn(call: ReadCall, journal: string) {
  // Entries that use a payment later carry AHEAD and its id as their source. With two uses of a
  // payment, the receipts of the payment and of both uses are searched, and one certified receipt
  // among them blocks the undoing.
  const used = call.records(Journals).find({ source: AHEAD + journal })
  const isCovered = call
    .records(InvoiceReceipts)
    .find({ journal: { in: [journal, ...used.map(({ id }) => id)] } })
    .some(receipt => isCertified(call, receipt))
  return isCovered
    ? 'A VAT certificate (6.6) covers what they kept of this payment. Undo that certificate first.'
    : undefined
}

/** What never got into the books is gone at once. */
const undoing = (call: ReadCall, { posted, date }: Journal, will: string[]) =>
  posted && isClosed(call, date)
    ? { will: [...will, 'Wait until a second person approves, as its month is closed'], needsApproval: true }
    : { will }

function stillOnIt(call: ReadCall, id: string) {
  const { receipts, certificates } = keptVat(call, id)
  const credits = creditsOf(call, id).filter(({ status }) => status === 'recorded')
  return receipts.length || certificates.length || credits.length
    ? 'Payments, credit notes or certificates are recorded on it. Undo those first.'
    : undefined
}
