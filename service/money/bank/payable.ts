/*
 * Lists what a bank line may pay, under keys that are resolved again when the payment is booked.
 * Money in can meet expected income and open invoices; money out can meet expected costs, debts to
 * contacts and what customers paid too much. Debts are sums of ledger accounts by contact, worked
 * out at each call, while invoices carry their own owed amount.
 */
import { groupBy } from '../../../model/group-by'
import type { PayableItem } from '../../../model/money/open-items'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { partyNames, standingFor } from '../contacts/parties'
import { keepsVat } from '../entries/suggest-kept'
import { Invoices, type StoredInvoice } from '../invoices/invoice-records'
import { latestOpenInvoices } from '../invoices/open-invoices'
import { receiptOf } from '../invoices/receive-payment'
import { contactSums, netOf } from '../ledger/balances'
import type { BankLine } from './bank-records'
import { expectedPayments, seenItem } from './open-items'

export const INVOICE = 'inv:'
export const DEBT = 'owe:'
export const invoiceKey = (id: string) => INVOICE + id

/** As many as somebody looks through; a customer's older ones are paid on the invoice. */
const MOST_INVOICES = 1000

/** What a line can pay: what was expected, and what customers owe or the company owes suppliers. */
export function payableItems(call: ReadCall, { amount, date }: BankLine): PayableItem[] {
  const dir = amount > 0 ? 'in' : 'out'
  const expected = expectedPayments(call).filter(item => item.dir === dir)
  return [
    ...expected.map(item => ({
      ...{ key: seenItem(item).key, label: item.label, remaining_p: poisha(item.amount), party_id: '' },
    })),
    ...(dir === 'in' ? openInvoices(call, date) : owedToOthers(call)),
  ]
}

const openInvoices = (call: ReadCall, day: string): PayableItem[] =>
  latestOpenInvoices(call)
    .slice(-MOST_INVOICES)
    .map(invoice => {
      // Reckoned as if all that is owed came on this day, to propose how much of it the customer
      // keeps as vds and tds.
      const all = { gross_p: invoice.owed, received_on: day, vds_customer: keepsVat(invoice.account) }
      const { vds_p, tds_p } = receiptOf(call, invoice, all)
      return { ...invoiceItem(call, invoice), kept: { vds_p, tds_p } }
    })

export const invoiceItem = (
  call: ReadCall,
  { id, number, party, owed }: Rec<StoredInvoice>,
): PayableItem => ({
  ...{ key: invoiceKey(id), remaining_p: owed, party_id: standingFor(call)(party) },
  label: `invoice ${number} · ${partyNames(call)(party)}`,
})

export const owedToOthers = (call: ReadCall) => [...openDebts(call), ...paidTooMuch(call)]

/** What a customer paid beyond an invoice, or for what came back later, is theirs. */
const paidTooMuch = (call: ReadCall): PayableItem[] =>
  call
    .records(Invoices)
    .find({ owed: { to: -1 } }, { by: 'owed', limit: MOST_INVOICES })
    .map(invoice => {
      // The key is that of an ordinary invoice; the sign of owed tells the two apart, and here
      // -250 becomes 250 to give back.
      const { label, party_id } = invoiceItem(call, invoice)
      return {
        key: invoiceKey(invoice.id),
        label: `back: ${label}`,
        remaining_p: poisha(-invoice.owed),
        party_id,
      }
    })

const [SUPPLIERS, FOR_SHARES, AS_SHARES] = ['2010', '2036', '3020']

/** What people and banks are owed is kept by contact, not by bill: payments settle the oldest first. */
const OWED: Record<string, (name: string) => string> = {
  [SUPPLIERS]: name => `what we owe ${name || 'suppliers, nobody named'}`,
  2015: name => `what ${name || 'somebody on the staff'} paid for us`,
  2030: name => `the loan from ${name || 'a director, nobody named'}`,
  2035: name => `the revenue share of ${name || 'somebody, nobody named'}`,
  2036: name => `back: the money for shares from ${name || 'somebody, nobody named'}`,
  2040: name => `the loan from ${name || 'a lender, nobody named'}`,
}

interface Debt extends PayableItem {
  account: string
}

export function openDebts(call: ReadCall): Debt[] {
  const standing = standingFor(call)
  const nameOf = partyNames(call)
  const rows = contactSums(call, { accounts: Object.keys(OWED) })
  const issued = contactSums(call, { accounts: [AS_SHARES] })
  /** Shares that were issued for money whose terms are open took it from there. */
  const takenFor = (of: string) =>
    Math.max(0, netOf(issued.filter(({ party }) => Boolean(party) && standing(party) === of)))
  // Suppliers get no account in the key: 'owe:abc' is a supplier and 'owe:2030:abc' a loan. Going
  // through standing puts the sums of contacts that resolve to the same one together, and rows of
  // an account without a party share one group.
  const byContact = groupBy(rows, ({ account, party }) =>
    [account === SUPPLIERS ? '' : `${account}:`, party && standing(party)].join(''),
  )
  return [...byContact]
    .map(([key, own]) => {
      // A group holds at least one row, and its rows share an account and a standing contact, so
      // the first speaks for them.
      const { account, party } = own[0] as (typeof own)[number]
      const party_id = party && standing(party)
      // What is owed has a negative net, so it is turned round. A contact with -500 on 2036 and
      // 300 on 3020 has 200 left. The last || 0 turns -0 into 0, and what is 0 or less is filtered
      // out below.
      return {
        ...{ key: DEBT + key, account, party_id },
        remaining_p: poisha(-netOf(own) - (account === FOR_SHARES ? takenFor(party_id) : 0) || 0),
        label: OWED[account]?.(nameOf(party_id)) ?? '',
        ...(account === SUPPLIERS && { kept: { vds_p: poisha(0), tds_p: poisha(0) } }),
      }
    })
    .filter(({ remaining_p }) => remaining_p > 0)
    .sort((one, other) => one.label.localeCompare(other.label))
}
