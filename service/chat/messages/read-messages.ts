/*
 * Answers what a person asks of stored messages: a page of a conversation, a thread, pinned and
 * saved lists, a search, and how far their own message got. Access is settled by needConversation,
 * readPartOf, readsMessage or the range that pageOf works out, and the records then go through
 * seenMessages, which shapes them for the caller. Pages and threads are cut by message number and
 * fetch one record too many, to learn whether more follow. Receipts come from the read and
 * delivered numbers in memberships, and are left out or refused above MOST_WITH_RECEIPTS members.
 */
import {
  type ChatMessage,
  type MessagePage,
  type MessageReceipts,
  MOST_WITH_RECEIPTS,
  type SearchFilters,
  type ThreadPage,
} from '../../../model/chat/chat'
import { addDays, dayBegins } from '../../../model/dates'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Channels, type Conversation, Memberships, type Progress } from '../conversations/channel-records'
import {
  autoConversations,
  conversationOf,
  isIn,
  mayRead,
  membershipOf,
  membersOf,
  needConversation,
} from '../conversations/conversations'
import { type Message, Messages, SavedMessages } from './message-records'
import { seenMessage, seenMessages } from './seen-messages'
import { showsReceipts } from './settings'
import { beginningFrom, hiddenUpTo, readersOf, readPartOf, readsMessage } from './who-reads'

const PAGE = 50
const REPLIES = 100
/**
 * The pinned and saved lists are cut here without telling the caller that there were more.
 */
const MOST_LISTED = 200

/**
 * Bounds are message numbers: before and after leave out the message named, around includes it. If
 * several are given, after wins over around and around over before; with none the newest page
 * comes.
 */
interface Where {
  before?: number | undefined
  after?: number | undefined
  around?: number | undefined
  limit?: number | undefined
}

export function messagePage(call: ReadCall, id: string, where: Where): MessagePage {
  const conversation = needConversation(call, id)
  const { messages, older, newer } = pageOf(call, conversation, where)
  // The member list is withheld by the sort of conversation, the receipts by its size, so a small
  // general conversation still carries receipts.
  const members = membersOf(call, conversation)
  return {
    ...{ messages: seenMessages(call, messages), older, newer },
    ...(!isForAll(conversation) && { members }),
    ...(members.length <= MOST_WITH_RECEIPTS && { receipts: receiptsIn(call, conversation, members) }),
  }
}

const isForAll = ({ auto }: Conversation) => auto === 'general' || auto === 'announce'

/**
 * Whatever way it searches, the page comes out oldest first. With before 200 and limit 50 it asks
 * for 51 messages up to 199, newest first, keeps 50, turns them round, and a 51st means that older
 * is true.
 */
function pageOf(call: ReadCall, conversation: Conversation, { before, after, around, limit = PAGE }: Where) {
  const first = hiddenUpTo(call, conversation) + 1
  const open = first > 1 && { any: beginningFrom(first) }
  const inOrder = ({ from = first, to }: { from?: number; to?: number }, down: boolean, most: number) => {
    // Lifts a lower bound that reaches into the hidden part. With 40 hidden, first is 41, so after
    // 10 starts at 41 and not at 11.
    const no = { from: Math.max(from, first), to }
    const found = call
      .records(Messages)
      .find({ channel: conversation.id, isMain: true, no, ...open }, { by: 'no', down, limit: most + 1 })
    return { some: found.slice(0, most), more: found.length > most }
  }
  if (after !== undefined) {
    const { some, more } = inOrder({ from: after + 1 }, false, limit)
    return { messages: some, older: true, newer: more }
  }
  if (around !== undefined) {
    // Half is rounded up for both sides: limit 50 gives up to 25 messages ending with the one
    // asked for and 25 behind it, while limit 51 gives 26 and 26.
    const half = Math.ceil(limit / 2)
    const earlier = inOrder({ to: around }, true, half)
    const later = inOrder({ from: around + 1 }, false, half)
    return { messages: [...earlier.some.reverse(), ...later.some], older: earlier.more, newer: later.more }
  }
  // Searched downwards so that the limit keeps those nearest to before, or to the end. That newer
  // ones exist is concluded from before being given, not looked up.
  const { some, more } = inOrder(before === undefined ? {} : { to: before - 1 }, true, limit)
  return { messages: some.reverse(), older: more, newer: before !== undefined }
}

/** Who keeps to themselves what they read sees nobody else's reading either. */
function receiptsIn(call: ReadCall, conversation: Conversation, members: string[]) {
  const on = showsReceipts(call, call.me.id)
  const marks = members
    .filter(person => person !== call.me.id)
    .map(person => {
      // Having read counts as having received: read 12 and delivered 9 give d 12. The r beside it
      // is 12 if both the caller and this person show receipts, and 0 otherwise.
      const { read, delivered } = membershipOf(call, conversation, person)
      return { id: person, d: Math.max(read, delivered), r: on && showsReceipts(call, person) ? read : 0 }
    })
  return { on, marks }
}

/**
 * Gives the newest replies, or those below where.before, in the order they were written. The root
 * goes through needMessage first, so a thread whose root the caller can't read is refused before
 * its replies are fetched.
 */
