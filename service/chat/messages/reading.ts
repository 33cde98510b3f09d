import { MOST_WITH_RECEIPTS } from '../../../model/chat/chat'
import type { ChangeCall } from '../../kernel/call'
import { everyone } from '../../people'
import { type Conversation, Memberships, membershipId } from '../conversations/channel-records'
import {
  conversationOf,
  isIn,
  membershipOf,
  membersOf,
  needConversation,
  unreadIn,
} from '../conversations/conversations'
import { countUnseen } from './activity'
import { Activities, Messages } from './message-records'
import { showsReceipts } from './settings'

/** Whoever reads a conversation has seen what concerned them in it; answers in threads wait until those are read. */
export function readUpTo(call: ChangeCall, channel: string, upTo: number) {
  const conversation = needConversation(call, channel)
  const { id: person } = call.me
  if (!isIn(call, conversation, person)) return
  const own = membershipOf(call, conversation, person)
  const last = call
    .records(Messages)
    .first({ channel, isMain: true, no: { to: upTo } }, { by: 'no', down: true })
  if (last && (last.no > own.read || own.isMarked)) {
    call.records(Memberships).put({
      ...own,
      id: membershipId(channel, person),
      ...{ read: Math.max(last.no, own.read), place: Math.max(last.place, own.place), isMarked: false },
      own: call.records(Messages).count({
        ...{ channel, isMain: true, no: { from: last.no + 1 }, author: person, kind: { not: 'system' } },
      }),
    })
    if (showsReceipts(call, person)) tellOthers(call, conversation, { r: last.no })
  }
  for (const { id, message } of call.records(Activities).find({ person, isRead: false, channel }))
    if (message <= upTo && call.records(Messages).get(String(message))?.isMain)
      call.records(Activities).change(id, { isRead: true })
  call.send(person, {
    t: 'chat.read',
    ...{ channelId: channel, upTo, activity: countUnseen(call) },
    unread: unreadIn(conversation, membershipOf(call, conversation, person)),
    mentions: call.records(Activities).count({ person, isRead: false, channel, kind: 'mention' }),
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
export function noteDelivered(call: ChangeCall, marks: { c: string; upTo: number }[]) {
  const { id: person } = call.me
  for (const { c, upTo } of marks) {
    const conversation = conversationOf(call, c)
    if (!conversation || !isIn(call, conversation, person)) continue
    const own = membershipOf(call, conversation, person)
    const d = Math.min(upTo, conversation.lastId)
    if (d <= own.delivered) continue
    call.records(Memberships).put({ ...own, id: membershipId(c, person), delivered: d })
    tellOthers(call, conversation, { d })
  }
}

function tellOthers(call: ChangeCall, conversation: Conversation, mark: { d?: number; r?: number }) {
  const { id: person } = call.me
  const members = membersOf(call, conversation)
  if (members.length > MOST_WITH_RECEIPTS) return
  call.send(
    members.filter(one => one !== person),
    { t: 'chat.receipt', channelId: conversation.id, person, ...mark },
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
