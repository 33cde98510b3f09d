import type { ReadCall } from '../../kernel/call'
import { Journals } from '../ledger/ledger-records'
import { standingUntil, type Until } from '../ledger/standing-on'
import { AHEAD, InvoiceReceipts, Invoices } from './invoice-records'

/**
 * How much of what these entries charged customers was paid or credited until then: of an invoice all that is recorded on
 * it, of money that went back whatever an invoice was overpaid by.
 */
export function settledOn(call: ReadCall, entries: string[], until: Until) {
  const charged = { in: entries }
  const sent = new Map(
    call
      .records(Invoices)
      .pick({ journal: charged }, ['journal'])
      .map(([id, journal]) => [id, journal]),
  )
  const invoices = { in: [...sent.keys()] }
  const receipts = call.records(InvoiceReceipts)
  const settling = [
    ...receipts.pick({ invoice: invoices }, ['invoice', 'journal', 'gross']),
    ...call.records(Invoices).pick({ original: invoices }, ['original', 'journal', 'total']),
  ].map(([, invoice, by, amount]) => ({ entry: sent.get(invoice) ?? '', by, amount }))
  const paidBack = receipts
    .pick({ journal: charged }, ['journal', 'gross'])
    .flatMap(([, entry, gross]) => (gross < 0 ? { entry, by: entry, amount: -gross } : []))
  const stood = standingUntil(
    call,
    settling.map(({ by }) => by),
    until,
  )
  const settled = new Map<string, number>()
  for (const { entry, amount } of [...settling.filter(({ by }) => stood.has(by)), ...paidBack])
    settled.set(entry, (settled.get(entry) ?? 0) + amount)
  // what a payment brought beside all invoices, and went back
  const moved = call
    .records(Journals)
    .pick({ id: charged, source: { from: AHEAD, to: `${AHEAD}~` } }, ['amount'])
  for (const [entry, amount] of moved) settled.set(entry, amount)
  return settled
}
