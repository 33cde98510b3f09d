/*
 * Sends one sample to a target and keeps the outcome, in two steps. tryTarget has a call that
 * reads and waits for the answer from outside; noteTest then takes what it returned, within a call
 * that may change records, and answers with the short result.
 */
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { noteRun } from '../../kernel/connections'
import { refuse } from '../../kernel/refusal'
import { type Outcome, postParcel } from '../sending/post-parcel'
import { NEW_DELIVERY, webhookBody } from '../sending/queue'
import { forgetOld } from '../sending/send-waiting'
import { WEBHOOK_EVENTS } from '../sending/webhook-events'
import { Deliveries, Targets } from './target-records'

/** In a minute, to one address. */
const MOST_TESTS = 5

interface Tried extends Outcome {
  event: string
  body: string
}

/** Sends a sample of what it chose, once. */
export async function tryTarget(call: ReadCall, id: string): Promise<Tried> {
  const target = call.seen(Targets).need(id)
  const { kind, enabled, events } = target
  if (!enabled) refuse('Sending is paused. Resume it first.')
  // The id is part of the key, so each target has five tries a minute of its own. It's asked after
  // the pause, so a paused target uses none up.
  if (
    !call.office.accounts.allows(`tests ${call.company.number} ${id}`, MOST_TESTS, { minutes: 1 }, call.now)
  )
    refuse('That was tried a few times just now. Wait a minute.', 'wait')
  // The first in the order of the list, not of the target's own choice: with person.left and
  // person.invited chosen, it's person.invited.
  const chosen = WEBHOOK_EVENTS.find(event => events.includes(event.id))
  const event = kind === 'webhook' ? (chosen?.id ?? 'test') : 'test'
  const body =
    kind === 'webhook'
      ? webhookBody(call, event, chosen?.sample ?? {})
      : JSON.stringify({ text: 'This is a test from VexoKX. Alerts will show here.' })
  const outcome = await postParcel(call, target, [body])
  return { ...(outcome ?? refuse('This connection was removed.', 'notfound')), event, body }
}

export function noteTest(call: ChangeCall, id: string, { event, body, rest: _rest, ...outcome }: Tried) {
  const at = call.now.toISOString()
  // The empty body and due keep a test from being sent again or counted as pending.
  const tried = { ...outcome, target: id, event, body: '', at, due: '', test: true, attempts: 1 }
  call.records(Deliveries).add({ ...NEW_DELIVERY, ...tried })
  // After the add, so that the new one counts towards what is kept.
  forgetOld(call, id)
  noteRun(call, `target:${id}`, { error: outcome.error })
  const { hasArrived: ok, code, ms, error } = outcome
  return { ok, code, ms, error }
}
