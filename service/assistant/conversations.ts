/*
 * Lists, reads and deletes the conversations of the caller. Reading one joins three kinds of
 * record by the conversation's id: its title, its latest messages and its latest confirmation
 * cards. The state of each card is worked out at that moment and laid over the steps that were
 * stored as waiting, so the messages themselves aren't rewritten when a card is answered.
 */
import type { StoredMessage, VexoStep, VexoThread } from '../../model/assistant/conversation'
import type { ChangeCall, ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { Confirmations, Conversations, type KeptMessage, Messages } from './records'
import { resultOf, stateOf } from './run/cards'
import { ownConversation } from './run/conversation'

/** Of the latest; older ones are still there once they are spoken in again. */
const MOST_LISTED = 100
/**
 * Holds for messages and for cards separately, so a step may be read whose card was left out.
 */
const MOST_MESSAGES = 300

/** What the caller talked about lately, the newest first. */
export const conversationList = (call: ReadCall) =>
  call
    .records(Conversations)
    .find({ personId: call.me.id }, { by: 'at', down: true, limit: MOST_LISTED })
    .map(({ id, title }) => ({ id, title }))

/** A conversation as it stands now, as far back as anybody reads. */
export function threadOf(call: ReadCall, id: string): VexoThread {
  const { title } = ownConversation(call, id)
  // Newest first, so that the limit cuts off the oldest; reversing then puts both lists back in
  // the order of the talk.
  const latest = { by: 'at', down: true, limit: MOST_MESSAGES } as const
  const messages = call.records(Messages).find({ thread: id }, latest).reverse()
  const confirms = call
    .records(Confirmations)
    .find({ thread: id }, latest)
    .reverse()
    .map(card => ({
      id: card.id,
      group: card.group,
      action: card.fn,
      title: card.title,
      summary: card.why,
      view: card.details,
      state: stateOf(call, card),
      ...(resultOf(card) && { result: resultOf(card) }),
    }))
  const states = new Map(confirms.map(({ id, state }) => [id, state]))
  return { id, title, confirms, messages: messages.map(message => storedMessage(message, states)) }
}

type States = Map<string, VexoThread['confirms'][number]['state']>

function storedMessage({ id, ...message }: Rec<KeptMessage>, states: States): StoredMessage {
  if (message.who === 'person') return { id, who: 'person', body: message.body }
  const { body } = message
  return { id, who: 'vexo', body: { ...body, steps: body.steps.map(step => afterAnswer(step, states)) } }
}

/** A step that waited for a yes shows what came of it. */
function afterAnswer(step: VexoStep, states: States): VexoStep {
  // A step finds its card by having the same id. A step stored as anything but 'wait' counts as
  // 'waiting' here, which returns it untouched, as does a card that isn't in the map.
  const state = step.state === 'wait' ? states.get(step.id) : 'waiting'
  if (!state || state === 'waiting') return step
  if (state === 'done') return { ...step, state: 'done' }
  if (state === 'failed' || state === 'running') return { ...step, state: 'fail' }
  // What is left is a refusal or a card that ran out: a 'wait' step whose card was declined comes
  // back as 'done' with the result 'not done'.
  return { ...step, state: 'done', result: state === 'declined' ? 'not done' : 'expired' }
}

export function deleteConversation(call: ChangeCall, id: string) {
  ownConversation(call, id)
  removeConversation(call, id)
}

/**
 * Doesn't look at whose conversation it is: whoever calls this settles that first, as
 * deleteConversation does through ownConversation. Messages and cards are found by the thread's id
 * and go before the conversation itself.
 */
export function removeConversation(call: ChangeCall, id: string) {
  for (const message of call.records(Messages).find({ thread: id })) call.records(Messages).remove(message.id)
  for (const card of call.records(Confirmations).find({ thread: id }))
    call.records(Confirmations).remove(card.id)
  call.records(Conversations).remove(id)
}
