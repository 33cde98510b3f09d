/*
 * Reads stored invoices and shapes them for the screens: a page of rows, the totals of the whole
 * business, and one invoice in full. Nothing is changed here. Rows and details share seenRow, so
 * they agree on name, amounts and lateness, and a single day, counted back from today, decides
 * what is late. Customers are shown under the party that stands for them, even where the invoice
 * was stored under another.
 */
import { addDays, monthLater, todayBd } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import {
  DUE_DAYS,
  type Invoice,
  type InvoiceFilter,
  type InvoiceRow,
  type InvoiceStanding,
} from '../../../model/money/invoices'
import { RECORDS_MONEY } from '../../../model/money/rights'
import type { Page, PageAsked } from '../../../model/page'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { partyNames, standingFor } from '../contacts/parties'
import { Journals } from '../ledger/ledger-records'
import { undoingOf } from '../ledger/requests'
import { Places } from '../places/place-records'
import { Invoices, type StoredInvoice } from './invoice-records'
import { keptVat } from './kept-vat'
import { creditsOf } from './record-invoice'
import { scheduleOf } from './release-revenue'

const MOST_CUSTOMERS = 5

/**
 * An invoice issued on this very day is still on time; one issued the day before is late. If
 * DUE_DAYS were 30, on 31 January this would be 1 January.
 */
const lastDayOnTime = (call: ReadCall) => addDays(todayBd(call.now), -DUE_DAYS)

export function invoicePage(
  call: ReadCall,
  { filter, ...asked }: PageAsked & { filter: InvoiceFilter },
): Page<InvoiceRow> {
  // Filtering by isOpen leaves credit notes out, as they are stored closed. Cancelled invoices are
  // still part of the full list.
  const where = { all: {}, owed: { isOpen: true }, cn: { kind: 'credit_note' as const } }[filter]
  const { items, next } = call.records(Invoices).page({ where, by: 'issuedOn', down: true, ...asked })
  return { items: items.map(invoice => seenRow(call, invoice)), next }
}

function seenRow(call: ReadCall, invoice: Rec<StoredInvoice>): InvoiceRow {
  const { id, kind, original, number, party, issuedOn, account, status, value, total, owed, isOpen } = invoice
  return {
    ...{ id, kind, status, original_id: original, mushak_no: number, issued_on: issuedOn },
    ...{ value_p: value, total_p: total, owed_p: owed },
    party_name: partyNames(call)(standingFor(call)(party)),
    account_label: accountLabel(account),
    overdue: isOpen && issuedOn < lastDayOnTime(call),
  }
}

export function invoiceStanding(call: ReadCall): InvoiceStanding {
  const invoices = call.records(Invoices)
  const status = 'recorded' as const
  const today = todayBd(call.now)
  // Without a month, the condition is left out altogether and the sum runs over all months.
  const sumOf = (kind: StoredInvoice['kind'], field: 'total' | 'value', month?: string) =>
    invoices.sum(field, { status, kind, ...(month && { month }) })
  const invoiced = sumOf('invoice', 'total') - sumOf('credit_note', 'total')
  const owed = invoices.sum('owed', { isOpen: true })
  // Twelve months, the oldest first: place 0 is eleven months back and place 11 is the present
  // one.
  const months = Array.from({ length: 12 }, (_, place) => monthLater(today, place - 11))
  // What was collected isn't summed from receipts but is what was invoiced less what is owed. An
  // invoice of 115,000 that entered the books with 40,000 owed therefore counts 75,000 as
  // collected, though no receipt shows it. It is kept from going below zero.
  return {
    any: Boolean(invoices.first({}, { by: 'issuedOn' })),
    can: { record: hasRight(call, RECORDS_MONEY) },
    invoiced_p: poisha(invoiced),
    collected_p: poisha(Math.max(0, invoiced - owed)),
    owed_p: poisha(owed),
    overdue_p: lateInvoices(call).owed,
    months: months.map(month => ({
      month,
      value_p: poisha(sumOf('invoice', 'value', month) - sumOf('credit_note', 'value', month)),
    })),
    customers: customersByValue(call),
  }
}

