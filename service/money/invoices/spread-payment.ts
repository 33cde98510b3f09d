import { poisha } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { Journal } from '../ledger/ledger-records'
import { keptTax } from '../tax/kept-tax'
import { InvoiceReceipts } from './invoice-records'
import { keptVat } from './kept-vat'
import { openInvoicesOf } from './open-invoices'
import { settle } from './settle'

interface Settled {
  party: string
  /** with what the customer kept of it */
  gross: number
  vds: number
  tds: number
}

/** What a customer's debt fell by counts on their open invoices, the oldest first; answers what is left of it. */
export function spreadPayment(
  call: ChangeCall,
  { id: journal, place, date, lateFor }: Rec<Journal>,
  { party, ...settled }: Settled,
) {
  let { gross: left, vds: vdsLeft, tds: tdsLeft } = settled
  const open = openInvoicesOf(call, party)
  const receivedOn = lateFor ?? date
  // all of it was booked as the oldest one has it
  const { section, final } = keptTax(call, open[0]?.account ?? '', receivedOn)
  for (const { id: invoice, owed, vat } of open) {
    if (!left) break
    const gross = Math.min(left, owed)
    const vds = Math.min(vdsLeft, gross, Math.max(0, vat - keptVat(call, invoice).kept))
    const tds = Math.min(gross - vds, Math.round((tdsLeft * gross) / left))
    call.records(InvoiceReceipts).add({
      ...{ invoice, place, receivedOn, journal, undone: false },
      ...{ gross: poisha(gross), vds: poisha(vds), tds: poisha(tds) },
      ...{ section: tds ? section : '', taxFinal: final },
    })
    settle(call, invoice)
    left -= gross
    vdsLeft -= vds
    tdsLeft -= tds
  }
  return left
}
