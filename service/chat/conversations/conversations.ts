/*
 * Decides which conversations exist, who is in them and how far somebody has read them.
 * Conversations come from two sources: stored Channels records, and automatic ones built anew on
 * each call and overlaid with whatever is stored under the same id. Membership of automatic ones
 * follows from the people records, that of direct messages from their people list, and that of
 * other channels from Memberships. Checks for one person go through isIn, lists through membersOf,
 * so a change to one of these rules has to be made in both.
 */
import { addDays, dayBegins } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuseUnseen } from '../../kernel/refusal'
import { departmentNames, everyone, People } from '../../people'
import { Messages } from '../messages/message-records'
import { chats } from '../rights'
import {
  type Channel,
  Channels,
  type Conversation,
  type Membership,
  Memberships,
  membershipId,
} from './channel-records'

/**
 * The spread in newChannel is shallow, so channels made without people share this one empty array;
 * replace it, don't push to it. peopleKey is left out because each caller derives it differently.
 */
const EMPTY = {
  ...{ kind: 'channel', auto: '', department: '', name: '', about: '', private: false, archived: false },
  ...{ by: '', people: [], count: 0, lastId: 0, last: null },
} satisfies Omit<Channel, 'peopleKey'>

export const newChannel = (channel: Partial<Channel>): Omit<Channel, 'peopleKey'> => ({
  ...EMPTY,
  ...channel,
})

/**
 * The conversations that nobody makes: everybody's, the announcements and one for each department. They are written down
 * with what first happens in them.
 */
function autoChannels(call: ReadCall): Conversation[] {
  // An automatic channel has no people to build a key from, so its own id serves as peopleKey.
  const auto = (id: string, channel: Partial<Channel>) => ({ ...newChannel(channel), id, peopleKey: id })
  return [
    auto('general', { auto: 'general', name: 'General' }),
    auto('announce', { auto: 'announce', name: 'Announcements' }),
    ...[...departmentNames(call)].map(([id, name]) =>
      auto(departmentChannel(id), { auto: 'dept', department: id, name, private: true }),
    ),
  ]
}

/**
 * Stored records are matched to departments by this id, so another format would cut existing ones
 * off from their department. Department "7" gives "dept-7".
 */
export const departmentChannel = (department: string) => `dept-${department}`

export function conversationOf(call: ReadCall, id: string): Conversation | undefined {
  const known = call.records(Channels).get(id)
  // Only a stored record with an empty auto is taken as it is. Everything else is looked up among
  // the automatic ones, so a department that is gone gives undefined even if its record remains,
  // as does an unknown id.
  return known?.auto === '' ? known : autoConversations(call, [id])[0]
}

/** As they stand now: departments are renamed, and go. */
export function autoConversations(call: ReadCall, ids?: string[]): Conversation[] {
  const autos = autoChannels(call).filter(({ id }) => !ids || ids.includes(id))
  const known = new Map(
    call
      .records(Channels)
      .find({ id: { in: autos.map(({ id }) => id) } })
      .map(channel => [channel.id, channel]),
  )
  // Order matters: defaults first, then the stored record with its counts and last message, then
  // the department's present name over the stored one. General and Announcements keep a stored
  // name.
  return autos.map(auto => ({
    ...auto,
    ...known.get(auto.id),
    ...(auto.auto === 'dept' && { name: auto.name }),
  }))
}

/** One that the caller may read. */
export function needConversation(call: ReadCall, id: string): Conversation {
  const conversation = conversationOf(call, id)
  // A conversation that doesn't exist and one that the caller may not read end in the same
  // refusal, so the answer doesn't tell them apart.
  return conversation && mayRead(call, conversation) ? conversation : refuseUnseen()
}

/** Everybody may look into a public channel before they join it. */
export const mayRead = (call: ReadCall, conversation: Conversation, person = call.me.id) =>
  (conversation.kind === 'channel' && !conversation.private) || isIn(call, conversation, person)

