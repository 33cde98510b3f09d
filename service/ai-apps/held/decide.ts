/*
 * Settles a held request in two steps: answerHeld stores the yes or no, and after a yes
 * carryOutHeld runs the stored acts. The record's state ties the steps together: waiting becomes
 * approved or declined, approved becomes running, and running ends as done or failed.
 */
import type { MethodName } from '../../../model/rpc'
import { sentenceOf } from '../../assistant'
import { checkAsSeen } from '../../kernel/as-seen'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { noteDown } from '../../kernel/perform'
import { refuse } from '../../kernel/refusal'
import { forgetTold } from '../../notify'
import { noteUse } from '../activity'
import { aiLimits, Connections, type Held, HeldActions } from '../records'
import { linkTo } from './hold'
import { isOver } from './still-waiting'

/** Takes the person's answer, once. */
export function answerHeld(call: ChangeCall, id: string, yes: boolean) {
  const held = call.seen(HeldActions).need(id)
  if (held.state !== 'waiting' || isOver(call, held))
    refuse('This was answered already, or is too old. Ask the app again if you still want it.', 'conflict')
  // Only a yes is stopped here; a no still goes through while writes are off.
  if (yes && !aiLimits.get(call).writes)
    refuse('Your company lets AI apps only read now, so this can’t be done. Decline it, or ask an owner.')
  const answeredAt = call.now.toISOString()
  call.records(HeldActions).change(id, { answeredAt, state: yes ? 'approved' : 'declined' })
  forgetTold(call, linkTo(id))
}

/** Does what they said yes to, with the stored details and the rights that they have now; a call sent twice finds it taken. */
export async function carryOutHeld(call: ReadCall, id: string) {
  const held = take(call, id)
  if (!held) return
  // A fault doesn't stop the acts after it. With two acts of which one fails, the request ends as
  // failed although the other was done.
  const faults = []
  for (const act of held.acts) {
    const error = await carryOut(call, act)
    const connection = call.records(Connections).get(held.connection)
    if (connection) noteUse(call, connection, { action: act.fn, kind: act.kind, ...(error && { error }) })
    if (error) faults.push(held.acts.length > 1 ? `${act.title}: ${error}` : error)
  }
  const error = faults.join(' ')
  // The outcome is stored before the refusal, so the app can still be told of it.
  noteDown(call, 'ai', noting =>
    noting.records(HeldActions).change(id, { state: error ? 'failed' : 'done', ...(error && { error }) }),
  )
  if (error) refuse(error)
}

const take = (call: ReadCall, id: string) =>
  noteDown(call, 'ai', noting => {
    // Moving approved to running claims the request: a second call finds running, gets undefined
    // and does nothing.
    const records = noting.records(HeldActions)
    return records.get(id)?.state === 'approved' ? records.change(id, { state: 'running' }) : undefined
  })

/**
 * A failed check skips the call itself, and either failure comes back as a sentence instead of a
 * rejection.
 */
const carryOut = (call: ReadCall, { fn, args, seen }: Held['acts'][number]) =>
  checkAsSeen(call.ask, seen)
    .then(() => call.ask(fn as MethodName, ...(args as never)))
    .then(
      () => undefined,
      fault => sentenceOf(fault, `${fn} for an AI app`),
    )
