import type { NewOpenItem, OpenItem } from '../../../model/money/bank-review'
import { accountOf } from '../../../model/money/chart'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { type ExpectedPayment, ExpectedPayments } from './bank-records'

const KEY = 'exp:'

export const expectedPayments = (call: ReadCall) => call.records(ExpectedPayments).find({ state: 'open' })

export const seenItem = ({ id, dir, label, ref, expectedOn, amount }: Rec<ExpectedPayment>): OpenItem => ({
  ...{ key: KEY + id, dir, label, ref, date: expectedOn, remaining_p: amount },
})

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
