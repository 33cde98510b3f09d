import type { AiHeld } from '../../../model/ai-apps/methods'
import type { ChangeCall } from '../../kernel/call'
import { hashOf } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { Connections, HeldActions } from '../records'
import type { Told } from '../tools/told'
import { isOver, stillWaiting } from './still-waiting'
import { tell } from './tell-held'

/**
 * Has what an app may not do by itself wait for its person. An app that asks for the same again hears how that stands: it may
 * have lost the answer, and nobody wants to pay twice.
 */
export function hold(call: ChangeCall, { title, acts }: AiHeld): Told {
  const { caller } = call
  const connection = caller.way === 'member' && call.records(Connections).get(caller.app ?? '')
  if (!connection) return refuse('Only an AI app asks for this.', 'forbidden')
  // as people would say it: arguments may hold an id that is new each time
  const what = hashOf(JSON.stringify(acts.map(({ fn, title, details }) => [fn, title, details])))
  const records = call.records(HeldActions)
  const known = records.first({ connection: connection.id, what }, { by: 'at', down: true })
  if (known && !known.isTold && !isOver(call, known)) return tell(call, known)

  if (records.count({ connection: connection.id, ...stillWaiting(call) }) >= MOST_WAITING)
    refuse('Too much waits for their yes already. Have them answer that first.', 'wait')

  const { personId, app } = connection
  const at = call.now.toISOString()
  const held = records.add({
    personId,
    connection: connection.id,
    app,
    what,
    title,
    acts,
    at,
    state: 'waiting',
  })
  notify(call, {
    to: personId,
    by: '',
    kind: 'review',
    event: 'ai.waiting',
    text: `${app} asks to: ${title}`,
    link: linkTo(held.id),
    buttons: { approve: ['ai.confirm.decide', held.id, true] },
  })
  return tell(call, held)
}

/** Each rings somebody's phone, and an app that lost its way would go on for ever. */
const MOST_WAITING = 10

export const linkTo = (id: string) => `ai?waiting=${id}`
