import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { type Conversation, Memberships, membershipId } from '../conversations/channel-records'
import { mayRead, membersOf } from '../conversations/conversations'
import { type Message, Messages } from './message-records'

/**
 * Whether somebody reads a message, wherever it shows. What was written in private stays with those who were in the channel
 * when it was made public; an answer in a thread counts by the message that it answers.
 */
export const readsMessage = (
  call: ReadCall,
  conversation: Conversation,
  { isMain, no, parent }: Message,
  person = call.me.id,
) => mayRead(call, conversation, person) && (isMain ? no : parent) > hiddenUpTo(call, conversation, person)

/** The same as a condition, for lists of a conversation that the caller may read. */
export function readPart(call: ReadCall, conversation: Conversation): Where<Message> {
  const hidden = hiddenUpTo(call, conversation)
  return hidden ? { any: [{ isMain: true, no: { from: hidden + 1 } }, { parent: { from: hidden + 1 } }] } : {}
}

/** The last message of a conversation that is closed to somebody. */
export function hiddenUpTo(call: ReadCall, { id, privateUpTo }: Conversation, person = call.me.id) {
  if (!privateUpTo) return 0
  const own = call.records(Memberships).get(membershipId(id, person))
  const wasIn = own && (own.joined || (own.leftAt ?? 0) > privateUpTo)
  return wasIn ? (own.privateUpTo ?? 0) : privateUpTo
}

/** Whether somebody who reads a message also reads the one that it quotes. */
export function readsQuote(
  call: ReadCall,
  conversation: Conversation,
  { quote }: Message,
  person = call.me.id,
) {
  const quoted = quote && conversation.privateUpTo ? call.records(Messages).get(String(quote)) : undefined
  return !quoted || readsMessage(call, conversation, quoted, person)
}

/** Who is in a conversation and reads this message of it. */
export function readersOf(call: ReadCall, conversation: Conversation, message: Message) {
  const members = membersOf(call, conversation)
  // in the largest, where nothing was ever private, nobody needs to be looked up
  if (!conversation.privateUpTo) return members
  return members.filter(person => readsMessage(call, conversation, message, person))
}
