/*
 * Changes messages that were already sent: editing, deleting, reacting, pinning and saving. Most
 * of these start with needOpen, which finds message and conversation and refuses what is deleted
 * or closed to the caller. They then change the record and send the news to its readers. Where the
 * changed message is the conversation's last, keepPreview also renews the preview kept on the
 * channel.
 */
import type { ChatMessage, ChatReaction, Reaction } from '../../../model/chat/chat'
import { messagePreview } from '../../../model/chat/message-text'
import type { ChangeCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { forgetTold } from '../../notify'
import { Channels, type Conversation, unnamed } from '../conversations/channel-records'
import { isIn, needConversation } from '../conversations/conversations'
import { isChatAdmin } from '../rights'
import { Activities, type Message, Messages, SavedMessages } from './message-records'
import { needMessage } from './read-messages'
import { messageForAll, reactionsOf, seenMessage } from './seen-messages'
import { checkMayWrite, tellOfThread } from './send-message'
import { linkToMessage, tellOfEdit } from './tell-concerned'
import { tellReaders } from './tell-readers'
import { readersOf } from './who-reads'

export function editMessage(call: ChangeCall, no: number, text: string, mentions: string[]): ChatMessage {
  const { conversation, message } = needOpen(call, no)
  if (message.author !== call.me.id || message.kind !== 'text')
    refuse('Only whoever wrote a message can change it.', 'forbidden')
  // an announcement is changed only by those who still make them
  checkMayWrite(call, conversation, message.isMain)
  const body = text.trim()
  // Empty text is fine as long as a file or a card remains.
  if (!body && !message.files.length && !message.cards.length)
    refuse('Write something, or delete the message instead.')
  // Mentions are reduced to one each, and people who aren't in the conversation are left out
  // without an error.
  const edited = call.records(Messages).change(message.id, {
    ...{ body, edited: true },
    mentions: [...new Set(mentions)].filter(person => isIn(call, conversation, person)),
  })
  tellChanged(call, conversation, edited)
  // Compared with the message as it was read before the change, so only new names are told: from a
  // and b to b and c tells c alone.
  const named = edited.mentions.filter(person => !message.mentions.includes(person))
  tellOfEdit(call, edited, named)
  return seenMessage(call, edited)
}

/** Its place stays, so that answers still make sense; what it said goes, with its files. */
export function deleteMessage(call: ChangeCall, no: number) {
  // Doesn't use needOpen, which would ask for the right to write and refuse a message that is
  // already deleted.
  const message = needMessage(call, no)
  const conversation = needConversation(call, message.channel)
  const isAdmin = isChatAdmin(call) && conversation.kind === 'channel'
  if (message.author !== call.me.id && !isAdmin)
    refuse('Only whoever wrote a message can delete it.', 'forbidden')
  if (message.kind === 'system') refuse('This line says what was done here, so it stays.', 'forbidden')
  // Deleting twice does nothing the second time; otherwise the thread would lose a reply from its
  // count twice.
  if (message.deleted) return
  // Takes the file ids from the message as it was, since the change below empties the list.
  for (const { id } of message.files) dropFile(call, id)
  // Removes what told people of this message, so that it no longer counts as unseen for them.
  for (const { id } of call.records(Activities).find({ message: no })) call.records(Activities).remove(id)
  const deleted = call.records(Messages).change(message.id, {
    ...{ deleted: true, body: '', files: [], fileNames: [], cards: [], reactions: {}, pinnedAt: '' },
  })
  if (message.parent) uncountReply(call, message.parent)
  keepPreview(call, conversation, deleted)
  forgetTold(call, linkToMessage(message))
  call.send(readersOf(call, conversation, message), { t: 'chat.delete', channelId: conversation.id, id: no })
}

function uncountReply(call: ChangeCall, parent: number) {
  const { id, channel, replies } = call.records(Messages).need(String(parent))
  // With 3 replies the first message goes to 2, and the changed record is what the thread's
  // readers are told of.
  tellOfThread(call, channel, call.records(Messages).change(id, { replies: replies - 1 }))
}

export function tellChanged(call: ChangeCall, conversation: Conversation, message: Rec<Message>) {
  keepPreview(call, conversation, message)
  tellReaders(call, conversation, 'chat.update', message)
}

function keepPreview(call: ChangeCall, { id, lastId }: Conversation, message: Rec<Message>) {
  // With lastId 57, a change to message 56 leaves the preview alone.
  if (message.no === lastId)
    call.records(Channels).change(id, { last: unnamed(messagePreview(messageForAll(call, message))) })
}

export function react(call: ChangeCall, no: number, emoji: Reaction, on: boolean): ChatReaction[] {
  const { conversation, message } = needOpen(call, no)
  const { id: person } = call.me
  // Taking the caller out first makes this repeatable: reacting twice still leaves one entry, and
  // taking back a reaction that isn't there changes nothing.
  const others = (message.reactions[emoji] ?? []).filter(one => one !== person)
  const people = on ? [...others, person] : others
  const reactions = { ...message.reactions, [emoji]: people }
  // An emoji that nobody uses any more loses its key instead of keeping an empty list. The copy
  // above leaves message.reactions untouched.
  if (!people.length) delete reactions[emoji]
  const changed = call.records(Messages).change(message.id, { reactions })
  call.send(readersOf(call, conversation, message), {
    t: 'chat.react',
    ...{ channelId: conversation.id, id: no, by: person, reactions: reactionsOf(call, changed) },
  })
  // Only the answer to the caller is worked out for them; what is sent to all readers names nobody
  // in particular.
  return reactionsOf(call, changed, person)
}

export function pinMessage(call: ChangeCall, no: number, on: boolean) {
  const { conversation, message } = needOpen(call, no)
  // needOpen asks only for what an answer in a thread needs. Pinning concerns the whole
  // conversation, so the check runs again without that allowance.
  checkMayWrite(call, conversation)
  call.records(Messages).change(message.id, { pinnedAt: on ? call.now.toISOString() : '' })
  call.send(readersOf(call, conversation, message), { t: 'chat.pin', channelId: conversation.id, id: no, on })
}

/** For oneself; also from a conversation that is only read. */
export function saveMessage(call: ChangeCall, no: number, on: boolean) {
  needMessage(call, no)
  const { id: person } = call.me
  // One record for each person and message, so saving again only renews its time.
  const id = `${person}:${no}`
  const saved = call.records(SavedMessages)
  if (on) saved.put({ id, person, message: no, at: call.now.toISOString() })
  else if (saved.get(id)) saved.remove(id)
}

/** A message that still stands, in a conversation that the caller is in and that isn't archived. */
function needOpen(call: ChangeCall, no: number) {
  const message = needMessage(call, no)
  const conversation = needConversation(call, message.channel)
  // whoever may only answer in threads may still react
  checkMayWrite(call, conversation, false)
  if (message.deleted) refuse('This message was deleted.', 'stale')
  return { conversation, message }
}
