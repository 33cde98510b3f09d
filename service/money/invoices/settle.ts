import { poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { openDayFor } from '../close/month-records'
import { type Journal, Journals } from '../ledger/ledger-records'
import { reverse } from '../ledger/post'
import {
  AHEAD,
  type InvoiceReceipt,
  InvoiceReceipts,
  Invoices,
  ON_INVOICE,
  paymentOf,
  Releases,
} from './invoice-records'
import { bookMissed } from './release-revenue'

/** Works out anew what is still owed; less than nothing where a customer paid too much. */
export function settle(call: ChangeCall, id: string) {
  const invoices = call.records(Invoices)
  const { total, status, paidBefore = 0 } = invoices.need(id)
  const credited = invoices.find({ original: id }).filter(credit => credit.status === 'recorded')
  const received = call
    .records(InvoiceReceipts)
    .find({ invoice: id })
    .filter(({ undone }) => !undone)
  const owed = poisha(
    status === 'recorded'
      ? total -
          paidBefore -
          totalOf(credited, credit => credit.total) -
          totalOf(received, ({ gross }) => gross)
      : 0,
  )
  invoices.change(id, { owed, isOpen: owed > 0 })
}

/** Whatever undid an entry: what it was booked for counts no more. */
export function forgetUndone(call: ChangeCall, journal: string) {
  for (const kind of ON_INVOICE)
    for (const { id, invoice } of call.records(kind).find({ journal })) {
      call.records(kind).change(id, { undone: true })
      settle(call, invoice)
      closeBounced(call, invoice, call.records(Journals).need(journal))
      takeBackGiven(call, invoice, journal)
    }
  for (const { id, original } of call.records(Invoices).find({ journal })) {
    const { why } = call.records(Journals).need(journal)
    call.records(Invoices).change(id, { status: 'cancelled', reason: why })
    settle(call, original || id)
    takeBackGiven(call, original, journal)
    if (original) bookMissed(call, original)
    else takeBackReleases(call, id, why)
  }
  for (const used of call.records(Journals).find({ source: AHEAD + journal }))
    if (!used.reversedBy) undoAlong(call, used, call.records(Journals).need(journal).why)
}

/** A payment that doesn't count on an invoice can't have opened it again by leaving. */
function closeBounced(call: ChangeCall, invoice: string, entry: Rec<Journal>) {
  const payment = paymentOf(entry)
  const opened = call
    .records(InvoiceReceipts)
    .find({ invoice })
    .filter(({ bounced, undone }) => bounced === payment && !undone)
  for (const receipt of opened) undoAlong(call, call.records(Journals).need(receipt.journal), entry.why)
}

/** What was beyond an invoice paid others, and isn't there any more. */
function takeBackGiven(call: ChangeCall, invoice: string, undone: string) {
  const receipts = call.records(InvoiceReceipts)
  const given = receipts.find({ invoice }).filter(({ setOffWith, gross }) => setOffWith && gross < 0)
  for (const { journal } of given.reverse()) {
    if (call.records(Invoices).need(invoice).owed <= 0) return
    takeBackSetOff(call, journal, call.records(Journals).need(undone).why)
  }
}

/** Off both of its invoices. */
export function takeBackSetOff(call: ChangeCall, journal: string, why: string) {
  const sides = call.records(InvoiceReceipts).find({ journal })
  for (const side of sides) if (!side.undone) takeOffInvoice(call, side, why)
}

/** Money that counts on an invoice no more is the customer's again; an entry that only brought it there goes. */
export function takeOffInvoice(
  call: ChangeCall,
  { id, invoice, journal, setOffWith }: Rec<InvoiceReceipt>,
  why: string,
) {
  const entry = call.records(Journals).need(journal)
  const broughtIt = setOffWith || entry.source.startsWith(AHEAD)
  if (broughtIt && !entry.reversedBy) undoAlong(call, entry, why)
  call.records(InvoiceReceipts).remove(id, why)
  settle(call, invoice)
  closeBounced(call, invoice, { ...entry, why })
}

/** Nobody has to approve what follows from what was undone: of a closed month, it happens in the next open one. */
export const undoAlong = (call: ChangeCall, journal: Rec<Journal>, why: string) =>
  reverse(call, journal, why, openDayFor(call, journal.date))

/** Only now: months can end while the end of an invoice waits for approval. */
function takeBackReleases(call: ChangeCall, invoice: string, why: string) {
  for (const { journal, undone } of call.records(Releases).find({ invoice }))
    if (journal && !undone) undoAlong(call, call.records(Journals).need(journal), why)
}
