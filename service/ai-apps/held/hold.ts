import type { AiHeld } from '../../../model/ai-apps/methods'
import { clockText, dayOfMoment, shortDay, wallTimeOf } from '../../../model/dates'
import { movesMoney } from '../../assistant'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { hashOf } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { forgetTold, type Notice, notify } from '../../notify'
import { Connections, type Held, HeldActions } from '../records'
import type { Told } from '../tools/told'
import { isAskedAgain, stillWaiting, waitsUntil } from './still-waiting'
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
  if (known && isAskedAgain(call, known)) return tellAgain(call, known)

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
    link: linkTo(held.id),
    isPrivate: true,
    ...askedOf(call, held),
  })
  call.later(forgetUnanswered, { held: held.id }, { at: waitsUntil(held), key: held.id })
  return tell(call, held)
}

/** It leads to nothing any more. */
export const forgetUnanswered = job<{ held: string }>('ai-app-unanswered', {
  run: (call, { held }) => forgetTold(call, linkTo(held)),
})

/** Somebody may also mean it once more. */
function tellAgain(call: ChangeCall, held: Rec<Held>): Told {
  const { text, ...told } = tell(call, held)
  if (held.state !== 'done') return { text, ...told }
  const at = held.answeredAt ?? held.at
  const when = `${clockText(wallTimeOf(Date.parse(at)))} on ${shortDay(dayOfMoment(at))}`
  return { ...told, text: `${text}. They approved that at ${when}: if they want it once more, ask again.` }
}

/** Approved with one tap is only what was read whole just before, and never money. */
function askedOf(call: ReadCall, { id, app, title, acts }: Rec<Held>): Pick<Notice, 'text' | 'buttons'> {
  const text = `${app} asks to: ${title}`
  const [only, ...others] = acts
  const details = only?.details.map(({ k, v }) => `${k}: ${v}`).join(' · ') ?? ''
  const whole = `${text} (${details.replaceAll(/\s+/g, ' ')})`
  const isMoney = acts.some(({ fn }) => movesMoney(call, fn)) || AMOUNT.test(whole)
  if (others.length || !details || whole.length > SHOWN_WHOLE) return { text }
  return { text: whole, ...(!isMoney && { buttons: { approve: ['ai.confirm.decide', id, true] } }) }
}

/** What phones show of a message before somebody opens it. */
const SHOWN_WHOLE = 160
/** Incentives and claims are paid as well, outside the books. */
const AMOUNT = /৳|\b(tk|taka|bdt)\b/i

/** Each rings somebody's phone, and an app that lost its way would go on for ever. */
const MOST_WAITING = 10

export const linkTo = (id: string) => `ai?waiting=${id}`
