/*
 * Books the certificates that customers send for VAT they kept from a payment, and works out how
 * much is still without one. There are two ways in: for an invoice, or for sales that have none
 * here. Both check the amount against what is left and then post through bookCertificate. Only the
 * first also adds a VatCertificates record; the second leaves just its journal, and
 * isOtherCertificate relies on that to tell them apart.
 */
import type { VatCertificateInput } from '../../../model/money/invoices'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { namesOf, needParty, partyNames } from '../contacts/parties'
import { contactSums, netOf } from '../ledger/balances'
import { type Journal, Journals } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { heldLines } from '../ledger/requests'
import { InvoiceReceipts, Invoices, ON_INVOICE, VatCertificates } from './invoice-records'
import { keptVat } from './kept-vat'
import { needInvoice } from './record-invoice'

const BY_CUSTOMERS = '1320'

/** A customer's paper on VAT that they kept: it comes off what the company owes. */
export function recordCertificate(call: ChangeCall, id: string, certificate: VatCertificateInput) {
  const { party, number: invoice } = needInvoice(call, id)
  const { kept, certified } = keptVat(call, id)
  const { cert_no: number, received_on: receivedOn, amount_p: amount } = certificate
  // With 27,300 kept and 10,000 certified, up to 17,300 is accepted. A certificate for exactly the
  // rest passes.
  if (amount > kept - certified) refuse('This is more VAT than they kept on this invoice.')
  // Posted first, because the record below needs the id of the journal.
  const journal = bookCertificate(call, party, certificate, `invoice ${invoice}`)
  call
    .records(VatCertificates)
    .add({ invoice: id, party, number, receivedOn, amount, journal: journal.id, undone: false })
}

/** The same for VAT that they kept of a sale without an invoice here. */
export function recordOtherCertificate(call: ChangeCall, party: string, certificate: VatCertificateInput) {
  const { id } = needParty(call, party)
  if (certificate.amount_p > keptBesideInvoices(call, id))
    refuse('This is more VAT than they kept of sales without an invoice. Record what is on an invoice there.')
  bookCertificate(call, id, certificate)
}

function bookCertificate(
  call: ChangeCall,
  party: string,
  { cert_no: ref, received_on: date, amount_p: amount }: VatCertificateInput,
  ...of: string[]
) {
  if (!ref) refuse('Type the number printed on it.')
  // Written this way round, it refuses NaN as well as zero and less. The limits checked by the
  // callers let a negative amount through, so it is stopped here.
  if (!(amount > 0)) refuse('Type the amount.')
  const what = [`VAT certificate ${ref}`, ...of, partyNames(call)(party)].join(' · ')
  // The two nets cancel out: 2110 goes down by what leaves 1320, both under the same party.
  return post(call, { date, shape: 'invoice', dir: 'move', ref, party, amount, what }, [
    { account: '2110', party, net: amount },
    { account: BY_CUSTOMERS, party, net: poisha(-amount) },
  ])
}

/** VAT that a contact kept of sales without an invoice, and for which no certificate came. */
export function keptBesideInvoices(call: ReadCall, party: string): Poisha {
  const names = namesOf(call, party)
  const kept = contactSums(call, { accounts: [BY_CUSTOMERS] }).filter(row => names.includes(row.party))
  const invoices = call.records(Invoices).find({ party: { in: names } })
  const ids = { in: invoices.map(({ id }) => id) }
  const receipts = call.records(InvoiceReceipts).find({ invoice: ids })
  const certificates = call.records(VatCertificates).find({ invoice: ids })
  // What is still open on invoices: VAT kept by receipts less what certificates covered. Undone
  // ones count as 0.
  const onInvoices =
    totalOf(receipts, ({ vds, undone }) => (undone ? poisha(0) : vds)) -
    totalOf(certificates, ({ amount, undone }) => (undone ? poisha(0) : amount))
  // Certificates that wait to be posted already take their share, so the same VAT can't be claimed
  // twice meanwhile. Waiting lines that would add to the account are left out.
  const waiting = call
    .records(Journals)
    .find({ party: { in: names }, posted: 0, reversedBy: '' })
    .flatMap(journal => heldLines(call, journal))
    .filter(({ account, net }) => account === BY_CUSTOMERS && net < 0)
  // With 50,000 on the account, 5,000 waiting to come off and 27,300 open on invoices, 17,700 is
  // left.
  return poisha(Math.max(0, netOf(kept) + netOf(waiting) - onInvoices))
}

/** An entry of a certificate for VAT that was kept of a sale without an invoice. */
export const isOtherCertificate = (call: ReadCall, { id, shape, dir, ref, source }: Rec<Journal>) =>
  shape === 'invoice' &&
  dir === 'move' &&
  ref !== '' &&
  !source &&
  !ON_INVOICE.some(kind => call.records(kind).count({ journal: id }))