export function lateInvoices(call: ReadCall) {
  const invoices = call.records(Invoices)
  // The range ends one day before lastDayOnTime to match the strict comparison in seenRow; change
  // one and the total no longer fits the rows marked overdue.
  const late = { isOpen: true, issuedOn: { to: addDays(lastDayOnTime(call), -1) } }
  return { count: invoices.count(late), owed: poisha(invoices.sum('owed', late)) }
}

/**
 * Ranks by the value of recorded invoices, without VAT; credit notes are not taken off.
 */
function customersByValue(call: ReadCall) {
  const standing = standingFor(call)
  const values = new Map<string, number>()
  const found = call
    .records(Invoices)
    .totals(['party'], { where: { status: 'recorded', kind: 'invoice' }, sum: 'value' })
  // Totals come per stored party, and several of these can stand for one customer: 300 and 200
  // become 500. They have to be merged before sorting, or a customer could be listed twice or miss
  // the top five.
  for (const { party, sum } of found) {
    const id = standing(String(party))
    values.set(id, (values.get(id) ?? 0) + sum)
  }
  return [...values]
    .sort(([, one], [, other]) => other - one)
    .slice(0, MOST_CUSTOMERS)
    .map(([party, value]) => ({ name: partyNames(call)(party), value_p: poisha(value) }))
}

/**
 * Credit notes and cancelled invoices can be opened here too, as the record is fetched without the
 * checks of needInvoice. For a cancelled one the schedule stays empty and the reason is shown.
 */
export function invoiceDetail(call: ReadCall, id: string): Invoice {
  const invoice = call.records(Invoices).need(id)
  const { receipts, certificates, kept, certified } = keptVat(call, id)
  const credits = creditsOf(call, id)
  const mayRecord = hasRight(call, RECORDS_MONEY) && invoice.status === 'recorded'
  const journal = call.records(Journals).need(invoice.journal)
  // A cancellation that was asked for but not yet approved. While it waits, cancelling isn't
  // offered again; neither is it with a receipt or a recorded credit note on the invoice, though a
  // cancelled credit note doesn't stand in the way.
  const cancelling = Boolean(undoingOf(call, journal.id))
  return {
    ...seenRow(call, invoice),
    ...{ party_id: invoice.party, vat_bp: invoice.vatBp, vat_p: invoice.vat },
    paid_before_p: invoice.paidBefore ?? poisha(0),
    ...{ vds_kept_p: kept, vds_certified_p: certified },
    schedule:
      invoice.status === 'recorded'
        ? scheduleOf(call, id).map(({ month, value_p, released }) => ({ month, value_p, released }))
        : [],
    cancel_reason: invoice.status === 'cancelled' ? invoice.reason : '',
    receipts: receipts.map(receipt => ({
      ...{ id: receipt.id, received_on: receipt.receivedOn, journal_id: receipt.journal },
      ...{ place: whereFrom(call, receipt), gross_p: receipt.gross, vds_p: receipt.vds, tds_p: receipt.tds },
      ...{ section: receipt.section, tax_final: receipt.taxFinal },
    })),
    credits: credits.map(({ id, status, number, issuedOn, total, reason }) => ({
      ...{ id, status, mushak_no: number, issued_on: issuedOn, total_p: total, reason },
    })),
    certificates: certificates.map(({ id, number, receivedOn, amount, journal }) => ({
      ...{ id, cert_no: number, received_on: receivedOn, amount_p: amount, journal_id: journal },
    })),
    journal: { id: journal.id, no: journal.no },
    waits: !journal.posted && invoice.status === 'recorded',
    cancelling,
    can: {
      record: mayRecord && invoice.kind === 'invoice',
      cancel:
        mayRecord && !cancelling && !receipts.length && !credits.some(({ status }) => status === 'recorded'),
    },
  }
}

/** Money that went back to the customer left from there. */
function whereFrom(
  call: ReadCall,
  {
    place,
    setOffWith,
    gross,
    journal,
  }: { place: string; setOffWith?: string; gross: Poisha; journal: string },
) {
  // A set-off is named by the other invoice, whatever place it has. Where no place is found, the
  // number of the journal entry is shown instead.
  if (setOffWith) return `Set off with invoice ${call.records(Invoices).need(setOffWith).number}`
  const name = call.records(Places).get(place)?.name
  if (!name) return `Entry ${call.records(Journals).need(journal).no}`
  return gross < 0 ? `Paid back from ${name}` : name
}
