/*
 * Builds what the chat shows its caller: the conversations with their badges and previews, the
 * archived ones, and the people to talk to. chatStart gathers stored and automatic conversations,
 * and seenChannels turns them into the caller's view, with membership, unread count and rights
 * worked out for that one person. Nothing is written here.
 */
import type { ChatChannel, ChatPerson, ChatStart } from '../../../model/chat/chat'
import { todayBd } from '../../../model/dates'
import { opensMeetings } from '../../connectors'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { approvedLeave } from '../../time'
import { countedMentions, countUnseen } from '../messages/activity'
import { Activities, Messages } from '../messages/message-records'
import { authorOf } from '../messages/seen-messages'
import { readsMessage, unreadIn } from '../messages/who-reads'
import { chats, isAddable, isChatAdmin, mayGroup } from '../rights'
import { Channels, type Conversation, Memberships } from './channel-records'
import { autoConversations, isIn, mayRead, membershipOf, membersOf } from './conversations'

/** Every conversation that the caller is in, and the public channels that they could join. */
export function chatStart(call: ReadCall): ChatStart {
  const { me } = call
  // This includes memberships of channels that they left. A public one still comes through own,
  // since mayRead lets it pass, while a private one falls out there. As open skips all these ids,
  // no channel is listed twice.
  const joined = call
    .records(Memberships)
    .find({ person: me.id })
    .map(({ channel }) => channel)
  const channels = call.records(Channels)
  // Automatic ones are taken out of both stored lists because autoConversations supplies them,
  // with present department names.
  const own = channels.find({ id: { in: joined }, archived: false }).filter(({ auto }) => !auto)
  const open = channels
    .find({ kind: 'channel', private: false, archived: false })
    .filter(({ id, auto }) => !auto && !joined.includes(id))
  const autos = autoConversations(call).filter(conversation => isIn(call, conversation, me.id))
  return {
    me: { id: me.id, name: me.name, admin: isChatAdmin(call), groups: mayGroup(call) },
    channels: seenChannels(call, [...autos, ...own.filter(one => mayRead(call, one)), ...open]),
    activity: countUnseen(call),
    meet: opensMeetings(call),
  }
}

/** Those kept for their history. */
export const archivedChannels = (call: ReadCall) =>
  seenChannels(
    call,
    call
      .records(Channels)
      .find({ archived: true })
      .filter(channel => mayRead(call, channel)),
  )

/** Conversations as the caller sees them. */
function seenChannels(call: ReadCall, conversations: Conversation[]): ChatChannel[] {
  const { me } = call
  // Totals are fetched once for all conversations; one without unread mentions has no entry and
  // shows 0.
  const mentions = new Map(
    call
      .records(Activities)
      .totals(['channel'], { where: countedMentions(me.id) })
      .map(({ channel, count }) => [channel, count]),
  )
  return conversations.map(conversation => {
    const { id, kind, name, about, auto, archived, lastId, last, people } = conversation
    // For somebody who never joined this is a made-up membership with defaults, so public channels
    // can be shown without a record. Their unread count is set to 0 by the member check below.
    const own = membershipOf(call, conversation, me.id)
    const member = isIn(call, conversation, me.id)
    return {
      ...{ id, kind, name, about, archived, lastId },
      ...{ auto: auto || undefined, private: conversation.private, member },
      posting: auto === 'announce' ? 'admins' : undefined,
      canManage: mayManage(call, conversation),
      ...{ starred: own.starred, notify: own.notify, lastRead: own.read },
      others: people.filter(person => person !== me.id),
      members: membersOf(call, conversation).length,
      unread: member ? unreadIn(call, conversation, own) : 0,
      mentions: mentions.get(id) ?? 0,
      last: last && readsLast(call, conversation) ? { ...last, author: authorOf(call, last.by) } : undefined,
    }
  })
}

function readsLast(call: ReadCall, conversation: Conversation) {
  // The message itself is fetched only where privateUpTo is set, as only then may the preview be
  // hidden from some members. Otherwise last is falsy and the preview is shown.
  const last = conversation.privateUpTo && call.records(Messages).get(String(conversation.lastId))
  return !last || readsMessage(call, conversation, last)
}

/** Whoever made a channel looks after it, as do owners and People admins. */
export const mayManage = (call: ReadCall, { kind, by }: Conversation) =>
  kind === 'channel' && (by === call.me.id || isChatAdmin(call))

/** Everybody to talk to, by name. */
export function chatPeople(call: ReadCall): ChatPerson[] {
  const today = todayBd(call.now)
  // Both ends of the range are today, so somebody whose approved leave starts tomorrow isn't away
  // yet.
  const away = new Set(approvedLeave(call, today, today).map(({ personId }) => personId))
  const { list, nameOf } = everyone(call)
  return list.filter(chats).map(({ id, jobTitle, role }) => ({
    ...{ id, name: nameOf(id), title: jobTitle, away: away.has(id) },
    addable: id !== call.me.id && isAddable(call, role),
  }))
}
