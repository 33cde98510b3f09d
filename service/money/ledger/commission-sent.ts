import { addDays } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { Places } from '../places/place-records'
import { bookAnew, draftOf, isFixed } from './book-anew'
import { type Journal, Lines } from './ledger-records'
import type { LineDraft } from './post'
import { paymentsAmong } from './salary-payments'
import { settleSalaries } from './settle-salaries'

export const COMMISSION = '6013'

/** A bank books a payment some days before or after whoever wrote it down. */
export const NEAR = 5
/** Commission is marked paid when somebody gets to it, which may be weeks after the bank sent it. */
export const MARKED_WITHIN = 45

/** What the books hold as sent before it was marked paid, as when somebody sorted its bank line first. */
export function commissionSent(call: ReadCall, amount: Poisha, markedOn: string) {
  const open = call
    .records(Places)
    .find()
    .filter(({ closedOn }) => !closedOn)
  const sides = call.records(Lines).find({
    ...{ place: { in: open.map(({ id }) => id) }, net: poisha(-amount) },
    date: { from: addDays(markedOn, -MARKED_WITHIN), to: addDays(markedOn, NEAR) },
  })
  return paymentsAmong(call, sides).find(
    payment =>
      payment.shape === 'quick' && payment.card?.account_id === COMMISSION && !isFixed(call, payment, sides),
  )
}

/** It was a cost by itself until then: beside the approved one it is none. */
export function settleWithSent(
  call: ChangeCall,
  payment: Rec<Journal>,
  { account, ...paid }: { account: string; source: string; what: string },
) {
  bookSentAnew(
    call,
    { ...payment, ...paid, shape: 'salary' },
    [{ account, net: payment.amount }],
    'It is marked paid in Incentives',
  )
}

/** The money left all the same: it is what somebody wrote down once more. */
export function countSentAsCost(call: ChangeCall, payment: Rec<Journal>, why: string) {
  const { amount: net, card, date } = payment
  const cost = settleSalaries(call, { account: COMMISSION, net, dept: card?.dept_id ?? '' }, { date })
  bookSentAnew(call, { ...payment, shape: 'quick', source: '', what: accountLabel(COMMISSION) }, cost, why)
}

function bookSentAnew(call: ChangeCall, payment: Rec<Journal>, paidFor: LineDraft[], why: string) {
  const moved = call
    .records(Lines)
    .find({ journal: payment.id })
    .filter(({ place }) => place)
  bookAnew(call, payment, [...paidFor, ...moved.map(draftOf)], why)
}
