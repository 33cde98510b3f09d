/*
 * Wipes erased people from the assistant's conversations and from its list of deeds. Each of the
 * two searches built here gets records page by page together with a `tells` test and the ids of
 * erased colleagues. A colleague's own conversation is removed whole, while in other people's the
 * turns that tell of somebody are blanked and their cards removed.
 */
import type { ReplyBody } from '../../../model/assistant/conversation'
import { groupBy } from '../../../model/group-by'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { removeConversation } from '../conversations'
import { Confirmations, Conversations, Deeds, type KeptMessage, Messages } from '../records'
import { forgetsErased } from './forget-erased'
import type { Tells } from './tells-of'

const ERASED = 'This told of somebody whose details were erased.'
const NOTHING: ReplyBody = { text: ERASED, plan: [], steps: [], acts: [], confirms: [] }

export const forgetSaid = forgetsErased('assistant.forgetSaid', Conversations, (call, one, tells, people) =>
  people.includes(one.personId) ? removeConversation(call, one.id) : forgetIn(call, one.id, tells),
)

export const forgetDone = forgetsErased('assistant.forgetDone', Deeds, (call, deed, tells, people) => {
  if (people.includes(deed.personId) || tells(deed)) call.records(Deeds).forget(deed.id)
})

/** A question goes with its answer: "what did he say?" is answered with what was noted of him. */
function forgetIn(call: ChangeCall, thread: string, tells: Tells) {
  let asked = 0
  // The count goes up with each message of a person, so person, vexo, vexo, person, vexo gives
  // turns 1, 1, 1, 2, 2.
  const turns = groupBy(call.records(Messages).find({ thread }, { by: 'at' }), ({ who }) =>
    who === 'person' ? ++asked : asked,
  )
  const gone = [...turns.values()].filter(said => said.some(tells)).flat()
  for (const message of gone) call.records(Messages).save(withoutAll(message))

  // A card may not name anybody itself, yet it goes if a blanked reply showed it.
  const cards = new Set(gone.flatMap(({ who, body }) => (who === 'vexo' ? body.confirms : [])))
  for (const card of call.records(Confirmations).find({ thread }))
    if (cards.has(card.id) || tells(card)) call.records(Confirmations).remove(card.id)
  const { title } = call.records(Conversations).need(thread)
  // it is called by how it began
  if (turns.get(1)?.some(tells) || tells({ title }))
    call.records(Conversations).change(thread, { title: ERASED })
}

/**
 * Copies named fields only, so that whatever else a message holds, such as `said`, is dropped too.
 */
function withoutAll({ id, rev, seq, personId, thread, at, who }: Rec<KeptMessage>): Rec<KeptMessage> {
  const kept = { id, rev, seq, personId, thread, at }
  return who === 'person' ? { ...kept, who, body: { text: ERASED } } : { ...kept, who, body: NOTHING }
}
