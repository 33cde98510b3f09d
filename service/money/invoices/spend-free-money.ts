import { todayBd } from '../../../model/dates'
import type { Events } from '../../../model/events'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { standingFor } from '../contacts/parties'
import { Journals, Lines } from '../ledger/ledger-records'
import { undoingOf } from '../ledger/requests'
import { CUSTOMERS, InvoiceReceipts, Invoices } from './invoice-records'
import { noteEarlierMovedDues } from './moved-dues'
import { followBounced, reopenUncovered } from './reopen-bounced'
import { setOff } from './set-off'
import { takeOffInvoice } from './settle'
import { takePaidAhead } from './take-paid-ahead'
import { takeUnusedPayments } from './take-unused-payments'
import { wasTakenOff } from './taken-off'

/** Whenever a customer has money that isn't set against anything, their oldest open invoices get it. */
export const spendFreeMoney = job<{ party: string }>('money.free-money', {
  run: (call, { party }) => spend(call, party),
})

export function spendFreeMoneyLater(call: ChangeCall, customer: string) {
  const party = standingFor(call)(customer)
  call.later(spendFreeMoney, { party }, { key: party })
}

/** Once an entry is undone, or approved, an invoice may be open, or money free; a correction is there by then. */
export function spendWhatIsFreed(call: ChangeCall, { entry }: Events['money.undone']) {
  const journal = call.records(Journals).need(entry)
  // whoever takes money off an invoice wants it for something else
  if (wasTakenOff(call, journal)) return
  // one whose undoing was declined stays, and takes money again
  const lines = call.records(Lines).find({ journal: { in: [entry, journal.reverses] } })
  const customers = lines.filter(({ account }) => CUSTOMERS.includes(account)).map(line => line.party)
  for (const customer of new Set([journal.party, ...customers]))
    if (customer) spendFreeMoneyLater(call, customer)
}

/** For companies whose customers paid more by the books than is open, or on an invoice that was cancelled. */
export function spendAllFreeMoney(call: ChangeCall) {
  noteEarlierMovedDues(call)
  const cancelled = call.records(Invoices).find({ status: 'cancelled' })
  const left = call
    .records(InvoiceReceipts)
    .find({ invoice: { in: cancelled.map(({ id }) => id) } })
    .filter(({ undone, journal }) => !undone && !undoingOf(call, journal))
  for (const receipt of left) takeOffInvoice(call, receipt, 'The invoice was cancelled')

  const standing = standingFor(call)
  const free = new Map<string, number>()
  const add = (party: string | number | null, amount: number) => {
    const customer = standing(String(party))
    free.set(customer, (free.get(customer) ?? 0) + amount)
  }
  const open = call.records(Invoices).totals(['party'], { where: { isOpen: true }, sum: 'owed' })
  for (const { party, sum } of open) add(party, sum)
  const owing = new Set(free.keys())
  const debts = call.records(Lines).totals(['party'], { where: { account: '1210' }, sum: 'net' })
  for (const { party, sum } of debts) add(party, -sum)
  // of what they have ahead, their debt tells nothing
  const ahead = call.records(Lines).totals(['party'], { where: { account: '2210' }, sum: 'net' })
  for (const { party, sum } of ahead) if (sum < 0 && owing.has(standing(String(party)))) add(party, Infinity)
  // thousands of them aren't waited for as the company opens
  for (const [party, amount] of free) if (party && amount > 0) spendFreeMoneyLater(call, party)
}

/** For companies in which one invoice was paid too much while others stayed open. */
export function spendOverpaid(call: ChangeCall) {
  for (const [, party] of call.records(Invoices).pick({ owed: { to: -1 } }, ['party']))
    spendFreeMoneyLater(call, party)
}

function spend(call: ChangeCall, party: string) {
  followBounced(call, party)
  takePaidAhead(call, party)
  takeUnusedPayments(call, party)
  setOff(call, { party, posted: 1, date: todayBd(call.now) })
  reopenUncovered(call, party)
}
