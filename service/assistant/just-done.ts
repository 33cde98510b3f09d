import type { JustDone } from '../../model/assistant/methods'
import type { ReadCall } from '../kernel/call'
import { Confirmations, Deeds, Messages } from './records'

/** "Undo that" means nothing older. */
const MOMENT = 3_600_000
/** More is not done in one go. */
const MOST = 100

/** What the assistant last changed for the caller and didn't take back since: all that was made in one go, or `each` of this hour. */
export function justDone(call: ReadCall, thread?: string, each?: true): JustDone[] {
  const since = new Date(call.now.getTime() - MOMENT).toISOString()
  const uses = thread ? usesIn(call, thread) : undefined
  const deeds = call
    .records(Deeds)
    .find({ personId: call.me.id, at: { from: since } }, { by: 'at', down: true, limit: MOST })
    .filter(({ ok, use, go, title }) => ok && use && go && title && (!uses || uses.has(use)))
  const takenBack = new Set(deeds.map(({ takesBack }) => takesBack))
  // what only takes something back has no undo, and what corrected it has one
  const latest = deeds.filter(({ id, takesBack, undo }) => (!takesBack || undo) && !takenBack.has(id))
  return latest
    .filter(({ go }) => each || go === latest[0]?.go)
    .map(({ id, use = '', go = '', fn, title, card, show, undo }) => ({
      ...{
        id,
        use,
        wish: uses?.get(use) ?? go,
        fn,
        title,
        details: (card && call.records(Confirmations).get(card)?.details) || [],
      },
      ...{ ...(show && { show }), ...(undo && { undo }) },
    }))
}

/** Each use with the first reply that tells of it */
const usesIn = (call: ReadCall, thread: string) =>
  new Map(
    call
      .records(Messages)
      .find({ thread, personId: call.me.id }, { by: 'at', down: true })
      .flatMap(({ id, said = [] }) =>
        said
          .flatMap(one =>
            one.who === 'skill' ? one.use : one.who === 'vexo' ? (one.uses ?? []).map(use => use.id) : [],
          )
          .map(use => [use, id] as const),
      ),
  )
