/*
 * Creates, edits and archives channels, moves people in and out of them, and stores each person's
 * own preferences. Most changes run in one order: fetch the conversation and check the rights,
 * write to Channels or Memberships, post a system message where the others should read of it, and
 * send an event last. The checks rely on refuse not returning, so what follows them can take the
 * right or the value for granted. Events carry a hint or a head count, and the records hold the
 * actual state.
 */
import type { NotifyLevel } from '../../../model/chat/chat'
import { joinNames } from '../../../model/names'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { lookOf } from '../../kernel/look-of'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { ownFields, postMessage } from '../messages/send-message'
import { isChatAdmin, mayGroup } from '../rights'
import { Channels, type Conversation, Memberships, membershipId } from './channel-records'
import {
  autoConversations,
  conversationOf,
  departmentChannel,
  isIn,
  membershipOf,
  membersOf,
  needConversation,
  newChannel,
} from './conversations'
import { keepManaged } from './keep-managed'
import { checkAddable, join } from './open-direct'
import { mayManage } from './seen-channels'

interface NewChannel {
  name: string
  about: string
  private: boolean
  members: string[]
}

export function createChannel(call: ChangeCall, { members, ...channel }: NewChannel) {
  if (!mayGroup(call)) refuse('Managers start channels. Ask yours for one.', 'forbidden')
  const name = freeName(call, channel.name)
  // Checked before anything is written, as are the right to group and the name.
  checkAddable(call, members)
  // Drawn here and not left to the store, because peopleKey needs the same value. That key is
  // unique among all conversations, and a channel has no fixed set of people to build it from.
  const id = randomText()
  const made = call.records(Channels).add({
    ...newChannel({ ...channel, name, kind: 'channel', by: call.me.id }),
    ...{ id, peopleKey: id },
  })
  // The set lets the creator join once even if members names them too, or names somebody twice.
  for (const person of new Set([call.me.id, ...members])) join(call, made, person)
  postMessage(call, made, { kind: 'system', body: 'started this channel' })
  tellMembers(call, made)
  return { id }
}

