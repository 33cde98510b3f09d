/*
 * Moves the marks of a person in a conversation: how far they read, how far messages reached their
 * device, and whether they marked it as unread. The marks are kept in one membership record, which
 * is written whole from the present one with the changed fields laid over it. Reading also settles
 * the person's activity notes and sends them their new counts, while the other members get a
 * receipt if the conversation is small enough. Typing is passed on and not stored.
 */
import { MOST_WITH_RECEIPTS } from '../../../model/chat/chat'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { type Conversation, Memberships, membershipId, type Progress } from '../conversations/channel-records'
import {
  conversationOf,
  isIn,
  membershipOf,
  membersOf,
  needConversation,
} from '../conversations/conversations'
import { countedMentions, countUnseen } from './activity'
import { Activities, Messages } from './message-records'
import { showsReceipts } from './settings'
import { unreadIn } from './who-reads'

/** Whoever reads a conversation has seen what concerned them in it; answers in threads wait until those are read. */
export function readUpTo(call: ChangeCall, channel: string, upTo: number) {
  const conversation = needConversation(call, channel)
  const { id: person } = call.me
  // An open channel can be read without joining it; such a reader leaves no marks.
  if (!isIn(call, conversation, person)) return
  const own = membershipOf(call, conversation, person)
  // The mark goes to a main message that exists, not to the number sent. With main messages 10 and
  // 14 and a thread answer 15, reading up to 15 gives 14.
  const last = call
    .records(Messages)
    .first({ channel, isMain: true, no: { to: upTo } }, { by: 'no', down: true })
  // The second condition lets somebody clear their own unread mark when there is nothing newer to
  // read.
  if (last && (last.no > own.read || own.isMarked)) {
    call.records(Memberships).put({
      ...own,
      id: membershipId(channel, person),
      ...{ read: Math.max(last.no, own.read), place: Math.max(last.place, own.place), isMarked: false },
      ...(hasReceipts(call, conversation) && {
        reads: withProgress(call, own.reads, { after: own.read, to: last.no }),
      }),
      own: call.records(Messages).count({
        ...{ channel, isMain: true, no: { from: last.no + 1 }, author: person, kind: { not: 'system' } },
      }),
    })
    // The mark is stored either way; the setting decides whether others hear of it.
    if (showsReceipts(call, person)) tellOthers(call, conversation, { person, r: last.no })
  }
  // Runs even if the mark didn't move. Notes on main messages up to upTo become read, while notes
  // on thread answers are flagged as passed whatever their number and stay unread.
  for (const { id, message, isPassed } of call.records(Activities).find({ person, isRead: false, channel })) {
    const isMain = call.records(Messages).get(String(message))?.isMain
    if (isMain && message <= upTo) call.records(Activities).change(id, { isRead: true })
    if (!isMain && !isPassed) call.records(Activities).change(id, { isPassed: true })
  }
  // The membership is fetched again because own still holds the state from before the put.
  call.send(person, {
    t: 'chat.read',
    ...{ channelId: channel, upTo, activity: countUnseen(call) },
    unread: unreadIn(call, conversation, membershipOf(call, conversation, person)),
    mentions: call.records(Activities).count({ ...countedMentions(person), channel }),
  })
}

export function markUnread(call: ChangeCall, channel: string) {
  const conversation = needConversation(call, channel)
  const { id: person } = call.me
  const own = membershipOf(call, conversation, person)
  call.records(Memberships).put({ ...own, id: membershipId(channel, person), isMarked: true })
  call.send(person, { t: 'chat.channels' })
}

/** Messages that reached somebody's device. */
export function noteDelivered(call: ChangeCall, person: string, marks: { c: string; upTo: number }[]) {
  for (const { c, upTo } of marks) {
    const conversation = conversationOf(call, c)
    if (!conversation || !isIn(call, conversation, person)) continue
    const own = membershipOf(call, conversation, person)
    // A device can't claim more than the conversation holds: upTo 90 with lastId 80 counts as 80,
    // and is skipped if 80 was already noted.
    const d = Math.min(upTo, conversation.lastId)
    if (d <= own.delivered) continue
    const deliveries = withProgress(call, own.deliveries, { after: own.delivered, to: d })
    call.records(Memberships).put({ ...own, id: membershipId(c, person), delivered: d, deliveries })
    tellOthers(call, conversation, { person, d })
  }
}

/**
 * Older spans drop off, and with them the time at which those messages were reached.
 */
const MOST_KEPT = 30

/**
 * Records one step forward as a span open at its start: going from 10 to 14 adds after 10, to 14,
 * which dates messages 11 to 14. Without a step forward the list stays as it was.
 */
const withProgress = ({ now }: ChangeCall, known: Progress[] = [], { after, to }: Omit<Progress, 'at'>) =>
  to > after ? [...known, { after, to, at: now.toISOString() }].slice(-MOST_KEPT) : known

export const hasReceipts = (call: ReadCall, conversation: Conversation) =>
  membersOf(call, conversation).length <= MOST_WITH_RECEIPTS

function tellOthers(
  call: ChangeCall,
  conversation: Conversation,
  mark: { person: string; d?: number; r?: number },
) {
  if (!hasReceipts(call, conversation)) return
  call.send(
    membersOf(call, conversation).filter(one => one !== mark.person),
    { t: 'chat.receipt', channelId: conversation.id, ...mark },
  )
}

export function tellTyping(call: ChangeCall, channel: string, parentId: number | null) {
  const conversation = needConversation(call, channel)
  const { id: person } = call.me
  if (!isIn(call, conversation, person)) return
  call.send(
    membersOf(call, conversation).filter(one => one !== person),
    {
      t: 'chat.typing',
      ...{ channelId: channel, person, name: everyone(call).nameOf(person) },
      ...(parentId && { parentId }),
    },
  )
}
