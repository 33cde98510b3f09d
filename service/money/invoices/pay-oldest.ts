import { groupBy } from '../../../model/group-by'
import { poisha } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { netOf } from '../ledger/balances'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { keptTax } from '../tax/kept-tax'
import { InvoiceReceipts } from './invoice-records'
import { openInvoicesOf } from './open-invoices'
import { countPaidBack, takeOffOverpaid } from './pay-customer-back'
import { keptVat } from './receive-payment'
import { setOff } from './set-off'
import { settle } from './settle'
import { payAgain } from './take-paid-ahead'

/**
 * A customer's payment that was recorded on no invoice counts on the oldest ones, as far as it reaches. It does while it
 * waits for approval too, as one recorded on an invoice; a correction only once what it corrects is undone. So does what a
 * journal takes off their debt, such as one that nobody will pay, or off what they are due, and what they are paid back.
 */
export function payOldest(call: ChangeCall, journal: Rec<Journal>) {
  const { id, intent, dir, shape, party, card, amount, posted, corrects } = journal
  if (call.records(InvoiceReceipts).first({ journal: id })) return
  if (shape === 'manual' && posted) return followJournal(call, journal)
  if (intent === 'paid_ahead' && corrects && posted) return payAgain(call, journal)
  if (dir === 'out' && posted) return countPaidBack(call, journal)
  if (intent !== 'customer_paid' || !party) return
  if (corrects && !posted && !call.records(Journals).need(corrects).reversedBy) return
  const [vds, tds] = [card?.vds_p ?? 0, card?.tds_p ?? 0]
  spread(call, journal, { party, gross: amount + vds + tds, vds, tds })
}

function followJournal(call: ChangeCall, journal: Rec<Journal>) {
  const lines = call.records(Lines).find({ journal: journal.id })
  const debts = groupBy(
    lines.filter(({ account, party }) => account === '1210' && party),
    ({ party }) => party,
  )
  for (const [party, own] of debts) {
    const gross = -netOf(own)
    if (gross > 0) spread(call, journal, { party, gross, vds: 0, tds: 0 })
    else takeOffOverpaid(call, journal, { party, amount: -gross })
  }
}

interface Settled {
  party: string
  /** with what the customer kept of it */
  gross: number
  vds: number
  tds: number
}

function spread(call: ChangeCall, journal: Rec<Journal>, { party, ...settled }: Settled) {
  const { id, place, date, lateFor } = journal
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
      ...{ invoice, place, receivedOn, journal: id, undone: false },
      ...{ gross: poisha(gross), vds: poisha(vds), tds: poisha(tds) },
      ...{ section: tds ? section : '', taxFinal: final },
    })
    settle(call, invoice)
    left -= gross
    vdsLeft -= vds
    tdsLeft -= tds
  }
  if (party === journal.party) setOff(call, journal)
}
