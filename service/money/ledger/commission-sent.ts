import { addDays } from '../../../model/dates'
import { accountLabel, COMMISSION } from '../../../model/money/chart'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { Places } from '../places/place-records'
import { bookAnew, draftOf, isFixed } from './book-anew'
import { type Journal, Lines } from './ledger-records'
import { paymentsAmong } from './salary-payments'
import { settleSalaries } from './settle-salaries'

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
    date: { from: addDays(markedOn, -MARKED_WITHIN) },
  })
  return paymentsAmong(call, sides).find(
    payment =>
      payment.shape === 'quick' &&
      payment.card?.account_id === COMMISSION &&
      // approved for a month that was closed, it is in the books later than it was sent
      (payment.lateFor ?? payment.date) <= addDays(markedOn, NEAR) &&
      !isFixed(call, payment, sides),
  )
}

/** What is marked paid of it in Incentives is a cost there. The money left all the same: the rest is a cost by itself. */
export function bookSentAnew(
  call: ChangeCall,
  payment: Rec<Journal>,
  { paid, account, ...marked }: { paid: Poisha; account: string; source: string; what: string },
  why: string,
) {
  const { amount, card, date } = payment
  const rest = { account: COMMISSION, net: poisha(amount - paid), dept: card?.dept_id ?? '' }
  const moved = call
    .records(Lines)
    .find({ journal: payment.id })
    .filter(({ place }) => place)
  bookAnew(
    call,
    {
      ...payment,
      ...(paid
        ? { ...marked, shape: 'salary' }
        : { shape: 'quick', source: '', what: accountLabel(COMMISSION) }),
    },
    [{ account, net: paid }, ...settleSalaries(call, rest, { date }), ...moved.map(draftOf)],
    why,
  )
}
