import { BILL_THERE } from '../../../model/money/entry'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { errorMessage } from '../../ui/form/error-message'
import { cardToSend, type EntryState } from './entry-state'

/** A bill may be paid in parts: whoever means that says so. */
export async function recordEntry(state: EntryState) {
  try {
    return await record(state)
  } catch (failure) {
    const message = errorMessage(failure)
    const isPart =
      message.includes(BILL_THERE) &&
      (await ask({
        title: 'Is this another part of that bill?',
        body: message,
        confirm: 'Record as another part',
        tone: 'neutral',
      }))
    if (!isPart) throw failure
    return record(state, true)
  }
}

async function record(state: EntryState, isPart = false) {
  const { intent, date, ref, founder } = state
  const card = cardToSend(state)
  if (!intent || !card) throw new Error('Type the amount.')
  if (intent !== 'owner_put_in') return rpc('acc.quick.post', intent, card, date, { ref: ref.trim(), isPart })
  const { place_id, amount_p, person_id, text } = card
  return rpc('acc.founder.capture', {
    ...{ kind: founder.kind, relation: founder.relation, place_id, amount_p, date },
    ...(person_id && { person_id }),
    ...(text && { name: text }),
  })
}

export async function correctEntry(id: string, { intent, date, ref, ...state }: EntryState, reason: string) {
  const card = cardToSend({ ...state, intent, date, ref })
  if (!intent || !card) throw new Error('Type the amount.')
  const change = { reason, intent, card, date, ref: ref.trim() }
  return { id: '', ...(await rpc('acc.entry.amend', id, change)) }
}
