import type { NewOpenItem, OpenItem } from '../../../model/money/bank-review'
import { accountOf } from '../../../model/money/chart'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { partyNames } from '../contacts/parties'
import { Invoices } from '../invoices/invoice-records'
import { type ExpectedPayment, ExpectedPayments } from './bank-records'

const KEY = 'exp:'
const INVOICE = 'inv:'

/** Everything that a line can pay: what somebody expects, and invoices that are still owed. */
export const openItems = (call: ReadCall) => [...expectedPayments(call).map(seenItem), ...owedInvoices(call)]

export const expectedPayments = (call: ReadCall) => call.records(ExpectedPayments).find({ state: 'open' })

export const seenItem = ({ id, dir, label, ref, expectedOn, amount }: Rec<ExpectedPayment>): OpenItem => ({
  ...{ key: KEY + id, dir, label, ref, date: expectedOn, remaining_p: amount },
})

function owedInvoices(call: ReadCall): OpenItem[] {
  const nameOf = partyNames(call)
  return call
    .records(Invoices)
    .find({ isOpen: true })
    .map(({ id, number, party, issuedOn, owed }) => ({
      ...{ key: INVOICE + id, dir: 'in', ref: number, date: issuedOn, remaining_p: owed },
      label: `Invoice ${number} · ${nameOf(party)}`,
    }))
}

/** The invoice that a key stands for, if it is one. */
export const invoiceIn = (key: string) => (key.startsWith(INVOICE) ? key.slice(INVOICE.length) : undefined)

export function needItem(call: ReadCall, key: string) {
  const item = call.records(ExpectedPayments).need(key.replace(KEY, ''))
  return item.state === 'open' ? item : refuse(`${item.label} isn’t expected any more.`, 'stale')
}

export function expectPayment(call: ChangeCall, { amount_p, account_id, expected_on, ...item }: NewOpenItem) {
  if (!(amount_p > 0)) refuse('Type the amount.')
  if (item.label.length < 2) refuse('Say what it is.')
  const account = accountOf(account_id)
  if (!account || account.control) refuse('Pick the account it posts to.')
  call.records(ExpectedPayments).add({
    ...item,
    ...{ amount: amount_p, account: account_id, expectedOn: expected_on },
    ...{ state: 'open', journal: '', by: call.me.id },
  })
}

export function stopExpecting(call: ChangeCall, key: string) {
  call.records(ExpectedPayments).change(needItem(call, key).id, { state: 'cancelled' })
}
