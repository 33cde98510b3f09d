/*
 * Shows the last deliveries to a target and puts one that failed back in line. No status is
 * stored: it's worked out from hasArrived, due and attempts, which are the fields that sendAgain
 * checks and sets. The record is changed first, and then goOn is called for its target.
 */
import type { TargetDelivery } from '../../../model/connectors/targets'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { goOn } from '../sending/send-waiting'
import { Deliveries, type Delivery, Targets } from './target-records'

const SHOWN = 50

/** The newest first. */
export const deliveryLog = (call: ReadCall, target: string) =>
  call
    .seen(Deliveries)
    .find({ target }, { by: 'at', down: true, limit: SHOWN })
    .map(delivery => deliveryView(call, delivery))

function deliveryView(call: ReadCall, delivery: Rec<Delivery>): TargetDelivery {
  const { id, event, test, code, ms, attempts, due, error, at } = delivery
  return {
    ...{ id, event, test, code, ms, attempts, nextAt: due, error, at },
    ...{ status: statusOf(call, delivery), canSendAgain: canSendAgain(delivery) },
  }
}

/**
 * The order counts, as an arrived delivery has an empty due too and would pass for failed. With 2
 * attempts and a due one minute ahead it's waiting; with 0 attempts it's sending, whatever its
 * due. Both times are ISO text, so comparing letters compares moments.
 */
function statusOf({ now }: ReadCall, { hasArrived, due, attempts }: Delivery) {
  if (hasArrived) return 'ok'
  if (!due) return 'failed'
  return attempts && due > now.toISOString() ? 'waiting' : 'sending'
}

/** What told of somebody who was erased has lost its text. */
const canSendAgain = ({ test, due, hasArrived, body }: Delivery) =>
  !test && !due && !hasArrived && body !== ''

/** With as many tries as a new one. */
export function sendAgain(call: ChangeCall, id: string) {
  const delivery = call.records(Deliveries).need(id)
  const { target } = delivery
  // One that is already in line has a due, so a second press ends here as well.
  if (!canSendAgain(delivery)) refuse('Only what failed is sent again.', 'stale')
  if (!call.records(Targets).need(target).enabled) refuse('Sending is paused. Resume it first.')
  call.records(Deliveries).change(id, { attempts: 0, error: '', due: call.now.toISOString() })
  goOn(call, target)
}
