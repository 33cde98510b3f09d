/*
 * Books invoices and credit notes, each as a journal plus a stored record that points to it, and
 * holds the checks to pass before anything more is recorded on an invoice. A new invoice is posted
 * and stored first, then its deferred months are planned, and then money the customer already paid
 * is put against it. A credit note lowers its invoice by a share of value and VAT, and first uses
 * up what is not yet earned. Numbers are compared by their key, within one kind.
 */
import { laterOf } from '../../../model/dates'
import {
  type CreditNoteInput,
  type InvoiceInput,
  type InvoicePreview,
  SOLD_ACCOUNTS,
} from '../../../model/money/invoices'
import { OPENING_SOURCES } from '../../../model/money/setup'
import { poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { needBooks } from '../books'
import { monthWarning } from '../close/month-warning'
import { addParty } from '../contacts/change-parties'
import { needParty, partyNames, seenParties, standingFor } from '../contacts/parties'
import { Journals } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { undoingOf } from '../ledger/requests'
import { owesVat } from '../vat/usual-vat'
import { Invoices, keyOf, type StoredInvoice } from './invoice-records'
import { invoiceTerms } from './invoice-terms'
import { paidAhead, planReleases } from './release-revenue'
import { setOff } from './set-off'
import { settle } from './settle'
import { takePaidAhead } from './take-paid-ahead'
import { takeUnusedPayments } from './take-unused-payments'

/**
 * Nothing is stored here. A number already in use comes back as a flag, where recordInvoice would
 * refuse it. For an invoice from before the books began, the month warning is about the month in
 * which they began, as its journal is dated there.
 */
export function previewInvoice(call: ReadCall, invoice: InvoiceInput): InvoicePreview {
  const { vatBp, vat, total, rule, deferred, later } = invoiceTerms(call, invoice)
  return {
    duplicate: Boolean(sameNumber(call, 'invoice', invoice.mushak_no)),
    ...{ rule, vat_bp: vatBp, vat_p: vat, total_p: total, deferred_p: deferred },
    schedule: later.map(({ month }) => ({ month })),
    warnings: [
      ...monthWarning(call, laterOf(invoice.issued_on, needBooks(call).books_from)),
      ...(vatBp && !owesVat(call, invoice.issued_on)
        ? [`${rule.source}, so an invoice of this day has no VAT in it.`]
        : []),
    ],
  }
}

/** An invoice that left already, typed as it is printed: what was sold, its VAT, and who owes it. */
export function recordInvoice(call: ChangeCall, invoice: InvoiceInput) {
  const { mushak_no: number, issued_on: issuedOn, account_id: account, value_p: value } = invoice
  checkNumber(call, 'invoice', number)
  if (!(value > 0)) refuse('Type the value.')
  if (!SOLD_ACCOUNTS.includes(account)) refuse('Pick what was sold.')
  const party = customerOf(call, invoice)
  const { vatBp, vat, total, deferred, later } = invoiceTerms(call, invoice)
  const { books_from } = needBooks(call)
  const isOlder = issuedOn < books_from
  // What the caller says is owed counts only for an invoice older than the books; for a newer one
  // it is ignored and the whole total is owed. An old one of 115,000 with 40,000 still owed gets a
  // paidBefore of 75,000.
  const owed = isOlder ? (invoice.owed_p ?? total) : total
  if (!(owed > 0)) refuse('Type what was still owed.')
  if (owed > total) refuse('More can’t have been owed than the invoice comes to.')
  // The lines must add up to zero. A value of 1,000 with VAT of 150 and 400 deferred gives 1,150
  // owed against 400, 600 and 150. For an older invoice with 300 owed and 400 deferred, the
  // opening line turns positive: 300, less 400, plus 100.
  const journal = post(
    call,
    {
      ...{
        date: isOlder ? books_from : issuedOn,
        shape: 'invoice',
        dir: isOlder ? 'move' : 'in',
        ref: number,
        party,
        amount: owed,
      },
      what: `Invoice ${number} · ${partyNames(call)(party)}`,
    },
    [
      { account: '1210', party, net: owed },
      { account: '2210', party, net: poisha(-deferred) },
      // sold and declared before the books began: they know only that it is owed
      ...(isOlder
        ? [{ account: OPENING_SOURCES.earned.account, party, net: poisha(deferred - owed) }]
        : [
            { account, party, net: poisha(deferred - value) },
            { account: '2110', party, net: poisha(-vat) },
          ]),
    ],
  )
  // The month follows the day on the invoice, even where the journal is dated later, at the start
  // of the books.
  const added = call.records(Invoices).add({
    ...{
      kind: 'invoice',
      original: '',
      number,
      numberKey: keyOf(number),
      party,
      issuedOn,
      month: issuedOn.slice(0, 7),
      account,
    },
    ...{
      value,
      vatBp,
      vat,
      total,
      owed,
      isOpen: true,
      ...(owed < total && { paidBefore: poisha(total - owed) }),
    },
    ...{ status: 'recorded', reason: '', journal: journal.id, by: call.me.id },
  })
  // Planning needs the stored invoice and its journal: a month that is already over is booked
  // right away, which looks both up and does nothing while the journal isn't posted.
  planReleases(call, added.id, later)
  takePaidAhead(call, party)
  takeUnusedPayments(call, party)
  setOff(call, journal)
  return added
}

/**
 * A typed name is matched without regard to capitals, so the same customer isn't added twice for
 * that; a name nobody has yet becomes a new customer. A chosen party is swapped for the one that
 * stands for it.
 */
function customerOf(call: ChangeCall, { party_id, party_name }: InvoiceInput) {
  if (!party_id) {
    const known = seenParties(call).find(({ name }) => name.toLowerCase() === party_name.toLowerCase())
    return known?.id ?? addParty(call, { name: party_name, role: 'customer' }).id
  }
  return standingFor(call)(needParty(call, party_id).id)
}

/** Takes back a part of an invoice, with its VAT; the last one takes what rounding left. */
export function creditInvoice(call: ChangeCall, id: string, credit: CreditNoteInput) {
  const invoice = needBookedInvoice(call, id)
  const { mushak_no: number, issued_on: issuedOn, value_p: value, reason } = credit
  checkNumber(call, 'credit_note', number)
  if (issuedOn < invoice.issuedOn) refuse('A credit note comes after its invoice.')
  // Cancelled credit notes don't count, so their part of the invoice can be credited again.
  const before = creditsOf(call, id).filter(({ status }) => status === 'recorded')
  const left = invoice.value - totalOf(before, credit => credit.value)
  if (!(value > 0)) refuse('Type the value.')
  if (value > left) refuse('This is more than what is left of the invoice.')
  // VAT of 10 on a value of 300, credited in three parts of 100, gives back 3, 3 and then the
  // remaining 4. Rounding each part alone would leave 1 on the invoice for good.
  const vat = poisha(
    value === left
      ? invoice.vat - totalOf(before, credit => credit.vat)
      : Math.round((invoice.vat * value) / invoice.value),
  )
  const total = poisha(value + vat)
  const { party, account, vatBp } = invoice
  // What isn't earned yet goes first: a credit of 500 with 300 still to earn takes 300 from there
  // and 200 from the sales. It has to be read before the credit note is stored, since paidAhead
  // takes off the unearned part of recorded credit notes.
  const unearned = poisha(Math.min(value, paidAhead(call, id)))
  const journal = post(
    call,
    {
      ...{ date: issuedOn, shape: 'invoice', dir: 'out', ref: number, party, amount: total },
      what: `Credit note ${number} · ${partyNames(call)(party)}`,
      text: reason,
    },
    [
      { account, party, net: poisha(value - unearned) },
      { account: '2210', party, net: unearned },
      { account: '2110', party, net: vat },
      { account: '1210', party, net: poisha(-total) },
    ],
  )
  // A credit note is never open and owes nothing itself. Its amounts are stored as positive
  // numbers, so whoever sums invoices has to subtract them.
  call.records(Invoices).add({
    ...{
      kind: 'credit_note',
      original: id,
      number,
      numberKey: keyOf(number),
      party,
      issuedOn,
      month: issuedOn.slice(0, 7),
      account,
    },
    ...{ value, unearned, vatBp, vat, total, owed: poisha(0), isOpen: false },
    ...{ status: 'recorded', reason, journal: journal.id, by: call.me.id },
  })
  settle(call, id)
  setOff(call, journal)
}

/**
 * Cancelled credit notes are included, so a caller that adds up amounts must filter by status, as
 * creditInvoice does.
 */
export const creditsOf = (call: ReadCall, id: string) =>
  call.records(Invoices).find({ original: id }, { by: 'issuedOn' })

/**
 * An invoice whose journal still waits for approval passes here, which lets a receipt be
 * previewed; needBookedInvoice is the stricter check for recording.
 */
export function needInvoice(call: ReadCall, id: string): Rec<StoredInvoice> {
  const invoice = call.records(Invoices).need(id)
  if (invoice.kind !== 'invoice') refuse('This is a credit note. Open its invoice.')
  return invoice.status === 'recorded' ? invoice : refuse('This invoice was cancelled.', 'stale')
}

/** What is recorded on an invoice would stay in the books alone if that one never gets there, or leaves them. */
export function needBookedInvoice(call: ReadCall, id: string) {
  const invoice = needInvoice(call, id)
  if (!call.records(Journals).need(invoice.journal).posted)
    refuse('This invoice waits for approval, as its month is closed. Record this once it is approved.')
  if (undoingOf(call, invoice.journal))
    refuse(
      'The cancellation of this invoice waits for approval. Record this on the right invoice, or here once that is declined.',
    )
  return invoice
}

/** Each number stands once; that of a cancelled one is free again. */
const sameNumber = (call: ReadCall, kind: StoredInvoice['kind'], number: string) =>
  call
    .records(Invoices)
    .find({ numberKey: keyOf(number) })
    .find(known => known.kind === kind && known.status === 'recorded')

function checkNumber(call: ReadCall, kind: StoredInvoice['kind'], number: string) {
  if (!number) refuse('Type the number printed on it.')
  if (sameNumber(call, kind, number)) refuse('This number is already recorded.')
}
