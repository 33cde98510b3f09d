/*
 * Works out what a customer keeps back from a payment, and records such a payment on one invoice.
 * The invoice and account are checked first, then one journal takes the money that arrived
 * together with the kept VAT and tax, and only then is the receipt stored and the invoice settled.
 * What comes off the debt is the gross amount, while the bank sees gross less vds and tds, and
 * both sides have to agree to the poisha for the journal to balance.
 */
import type { ReceiptInput, ReceiptPreview } from '../../../model/money/invoices'
import { formatMoney } from '../../../model/money-text'
import { type Poisha, partOf, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { partyNames } from '../contacts/parties'
import { openPlace } from '../entries/build-entry'
import { moneyLine } from '../entries/money-line'
import type { Journal } from '../ledger/ledger-records'
import { type LineDraft, post } from '../ledger/post'
import { keptTax } from '../tax/kept-tax'
import { InvoiceReceipts, type StoredInvoice } from './invoice-records'
import { keptVat } from './kept-vat'
import { needBookedInvoice, needInvoice } from './record-invoice'
import { reopenBounced } from './reopen-bounced'
import { setOff } from './set-off'
import { settle } from './settle'

interface Expected {
  gross_p: Poisha
  received_on: string
  vds_customer: boolean
}

export const previewReceipt = (call: ReadCall, id: string, expected: Expected) =>
  receiptOf(call, needInvoice(call, id), expected)

/** What the customer keeps of a payment for the government. */
export function receiptOf(
  call: ReadCall,
  invoice: StoredInvoice,
  { gross_p, received_on, vds_customer }: Expected,
): ReceiptPreview {
  // The payment holds VAT in the same proportion as the invoice. With a total of 115,000 and VAT
  // of 15,000, a payment of 57,500 has 7,500 of VAT in it, and tax is then taken on the other
  // 50,000, even when the customer doesn't keep the VAT. An invoice of zero gives zero instead of
  // a division by zero.
  const vat = poisha(invoice.total ? Math.round((gross_p * invoice.vat) / invoice.total) : 0)
  const { section, final, rate, verified } = keptTax(call, invoice.account, received_on)
  return {
    vds_p: vds_customer ? vat : poisha(0),
    tds_p: partOf(poisha(gross_p - vat), rate),
    ...{ section, tax_final: final, verified },
  }
}

/** Each of several payments keeps its part of the VAT, rounded. */
const ROUNDED = 100

interface Receipt {
  day: string
  gross: Poisha
  vds: Poisha
  tds: Poisha
}

/** What a payment settles is more than what arrived, where the customer kept VAT or tax for the government. */
export function receivePayment(call: ChangeCall, id: string, payment: ReceiptInput) {
  const invoice = needBookedInvoice(call, id)
  // Without an owed_p from the caller, seen is the present debt itself, so the check below passes.
  const { received_on: day, gross_p: gross, vds_p: vds, tds_p: tds, owed_p: seen = invoice.owed } = payment
  if (seen !== invoice.owed)
    refuse(
      `What is owed changed since you opened this: it is ${formatMoney(invoice.owed)} now. Close this, and look at its payments before you record another.`,
      'stale',
    )
  const place = openPlace(call, payment.place_id)
  const arrived = poisha(gross - vds - tds)
  if (place.kind === 'personal' || place.currency !== 'BDT') refuse(`Pick a company account in taka.`)
  const receipt = { day, gross, vds, tds }
  // This comes before the posting because it also refuses impossible amounts: arrived may still be
  // negative until then.
  const lines = receiptLines(call, invoice, receipt)
  const { party, number } = invoice
  const journal = post(
    call,
    {
      ...{ date: day, shape: 'invoice', dir: 'in', place: place.id, party, amount: arrived },
      what: `Paid: invoice ${number} · ${partyNames(call)(party)}`,
    },
    [moneyLine(place, { taka: arrived, fc: 0, rate: '' }), ...lines],
  )
  noteReceipt(call, invoice, receipt, journal)
}

/** What a payment does to the books beside the money that arrived. */
export function receiptLines(
  call: ReadCall,
  invoice: Rec<StoredInvoice>,
  { day, gross, vds, tds }: Receipt,
): LineDraft[] {
  if (!(gross > 0)) refuse('Type the amount.')
  if (gross < vds + tds) refuse('What they kept is more than the payment.')
  // The limit is on all VAT kept of this invoice so far, not on this payment alone. With VAT of
  // 15,000 and 10,000 kept before, up to 5,100 still passes.
  if (vds && keptVat(call, invoice.id).kept + vds > invoice.vat + ROUNDED)
    refuse('This is more VAT than there is on the invoice. Record what was paid of others on those.')
  const { party } = invoice
  return [
    { account: '1320', party, net: vds, unmoved: vds },
    { account: keptTax(call, invoice.account, day).account, party, net: tds, unmoved: tds },
    { account: '1210', party, net: poisha(-gross), unmoved: poisha(-vds - tds) },
  ]
}

/**
 * The receipt is stored before settle runs, so that the invoice is settled with it counted.
 */
export function noteReceipt(
  call: ChangeCall,
  invoice: Rec<StoredInvoice>,
  { day, gross, vds, tds }: Receipt,
  entry: Rec<Journal>,
) {
  const { id: journal, place } = entry
  const { section, final: taxFinal } = keptTax(call, invoice.account, day)
  call.records(InvoiceReceipts).add({
    ...{ invoice: invoice.id, place, receivedOn: day, gross, vds, tds },
    ...{ section: tds ? section : '', taxFinal, journal, undone: false },
  })
  settle(call, invoice.id)
  // receivePayment can't get here with zero or less, as receiptLines refuses that; for another
  // caller the work ends with the settling.
  if (gross <= 0) return
  setOff(call, entry)
  if (entry.posted) reopenBounced(call, entry)
}
