import { groupBy } from '../../../model/group-by'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { netOf } from '../ledger/balances'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { isPaidAhead } from './free-ahead'
import { InvoiceReceipts } from './invoice-records'
import { countPaidBack, takeOffOverpaid } from './pay-customer-back'
import { setOff } from './set-off'
import { type Settled, spreadPayment } from './spread-payment'
import { payWithAhead } from './take-paid-ahead'

/**
 * A customer's payment that was recorded on no invoice counts on the oldest ones, as far as it reaches. It does while it
 * waits for approval too, as one recorded on an invoice; a correction only once what it corrects is undone. So does what a
 * journal takes off their debt, such as one that nobody will pay, or off what they are due, and what they are paid back.
 */
export function payOldest(call: ChangeCall, journal: Rec<Journal>) {
  const { id, intent, dir, shape, party, card, amount, posted, corrects } = journal
  if (call.records(InvoiceReceipts).first({ journal: id })) return
  if (shape === 'manual' && posted) return followJournal(call, journal)
  if (isPaidAhead(journal) && posted) return payWithAhead(call, journal)
  if (dir === 'out' && posted) return countPaidBack(call, journal)
  if (intent !== 'customer_paid' || !party) return
  if (corrects && !posted && !call.records(Journals).need(corrects).reversedBy) return
  const [vds, tds] = [card?.vds_p ?? 0, card?.tds_p ?? 0]
  pay(call, journal, { party, gross: amount + vds + tds, vds, tds })
}

function followJournal(call: ChangeCall, journal: Rec<Journal>) {
  const lines = call.records(Lines).find({ journal: journal.id })
  const debts = groupBy(
    lines.filter(({ account, party }) => account === '1210' && party),
    ({ party }) => party,
  )
  for (const [party, own] of debts) {
    const gross = -netOf(own)
    if (gross > 0) pay(call, journal, { party, gross, vds: 0, tds: 0 })
    else takeOffOverpaid(call, journal, { party, amount: -gross })
  }
}

function pay(call: ChangeCall, journal: Rec<Journal>, settled: Settled) {
  spreadPayment(call, journal, settled)
  if (settled.party === journal.party) setOff(call, journal)
}
