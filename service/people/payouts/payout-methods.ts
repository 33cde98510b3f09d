/*
 * Exposes the steps of a payout account change as methods: asking, agreeing, checking by phone,
 * approving and stopping. Each step that changes something hands over to a function from the
 * payouts code and then returns payoutChanges, read afterwards, so the caller gets the list as it
 * stands after the step.
 */
import type { PayoutMethods } from '../../../model/people/methods'
import { as, id, text } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import { personOrMe } from '../person-or-me'
import { PAYOUT_ACCOUNT } from './payout-account'
import {
  agreeToPayoutChange,
  approvePayoutChange,
  cancelPayoutChange,
  payoutChanges,
  requestPayoutChange,
  verifyPayoutChange,
} from './payouts'

export const payoutMethods: MethodsOf<PayoutMethods> = {
  'people.payouts': read({
    title: 'See payout account changes',
    may: { area: 'people', role: 'member' },
    takes: [],
    run: payoutChanges,
  }),
  'people.payout.request': change({
    title: 'Ask to be paid into another account',
    may: { area: 'people', role: 'member' },
    takes: [personOrMe, as('account', PAYOUT_ACCOUNT)],
    // `id` is the person to be paid, whereas the later steps take the id of the request.
    // PAYOUT_ACCOUNT strips spaces and hyphens from numbers, so `01 23-45` becomes `012345`.
    run(call, id, account) {
      requestPayoutChange(call, id, account)
      return payoutChanges(call)
    },
  }),
  'people.payout.agree': change({
    title: 'Say that a new payout account is yours',
    may: { area: 'people', role: 'member' },
    takes: [id('request')],
    run(call, id) {
      agreeToPayoutChange(call, id)
      return payoutChanges(call)
    },
  }),
  'people.payout.verify': change({
    title: 'Check a payout account by phone',
    may: { area: 'people', role: 'admin' },
    takes: [id('request'), text('note', 1000)],
    // An empty note is refused before anything is verified, so a check isn't recorded without
    // saying how it was done.
    run(call, id, note) {
      if (!note) refuse('Say how you checked it.')
      verifyPayoutChange(call, id, note)
      return payoutChanges(call)
    },
  }),
  'people.payout.approve': danger({
    title: 'Approve a payout account',
    may: 'owner',
    takes: [id('request')],
    // The only step here that is declared as `danger` and kept to owners; checking by phone takes
    // a People admin.
    run(call, id) {
      approvePayoutChange(call, id)
      return payoutChanges(call)
    },
  }),
  'people.payout.cancel': change({
    title: 'Stop a payout account change',
    may: { area: 'people', role: 'member' },
    takes: [id('request'), text('reason', 1000)],
    // The reason is required before the change is stopped, and is passed on with it.
    run(call, id, reason) {
      if (!reason) refuse('Say why.')
      cancelPayoutChange(call, id, reason)
      return payoutChanges(call)
    },
  }),
}
