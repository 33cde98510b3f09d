import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import {
  type Conversation,
  type Membership,
  Memberships,
  membershipId,
} from '../conversations/channel-records'
import { mayRead, membersOf } from '../conversations/conversations'
import { type Message, Messages } from './message-records'

/**
 * Whether somebody reads a message, wherever it shows. What was written in private stays with those who were in the channel
 * when it was made public; what is said in a thread counts by the message that began it, also where it was posted to the
 * channel as well.
 */
export const readsMessage = (
  call: ReadCall,
  conversation: Conversation,
  message: Message,
  person = call.me.id,
) => mayRead(call, conversation, person) && countedAs(message) > hiddenUpTo(call, conversation, person)

/** The same as a condition, for conversations that the caller may read. */
export function readPartOf(call: ReadCall, conversations: Conversation[]): Where<Message> {
  const idsOf = (some: Conversation[]) => ({ channel: { in: some.map(({ id }) => id) } })
  const parts = conversations.flatMap(conversation => {
    const from = hiddenUpTo(call, conversation) + 1
    const channel = conversation.id
    return from > 1 ? beginningFrom(from).map(part => ({ channel, ...part })) : []
  })
  if (!parts.length) return idsOf(conversations)
  const whole = conversations.filter(({ id }) => !parts.some(({ channel }) => channel === id))
  return { ...idsOf(conversations), any: [idsOf(whole), ...parts] }
}

/** Who is in a conversation and reads this message of it. */
export function readersOf(call: ReadCall, conversation: Conversation, message: Message) {
  const members = membersOf(call, conversation)
  const counted = countedAs(message)
  // what came since is for all of them, and they may be thousands
  if (counted > (conversation.privateUpTo ?? 0)) return members
  return members.filter(person => counted > hiddenUpTo(call, conversation, person))
}

const countedAs = ({ no, parent }: Message) => parent || no

/** The same as conditions. */
export const beginningFrom = (from: number): Where<Message>[] => [
  { parent: 0, no: { from } },
  { parent: { from } },
]

/** The last message of a conversation that is closed to somebody. */
export function hiddenUpTo(call: ReadCall, { id, privateUpTo }: Conversation, person = call.me.id) {
  if (!privateUpTo) return 0
  const own = call.records(Memberships).get(membershipId(id, person))
  const wasIn = own && (own.joined || (own.leftAt ?? 0) > privateUpTo)
  return wasIn ? (own.privateUpTo ?? 0) : privateUpTo
}

/** How much of a conversation is news to the caller; where nobody has written yet, nothing can be read that would take a mark away. */
export function unreadIn(call: ReadCall, conversation: Conversation, own: Membership) {
  const { count, lastId } = conversation
  const later = count - own.place - own.own
  const news = later > 0 ? later - unreadable(call, conversation, own) : 0
  return Math.max(news, own.isMarked && lastId ? 1 : 0)
}

/** What others wrote since and took back, and what answers a message that is closed to the reader: both keep their places. */
function unreadable(call: ReadCall, conversation: Conversation, { read, person }: Membership) {
  const since = { channel: conversation.id, isMain: true, no: { from: read + 1 } }
  const messages = call.records(Messages)
  const deleted = messages.count({ ...since, deleted: true, author: { not: person } })
  const hidden = hiddenUpTo(call, conversation, person)
  return hidden
    ? deleted + messages.count({ ...since, deleted: false, parent: { from: 1, to: hidden } })
    : deleted
}
