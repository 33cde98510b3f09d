/*
 * Goes through the standing receipts on the invoices of the given contacts and takes off those
 * paid by someone other than the invoice's customer. Payer and customer are compared as the
 * contacts they stand for now, so the contacts must already be apart: while two still resolve to
 * one, payments between them match and stay.
 */
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { namesOf, standingFor } from '../contacts/parties'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { CUSTOMERS, InvoiceReceipts, Invoices, paymentOf } from './invoice-records'
import { isCertified } from './kept-vat'
import { takeOffInvoice } from './settle'

/** Of contacts that aren't one after all, neither pays the invoices of the other. */
export function partPayments(call: ChangeCall, contacts: string[], why: string) {
  const standing = standingFor(call)
  const names = { in: contacts.flatMap(contact => namesOf(call, contact)) }
  // Maps each invoice to the contact its party stands for now.
  const customers = new Map(
    call
      .records(Invoices)
      .pick({ party: names }, ['party'])
      .map(([id, party]) => [id, standing(party)]),
  )
  const receipts = call
    .records(InvoiceReceipts)
    .find({ invoice: { in: [...customers.keys()] } })
    .filter(({ undone }) => !undone)
  for (const receipt of receipts) {
    const { invoice, journal, setOffWith } = receipt
    const entry = call.records(Journals).need(journal)
    // A receipt set off with another invoice counts as paid by that invoice's customer; if that
    // invoice isn't among these contacts' own, the lookup gives undefined and nothing matches.
    const payers = setOffWith ? [customers.get(setOffWith)] : payersOf(call, entry).map(standing)
    if (payers.includes(customers.get(invoice))) continue
    // With 60 and 40 kept and 70 certified, taking off the 60 would leave 40 for 70, so it is
    // refused; with 40 certified it could go.
    if (isCertified(call, receipt))
      refuse(
        `A VAT certificate (6.6) covers VAT that one of them kept of the other’s invoice ${call.records(Invoices).need(invoice).number}. Undo that certificate first.`,
      )
    takeOffInvoice(call, receipt, why)
  }
}

/** Who paid by an entry; what uses money ahead names whom the invoice is for. */
function payersOf(call: ChangeCall, entry: Rec<Journal>) {
  // The payers are read from the entry that paymentOf points to, which may differ from the
  // receipt's own. Its party and those on its customer accounts all count, and one match is enough
  // to keep the receipt.
  const { id, party } = call.records(Journals).need(paymentOf(entry))
  const lines = call.records(Lines).find({ journal: id })
  return [party, ...lines.flatMap(line => (CUSTOMERS.includes(line.account) ? line.party : []))]
}
