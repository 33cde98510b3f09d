/*
 * Sends a new or corrected entry to the server and turns a refusal over a known bill number into a
 * question. Both exported functions pass their call to `saveBill`, which runs it once, and again
 * with `isPart` set if the answer is yes.
 */
import { BILL_THERE } from '../../../model/money/entry'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { errorMessage } from '../../ui/form/error-message'
import { cardToSend, type EntryState } from './entry-state'

export const recordEntry = (state: EntryState) => saveBill(isPart => record(state, isPart))

export const correctEntry = (id: string, state: EntryState, reason: string) =>
  saveBill(isPart => correct(id, state, { reason, isPart }))

/** A bill may be paid in parts: whoever means that says so. */
async function saveBill<Saved>(save: (isPart: boolean) => Promise<Saved>) {
  try {
    // The first try claims no part, so the server gets to object.
    return await save(false)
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
    // Any other failure, and a no, reach the caller as the original error.
    if (!isPart) throw failure
    // Outside the `try`, so a second refusal goes to the caller without another question.
    return save(true)
  }
}

async function record(state: EntryState, isPart: boolean) {
  const { intent, date, ref, founder } = state
  const card = cardToSend(state)
  if (!intent || !card) throw new Error('Type the amount.')
  // Founder money goes by its own call below, which takes neither the bill number nor `isPart`.
  if (intent !== 'owner_put_in') return rpc('acc.quick.post', intent, card, date, { ref: ref.trim(), isPart })
  const { place_id, amount_p, person_id, text } = card
  return rpc('acc.founder.capture', {
    ...{ kind: founder.kind, relation: founder.relation, place_id, amount_p, date },
    ...(person_id && { person_id }),
    ...(text && { name: text }),
  })
}

async function correct(
  id: string,
  { intent, date, ref, ...state }: EntryState,
  how: { reason: string; isPart: boolean },
) {
  // `cardToSend` takes a whole state, so the fields picked out above are put back.
  const card = cardToSend({ ...state, intent, date, ref })
  if (!intent || !card) throw new Error('Type the amount.')
  const change = { ...how, intent, card, date, ref: ref.trim() }
  return { id: '', ...(await rpc('acc.entry.amend', id, change)) }
}
