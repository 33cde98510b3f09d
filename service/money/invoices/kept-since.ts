/*
 * Finds the payment whose kept VAT a certificate stands for, by setting older certificates off
 * against payments in date order. A certificate recorded on an invoice is weighed against that
 * invoice's receipts alone, and any other against the party's ledger lines that belong to no
 * invoice. Both routes hand back the same two lists of parts, so the matching is the same for
 * either.
 */
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { namesOf, standingFor } from '../contacts/parties'
import { Journals, Lines } from '../ledger/ledger-records'
import { InvoiceReceipts, VatCertificates } from './invoice-records'
import { keptVat } from './kept-vat'

const BY_CUSTOMERS = '1320'

interface Part {
  journal: string
  day: string
  amount: number
}

/** The day on which a customer kept the VAT that a certificate is for: each covers the oldest that is still open. */
export function keptSince(
  call: ReadCall,
  { journal, day, party }: Pick<Part, 'journal' | 'day'> & { party: string },
) {
  const invoice = call.records(VatCertificates).first({ journal })?.invoice
  const { kept, certificates } = invoice ? onInvoice(call, invoice) : besideInvoices(call, party)
  // Certificates of the same day are ranked by journal, so two of them don't both leave each other
  // out and claim the same payment.
  const earlier = certificates.filter(
    other => other.day < day || (other.day === day && other.journal < journal),
  )
  let covered = sumOf(earlier, ({ amount }) => amount)
  const payments = kept.sort((one, other) => one.day.localeCompare(other.day))
  // Earlier certificates use up payments from the oldest on, and the first one they can't fill is
  // the answer. With payments of 100 and 50 and earlier certificates of 100, covered goes to 0,
  // then to -50, so the second payment is found.
  const payment = payments.find(({ amount }) => {
    covered -= amount
    return covered < 0
  })
  // Where earlier certificates already cover everything, the latest payment stands in; without
  // payments the result is undefined.
  return (payment ?? payments.at(-1))?.day
}

function onInvoice(call: ReadCall, invoice: string): Record<'kept' | 'certificates', Part[]> {
  const { receipts, certificates } = keptVat(call, invoice)
  return {
    kept: receipts.flatMap(({ journal, receivedOn: day, vds }) => (vds ? { journal, day, amount: vds } : [])),
    certificates: certificates.map(({ journal, receivedOn: day, amount }) => ({ journal, day, amount })),
  }
}

function besideInvoices(call: ReadCall, party: string): Record<'kept' | 'certificates', Part[]> {
  if (!party) return { kept: [], certificates: [] }
  const names = namesOf(call, standingFor(call)(party))
  const lines = groupBy(
    call.records(Lines).find({ party: { in: names }, account: BY_CUSTOMERS }),
    ({ journal }) => journal,
  )
  const ids = { in: [...lines.keys()] }
  // Journals with a receipt or certificate on an invoice are left out here, as they count with
  // that invoice.
  const onInvoices = new Set(
    [
      call.records(InvoiceReceipts).find({ journal: ids }),
      call.records(VatCertificates).find({ journal: ids }),
    ]
      .flat()
      .map(({ journal }) => journal),
  )
  const standing = call
    .records(Journals)
    .find({ id: ids })
    .filter(({ id, reverses, reversedBy }) => !reverses && !reversedBy && !onInvoices.has(id))
  // Incoming journals hold VAT kept, the others certificates; a certificate's net of -500 becomes
  // an amount of 500, so both lists can be compared.
  const partsOf = (isKept: boolean) =>
    standing
      .filter(({ dir }) => (dir === 'in') === isKept)
      .map(({ id, date }) => ({
        ...{ journal: id, day: date },
        amount: sumOf(lines.get(id) ?? [], ({ net }) => (isKept ? net : -net)),
      }))
  return { kept: partsOf(true), certificates: partsOf(false) }
}
