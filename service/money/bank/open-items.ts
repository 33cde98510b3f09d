/*
 * Keeps the payments a company expects, from being added until they are paid or cancelled. The
 * client knows an item by a prefixed key, which needItem turns back into a record. Paying a part
 * splits the record in two, and undoing the journal joins them again where it can.
 */
import type { NewOpenItem, OpenItem } from '../../../model/money/bank-review'
import { accountOf } from '../../../model/money/chart'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { type ExpectedPayment, ExpectedPayments } from './bank-records'

const EXPECTED = 'exp:'

export const expectedPayments = (call: ReadCall) => call.records(ExpectedPayments).find({ state: 'open' })

export const seenItem = ({ id, dir, label, ref, expectedOn, amount }: Rec<ExpectedPayment>): OpenItem => ({
  ...{ key: EXPECTED + id, dir, label, ref, date: expectedOn, remaining_p: amount },
})

export function needItem(call: ReadCall, key: string) {
  const item = call.records(ExpectedPayments).need(key.replace(EXPECTED, ''))
  return item.state === 'open' ? item : refuse(`${item.label} isn’t expected any more.`, 'stale')
}

export function expectPayment(call: ChangeCall, { amount_p, account_id, expected_on, ...item }: NewOpenItem) {
  // Written as a negation so that NaN is refused along with zero and negative amounts.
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

/** What isn't paid yet stays expected: the part that is paid becomes a payment of its own. */
export function payExpected(call: ChangeCall, id: string, amount: number, journal: string) {
  const items = call.records(ExpectedPayments)
  // The copy must not carry the identity of its source, so `id`, `rev` and `seq` are left out.
  // Paying 400 of 1,000 leaves 600 open here and adds a paid 400 that points back through
  // `partOf`.
  const { id: _id, rev: _rev, seq: _seq, ...item } = items.need(id)
  if (amount === item.amount) return void items.change(id, { state: 'paid', journal })
  items.change(id, { amount: item.amount - amount })
  items.add({ ...item, amount, state: 'paid', journal, partOf: id })
}

/** A payment that was undone is expected again; a part goes back to the rest, while that is still open. */
export function expectAgain(call: ChangeCall, journal: string) {
  const items = call.records(ExpectedPayments)
  for (const { id, state, amount, partOf } of items.find({ journal })) {
    // An item opened again keeps its `journal`, so it can be found here a second time; the state
    // shows it was already handled.
    if (state !== 'paid') continue
    const rest = partOf ? items.get(partOf) : undefined
    // With 600 still open, a part of 400 brings it back to 1,000 and goes away. If the rest was
    // paid or cancelled meanwhile, the part itself opens with its 400.
    if (rest?.state === 'open') {
      items.change(rest.id, { amount: rest.amount + amount })
      items.remove(id)
    } else items.change(id, { state: 'open' })
  }
}