/** Two channels of one name would be taken for each other. */
function freeName(call: ChangeCall, typed: string, own = '') {
  // Takes off outer spaces and one leading hash, so " # Sales" becomes "Sales".
  const name = typed.trim().replace(/^#\s*/, '')
  const look = lookOf(name)
  if (!look) refuse('Give the channel a name.')
  // Private and archived channels are left out, so their names don't count as taken here.
  const others = [
    ...call.records(Channels).find({ kind: 'channel', private: false, archived: false }),
    ...autoConversations(call),
  ]
  // A channel being renamed passes its own id, so that it doesn't clash with itself when the new
  // name has the same look as the old.
  const taken = others.find(channel => channel.id !== own && lookOf(channel.name) === look)
  if (taken) refuse(`There is a channel called #${taken.name} already. Open it, or choose another name.`)
  return name
}

/**
 * A field left undefined stays as it is.
 */
interface ChannelChange {
  id: string
  name?: string | undefined
  about?: string | undefined
  private?: boolean | undefined
}

export function updateChannel(call: ChangeCall, { id, ...change }: ChannelChange) {
  const channel = needManaged(call, id)
  // Merely sending a name or privacy is refused here, even an unchanged one; about can still be
  // edited.
  if (channel.auto && (change.name !== undefined || change.private !== undefined))
    refuse(`#${channel.name} keeps its name and its readers.`)
  // Sending the present name back is no rename: it skips the search for a clash and posts nothing.
  const renamed = change.name !== undefined && change.name.trim() !== channel.name
  const name = renamed ? freeName(call, change.name ?? '', id) : channel.name
  // An empty text clears the description, since only undefined falls back to the old one.
  const about = change.about?.trim() ?? channel.about
  const changed = { ...ownFields(channel), name, about, private: change.private ?? channel.private }
  call.records(Channels).put(changed)
  keepManaged(call, changed)
  if (renamed) postMessage(call, changed, { kind: 'system', body: `renamed the channel to #${name}` })
  // Compares the record from before the change with the new one. It comes after the rename
  // message, so that message still belongs to the private past.
  if (channel.private && !changed.private) keepPrivatePast(call, id)
  tellMembers(call, channel)
}

/** Whoever wrote in private did so for those who were there. */
function keepPrivatePast(call: ChangeCall, id: string) {
  const channels = call.records(Channels)
  // Reads the record afresh, because the update and perhaps a rename message came before.
  const { no } = postMessage(call, channels.need(id), {
    ...{ kind: 'system', body: 'made this channel public: whoever comes now reads it from here on' },
  })
  // If the notice is number 41, privateUpTo becomes 40: newcomers can read the notice itself but
  // nothing before it.
  channels.change(id, { privateUpTo: no - 1 })
}

export function archiveChannel(call: ChangeCall, id: string, archived: boolean) {
  const channel = needManaged(call, id)
  if (channel.auto) refuse(`#${channel.name} stays open.`)
  call.records(Channels).change(id, { archived })
  tellMembers(call, channel)
}

function needManaged(call: ChangeCall, id: string) {
  const channel = needConversation(call, id)
  if (!mayManage(call, channel)) refuse('Whoever made this channel looks after it.', 'forbidden')
  return channel
}

export function changeMembers(call: ChangeCall, id: string, add: string[], remove: string[]) {
  const channel = needJoinable(call, id)
  if (add.length) {
    // Adding takes the right to group, and also being in the channel or being a chat admin.
    // Removing asks for needManaged instead.
    if (!mayGroup(call) || !(isIn(call, channel, call.me.id) || isChatAdmin(call)))
      refuse('Managers add people to the channels that they are in.', 'forbidden')
    checkAddable(call, add)
    for (const person of add) join(call, channel, person)
    const { nameOf } = everyone(call)
    postMessage(call, channel, { kind: 'system', body: `added ${joinNames(add.map(nameOf))}` })
  }
  if (remove.length) {
    needManaged(call, id)
    for (const person of remove) leave(call, channel, person)
  }
  tellWhoIsIn(call, channel, { joined: add, left: remove })
}

export function joinChannel(call: ChangeCall, id: string) {
  const channel = needJoinable(call, id)
  // Comes before the check for private, so that a member who joins again gets silence and not a
  // refusal.
  if (isIn(call, channel, call.me.id)) return
  if (channel.private) refuse('Somebody in this channel adds you.', 'forbidden')
  join(call, channel, call.me.id)
  postMessage(call, channel, { kind: 'system', body: 'joined' })
  tellWhoIsIn(call, channel, { joined: [call.me.id], left: [] })
}

export function leaveChannel(call: ChangeCall, id: string) {
  const channel = needJoinable(call, id)
  leave(call, channel, call.me.id)
  tellWhoIsIn(call, channel, { joined: [], left: [call.me.id] })
}

function leave(call: ChangeCall, conversation: Conversation, person: string) {
  const membership = membershipId(conversation.id, person)
  // Without a record, or with one that has already left, nothing happens, so leftAt keeps its
  // first value.
  if (!call.records(Memberships).get(membership)?.joined) return
  // The record stays, with its preferences and reading place, and leftAt marks the last message at
  // the time of leaving.
  call.records(Memberships).change(membership, { joined: false, leftAt: conversation.lastId })
  keepManaged(call, conversation)
}

/** Whoever is in a direct message or a department stays in it. */
function needJoinable(call: ChangeCall, id: string) {
  // An archived channel refuses leaving as well as joining, since both come through here.
  const channel = needConversation(call, id)
  if (channel.kind === 'dm') refuse('Start a new message with the people you want.')
  if (channel.auto) refuse(`#${channel.name} fills itself.`)
  if (channel.archived) refuse(`#${channel.name} is archived. Bring it back first.`)
  return channel
}

export function setPreferences(
  call: ChangeCall,
  id: string,
  prefs: { notify?: NotifyLevel | undefined; starred?: boolean | undefined },
) {
  const own = membershipOf(call, needConversation(call, id), call.me.id)
  // The defaults apply only to undefined, so starred: false does remove the star.
  const { notify = own.notify, starred = own.starred } = prefs
  call.records(Memberships).put({ ...own, id: membershipId(id, call.me.id), notify, starred })
  call.send(call.me.id, { t: 'chat.channels' })
}

const tellMembers = (call: ChangeCall, conversation: Conversation) =>
  call.send(membersOf(call, conversation), { t: 'chat.channels' })

/** Only those who came or went have other conversations now; thousands of others needn't read theirs again. */
function tellWhoIsIn(
  call: ChangeCall,
  conversation: Conversation,
  { joined, left }: { joined: string[]; left: string[] },
) {
  // Read after the change, so call this once the joins and leaves are written. If two join a
  // channel of five, those five hear of 7 members and the two newcomers get chat.channels instead.
  const members = membersOf(call, conversation)
  const others = members.filter(person => !joined.includes(person))
  call.send([...joined, ...left], { t: 'chat.channels' })
  call.send(others, {
    t: 'chat.members',
    ...{ channelId: conversation.id, members: members.length, joined, left },
  })
}

/** What was said in a department outlives it, for those who were in it to read. */
export function keepHistory(call: ChangeCall, department: string) {
  const conversation = conversationOf(call, departmentChannel(department))
  // A department where nothing was said leaves no archive behind.
  if (!conversation?.count) return
  // Must come before the put below, which cuts the tie to the department that its membership
  // follows from.
  const people = membersOf(call, conversation)
  const kept: Conversation = { ...ownFields(conversation), auto: '', department: '', archived: true }
  call.records(Channels).put(kept)
  // As an ordinary channel it goes by membership records, so each former member needs one.
  for (const person of people) join(call, kept, person)
  call.send(people, { t: 'chat.channels' })
}

/** Whoever leaves the company is in none of its channels when they come back. */
export function leaveAll(call: ChangeCall, person: string) {
  for (const { channel, joined } of call.records(Memberships).find({ person }))
    if (joined) leave(call, call.records(Channels).need(channel), person)
}
