import type { VexoRunEvent, VexoRunRequest } from '../../../model/assistant/streams'
import { withFullStop } from '../../../model/words'
import { justDone } from '../just-done'
import { type Confirmation, Confirmations } from '../records'
import { resultOf, stateOf, takeCard } from './cards'
import { carryOut } from './carry-out'
import type { Run } from './run'

/** Does what the person said yes to, with exactly the stored details, or leaves it. */
export async function* answerCards(
  run: Run,
  { ids, yes }: NonNullable<VexoRunRequest['confirm']>,
): AsyncGenerator<VexoRunEvent> {
  const { call, thread, said } = run
  const told = new Set<string>()
  const dropped = new Set<string>()
  let isStillThere = false
  for (const id of new Set(ids)) {
    const card = call.records(Confirmations).get(id)
    if (!card || card.personId !== call.me.id || card.thread !== thread) continue
    if (dropped.has(id)) continue
    const state = stateOf(call, card)
    // another page, which still shows it as waiting, may have answered it otherwise
    if (!yes && state !== 'running') told.add(state === 'done' ? doneBefore(run, card) : LEFT)
    if (yes && state === 'declined') told.add(`“${card.title}” had a no before, so I left it. ${ASK_AGAIN}`)

    if (state === 'done') yield { t: 'confirmed', id, ok: true }
    else if (state === 'declined') yield { t: 'confirmed', id, declined: true }
    else if (state !== 'waiting') yield { t: 'confirmed', id, ok: false, error: resultOf(card) ?? TOO_LATE }
    else if (!yes) yield { t: 'confirmed', id, declined: takeCard(call, id, 'declined') }
    else if (isStillThere && !card.takesBack) {
      // "no, interested": else a call that can't be taken back would be logged a second time
      told.add(`As that couldn’t be taken back, I didn’t do “${card.title}” either.`)
      yield { t: 'confirmed', id, declined: takeCard(call, id, 'declined') }
    } else {
      const error = yield* carryOut(run, card, { confirmed: true })
      isStillThere ||= Boolean(error && card.takesBack)
      yield { t: 'confirmed', id, ok: !error, ...(error && { error }) }
      for (const one of error ? withdrawnWith(run, card) : []) {
        dropped.add(one.id)
        told.add(`${card.title}: ${withFullStop(error ?? '')} So I took “${one.title}” away as well.`)
        yield { t: 'confirmed', id: one.id, declined: true }
      }
    }
  }
  if (!told.size) return
  const text = [...told].join('\n\n')
  said.push({ who: 'vexo', text })
  yield { t: 'text', d: text }
}

/** "Approve her leave and tell her it's approved": where that is refused, she isn't told so. */
const withdrawnWith = ({ call, thread }: Run, { use }: Confirmation) =>
  call
    .records(Confirmations)
    .find({ thread, state: 'waiting' })
    .filter(({ id, after }) => after === use && takeCard(call, id, 'declined'))

function doneBefore({ call, thread }: Run, { title }: Confirmation) {
  const canUndo = justDone(call, thread).some(one => one.title === title && one.undo)
  return `“${title}” was done already, after an earlier yes.${canUndo ? ' Say “undo that” to take it back.' : ''}`
}

const ASK_AGAIN = 'Ask again if you still want it.'
const TOO_LATE = `This waited too long. ${ASK_AGAIN}`
const LEFT = 'All right, I left it as it was.'