export function isIn(call: ReadCall, { id, kind, auto, department, people }: Conversation, person: string) {
  const somebody = everyone(call).byId.get(person)
  // Comes before all other cases: whoever may not chat is in nothing, even if a direct message or
  // a membership still lists them.
  if (!somebody || !chats(somebody)) return false
  if (kind === 'dm') return people.includes(person)
  if (auto === 'dept') return somebody.departmentIds.includes(department)
  return Boolean(auto) || Boolean(call.records(Memberships).get(membershipId(id, person))?.joined)
}

/** Who is in it now. */
export function membersOf(call: ReadCall, { id, kind, auto, department, people }: Conversation): string[] {
  if (auto === 'dept') return whoChats(call).inDepartment.get(department) ?? []
  if (auto) return whoChats(call).everybody
  const { byId } = everyone(call)
  const joined =
    kind === 'dm'
      ? people
      : call
          .records(Memberships)
          .find({ channel: id, joined: true })
          .map(({ person }) => person)
  // Neither a people list nor a joined membership is proof of being here now, so those who are
  // gone or may no longer chat are dropped from the result, not from the records.
  return joined.filter(id => {
    const person = byId.get(id)
    return person && chats(person)
  })
}

/** Asked for with every message, and whenever somebody types. */
const whoChats = keptWhile([People], call => {
  const everybody: string[] = []
  const inDepartment = new Map<string, string[]>()
  for (const { id, departmentIds } of everyone(call).list.filter(chats)) {
    everybody.push(id)
    for (const department of departmentIds) {
      // Somebody in two departments stands in both lists, but once in everybody.
      const others = inDepartment.get(department)
      if (others) others.push(id)
      else inDepartment.set(department, [id])
    }
  }
  return { everybody, inDepartment }
})

/** What a conversation is to somebody; what was said before they came, or while they were gone, isn't news to them. */
export function membershipOf(call: ReadCall, conversation: Conversation, person: string): Membership {
  const { id: channel } = conversation
  const known = call.records(Memberships).get(membershipId(channel, person))
  // A stored membership stands as it is unless the person has former stays. For those who came
  // back, the later of the stored reading place and the one from readBefore counts.
  if (known && !everyone(call).byId.get(person)?.formerStays.length) return known
  const before = readBefore(call, conversation, person)
  if (known) return before.read > known.read ? { ...known, ...before, own: 0 } : known
  return {
    ...{ channel, person, joined: false, notify: 'default', starred: false, own: 0, delivered: 0 },
    ...{ ...before, isMarked: false },
  }
}

function readBefore(call: ReadCall, { id, count, lastId, auto, department }: Conversation, person: string) {
  const somebody = everyone(call).byId.get(person)
  const since = somebody && (auto === 'dept' ? inDepartmentSince(somebody, department) : somebody.startDate)
  // Zero means that nothing counts as read: for an empty conversation, one that isn't automatic,
  // or somebody unknown.
  if (!count || !auto || !since) return { read: 0, place: 0 }
  const first = call
    .records(Messages)
    .first({ channel: id, isMain: true, at: { from: dayBegins(since) } }, { by: 'at' })
  // The place just before the first message since that day: if it has no 41 and place 12, the
  // result is read 40 and place 11, so 41 is the first news. Without such a message, everything
  // counts as read.
  return first ? { read: first.no - 1, place: first.place - 1 } : { read: lastId, place: count }
}

function inDepartmentSince({ startDate, formerPositions = [] }: Person, department: string) {
  // Relies on formerPositions running from oldest to newest. If the last position outside the
  // department ended on a Friday, membership counts from Saturday; one that ended before startDate
  // is ignored.
  const elsewhere = formerPositions.findLast(({ departmentIds }) => !departmentIds.includes(department))
  return elsewhere && elsewhere.to >= startDate ? addDays(elsewhere.to, 1) : startDate
}
