import { sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { namesOf, standingFor } from '../contacts/parties'
import { netOf } from '../ledger/balances'
import { type Journal, type Line, Lines } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { freeAhead } from './free-ahead'
import { InvoiceReceipts, Invoices } from './invoice-records'
import { settle } from './settle'
import { unusedOf } from './take-unused-payments'

/** Money that goes back to a customer is what they paid ahead, and then what they are due on invoices, as for goods that came back. */
export function settlePaidToCustomer(call: ReadCall, party: string, side: LineDraft, replaced: Line[]) {
  if (side.account !== '2210' || side.net <= 0 || !party) return [side]
  const names = namesOf(call, standingFor(call)(party))
  const gone = netOf(replaced.filter(({ account, party }) => account === '1210' && names.includes(party)))
  const ahead = sumOf(freeAhead(call, party, replaced), ({ left }) => left)
  const due = Math.max(0, unusedOf(call, party)) - overpaidBy(call, names) + gone
  const onInvoices = Math.min(Math.max(0, side.net - ahead), Math.max(0, due))
  return [
    { ...side, net: poisha(side.net - onInvoices) },
    { ...side, account: '1210', net: poisha(onInvoices) },
  ]
}

/** Nothing is due on an invoice any more once it was paid back. */
export function countPaidBack(call: ChangeCall, journal: Rec<Journal>) {
  const lines = call.records(Lines).find({ journal: journal.id })
  for (const { party, net } of lines.filter(line => line.account === '1210' && line.party && line.net > 0))
    takeOffOverpaid(call, journal, { party, amount: net })
}

/** What a customer was due for paying too much, and isn't any more, the oldest first. */
export function takeOffOverpaid(
  call: ChangeCall,
  { id: journal, place, date, lateFor }: Rec<Journal>,
  { party, amount: left }: { party: string; amount: number },
) {
  const names = { in: namesOf(call, standingFor(call)(party)) }
  const overpaid = call.records(Invoices).find({ party: names, owed: { to: -1 } }, { by: 'issuedOn' })
  for (const { id: invoice, owed } of overpaid) {
    const amount = Math.min(left, -owed)
    if (!amount) break
    call.records(InvoiceReceipts).add({
      ...{ invoice, journal, place, receivedOn: lateFor ?? date, gross: poisha(-amount), undone: false },
      ...{ vds: poisha(0), tds: poisha(0), section: '', taxFinal: false },
    })
    settle(call, invoice)
    left -= amount
  }
}

const overpaidBy = (call: ReadCall, names: string[]) =>
  call.records(Invoices).sum('owed', { party: { in: names }, owed: { to: -1 } })
