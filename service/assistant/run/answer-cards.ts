import type { VexoRunEvent, VexoRunRequest } from '../../../model/assistant/streams'
import { Confirmations } from '../records'
import { resultOf, stateOf, takeCard } from './cards'
import { carryOut } from './carry-out'
import type { Run } from './run'

/** Does what the person said yes to, with exactly the stored details, or leaves it. */
export async function* answerCards(
  run: Run,
  { ids, yes }: NonNullable<VexoRunRequest['confirm']>,
): AsyncGenerator<VexoRunEvent> {
  const { call, thread, said } = run
  for (const id of new Set(ids)) {
    const card = call.records(Confirmations).get(id)
    if (!card || card.personId !== call.me.id || card.thread !== thread) continue
    const state = stateOf(call, card)
    if (state === 'done') yield { t: 'confirmed', id, ok: true }
    else if (state === 'declined') yield { t: 'confirmed', id, declined: true }
    else if (state !== 'waiting') yield { t: 'confirmed', id, ok: false, error: resultOf(card) ?? TOO_LATE }
    else if (!yes) yield { t: 'confirmed', id, declined: takeCard(call, id, 'declined') }
    else {
      const error = yield* carryOut(run, card, { confirmed: true })
      yield { t: 'confirmed', id, ok: !error, ...(error && { error }) }
    }
  }
  if (yes) return
  said.push({ who: 'vexo', text: LEFT })
  yield { t: 'text', d: LEFT }
}

const TOO_LATE = 'This waited too long. Ask again if you still want it.'
const LEFT = 'All right, I left it as it was.'