export function thread(call: ReadCall, root: number, where?: { before: number }): ThreadPage {
  const first = needMessage(call, root)
  const newest = call
    .records(Messages)
    .find(
      { parent: root, no: { to: where && where.before - 1 } },
      { by: 'no', down: true, limit: REPLIES + 1 },
    )
  return {
    root: seenMessage(call, first),
    replies: seenMessages(call, newest.slice(0, REPLIES).reverse()),
    older: newest.length > REPLIES,
  }
}

/** One that the caller may read. */
export function needMessage(call: ReadCall, no: number): Rec<Message> {
  const message = call.records(Messages).get(String(no))
  const conversation = message && conversationOf(call, message.channel)
  // A message that doesn't exist and one that the caller may not read get the same refusal, so the
  // answer doesn't reveal which it was.
  return conversation && readsMessage(call, conversation, message) ? message : refuseUnseen()
}

/** What was pinned last comes first. */
export function pinnedMessages(call: ReadCall, channel: string): ChatMessage[] {
  // The caller's part of the channel goes into the query itself, so the limit isn't used up by
  // messages that would be dropped afterwards.
  const where = readPartOf(call, [needConversation(call, channel)])
  const pinned = call
    .records(Messages)
    .find({ ...where, pinnedAt: { from: '0' } }, { by: 'pinnedAt', down: true, limit: MOST_LISTED })
  return seenMessages(call, pinned)
}

export function savedMessages(call: ReadCall): ChatMessage[] {
  const saved = call
    .records(SavedMessages)
    .find({ person: call.me.id }, { by: 'at', down: true, limit: MOST_LISTED })
  // Sorted by when they were saved, not written. The limit is applied before missing, deleted and
  // unreadable messages fall out, so the list can be shorter than MOST_LISTED although more were
  // saved.
  const messages = saved.flatMap(({ message }) => call.records(Messages).get(String(message)) ?? [])
  return seenMessages(call, readable(call, messages))
}

export function readable(call: ReadCall, messages: Rec<Message>[]) {
  const conversationWith = remembered((channel: string) => conversationOf(call, channel))
  return messages.filter(message => {
    const conversation = conversationWith(message.channel)
    return !message.deleted && conversation && readsMessage(call, conversation, message)
  })
}

/** Messages that hold every typed word, newest first, from all that the caller may read. */
export function searchMessages(
  call: ReadCall,
  text: string,
  { limit = 40, channelId, authorId, from, to, before }: SearchFilters,
): ChatMessage[] {
  const conversations = channelId ? [needConversation(call, channelId)] : readableConversations(call)
  // Both days count in full: from the 1st to the 3rd runs from the start of the 1st to the start
  // of the 4th.
  const at = { from: from && dayBegins(from), to: to && dayBegins(addDays(to, 1)) }
  const { items } = call.records(Messages).search(text, {
    where: {
      ...readPartOf(call, conversations),
      ...(authorId && { author: authorId }),
      ...((from || to) && { at }),
      ...(before && { no: { to: before - 1 } }),
    },
    limit,
  })
  return seenMessages(call, items)
}

/**
 * Gathers what somebody may search without naming a channel: conversations they joined, public
 * channels whether joined or not, and automatic ones that they are in.
 */
function readableConversations(call: ReadCall) {
  const channels = call.records(Channels)
  const joined = call
    .records(Memberships)
    .find({ person: call.me.id })
    .map(({ channel }) => channel)
  const own = channels.find({ id: { in: joined } })
  // Asked once for each value of archived, so that archived public channels stay searchable.
  const open = [false, true].flatMap(archived => channels.find({ kind: 'channel', private: false, archived }))
  const autos = autoConversations(call).filter(one => isIn(call, one, call.me.id))
  // Automatic conversations are dropped from the joined ones because autos brings them in by its
  // own test, isIn.
  const all = [...own.filter(one => !one.auto && mayRead(call, one)), ...open, ...autos]
  // A public channel that the caller joined is in both own and open; keying by id leaves it once.
  return [...new Map(all.map(one => [one.id, one])).values()]
}

/** How far somebody's own message got. */
export function messageReceipts(call: ReadCall, no: number): MessageReceipts {
  const message = needMessage(call, no)
  if (message.author !== call.me.id) refuse('Only whoever wrote a message sees who has read it.', 'forbidden')
  const conversation = needConversation(call, message.channel)
  const { nameOf } = everyone(call)
  const members = readersOf(call, conversation, message)
  if (members.length > MOST_WITH_RECEIPTS) refuse('So many are here that nobody is told of each reader.')
  const { on, marks } = receiptsIn(call, conversation, members)
  // The three groups don't overlap. For message 50, r 60 is read, r 0 with d 55 is delivered, and
  // d 40 is waiting. Somebody who hides their reading has r 0 and so appears as delivered at most.
  // The time is looked up in the spans that reading.ts keeps, and is undefined when no span covers
  // the message.
  const people = (fits: (mark: (typeof marks)[number]) => boolean, times?: 'reads' | 'deliveries') =>
    marks.filter(fits).map(({ id }) => ({
      ...{ id, name: nameOf(id) },
      at: times && momentOf(no, membershipOf(call, conversation, id)[times]),
    }))
  return {
    read: people(({ r }) => r >= no, 'reads'),
    delivered: people(({ d, r }) => r < no && d >= no, 'deliveries'),
    waiting: people(({ d, r }) => r < no && d < no),
    receipts: on,
  }
}

/** When somebody reached a message. */
const momentOf = (no: number, progress: Progress[] = []) =>
  progress.find(({ after, to }) => after < no && no <= to)?.at
