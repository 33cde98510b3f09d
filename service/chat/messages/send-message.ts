/*
 * Takes what somebody wrote, checks it and stores it as a message. sendMessage handles what a
 * person sends, with its rights, thread, quote and mentions, and leaves the storing to
 * postMessage, which makes no check of rights itself. postMessage draws the number, binds the
 * files, adds the record, moves the conversation and the author's marks on, counts the answer in
 * its thread, and then tells readers and those concerned. The conversation's count and the place
 * of a message go together, and both leave system messages out.
 */
import { type ChatMessage, type ChatSendPayload, MOST_CALLED } from '../../../model/chat/chat'
import { callsEverybody, messagePreview } from '../../../model/chat/message-text'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { attachFiles, storedFiles } from '../../kernel/files/sent-files'
import { refuse } from '../../kernel/refusal'
import { ownPart, type Rec } from '../../kernel/store/kind'
import {
  Channels,
  type Conversation,
  type LastMessage,
  Memberships,
  membershipId,
  unnamed,
} from '../conversations/channel-records'
import { isIn, membershipOf, membersOf, needConversation } from '../conversations/conversations'
import { openDirect } from '../conversations/open-direct'
import { isChatAdmin } from '../rights'
import { type Message, Messages } from './message-records'
import { messageForAll, seenMessage } from './seen-messages'
import { tellConcerned } from './tell-concerned'
import { tellReaders } from './tell-readers'
import { readersOf, readsMessage, unreadIn } from './who-reads'

/** Posts what somebody wrote. The same sent again answers what was stored the first time. */
export function sendMessage(call: ChangeCall, sent: ChatSendPayload): ChatMessage {
  // The sender is part of the key, so two people whose clients chose the same id don't get each
  // other's message.
  const sentAs = `${call.me.id}:${sent.clientId}`
  const known = call.records(Messages).first({ sentAs })
  // Comes before the checks, so a repeated send is still answered if the channel was archived in
  // between.
  if (known) return seenMessage(call, known)

  const conversation = needConversation(call, sent.to ? openDirect(call, [sent.to]).id : sent.channelId)
  const parent = sent.parentId ? needThread(call, conversation, sent.parentId) : undefined
  // An answer in a thread appears in the main flow only if its writer asked for that.
  const isMain = !parent || sent.alsoChannel
  checkMayWrite(call, conversation, isMain)
  const body = sent.body.trim()
  if (!body && !sent.files.length && !sent.cards.length) refuse('Write something first.')
  // What doesn't fit is treated in two ways: a thread that can't be answered has been refused
  // above, while a quote that isn't found here becomes 0 and the message still goes out. Mentions
  // are reduced to different people who are in the conversation.
  return seenMessage(
    call,
    postMessage(call, conversation, {
      ...{ kind: 'text', body, sentAs, isMain, parent: parent?.no ?? 0 },
      ...{ cards: sent.cards, quote: messageIn(call, conversation, sent.quoteId)?.no ?? 0 },
      files: sent.files.map(id => {
        const [w, h] = sent.dims[id] ?? []
        return { id, w, h, secs: sent.secs[id] }
      }),
      mentions: [...new Set(sent.mentions)].filter(person => isIn(call, conversation, person)),
      mentionAll: isMain && callsEverybody(body) && mayCallEverybody(call, conversation),
      ...(sent.vexo && { vexo: true }),
    }),
  )
}

/** Nobody sees who else got it. */
export function sendToEach(call: ChangeCall, people: string[], body: string, clientId: string) {
  // The person's id is added to the client id because sentAs must differ for each of them;
  // otherwise the second send would be taken for a repeat of the first and post nothing. Repeating
  // the whole call with the same client id finds the stored messages again.
  for (const to of new Set(people))
    sendMessage(call, {
      ...{ channelId: '', to, body, clientId: `${clientId}:${to}`, vexo: true },
      ...{ files: [], secs: {}, dims: {}, cards: [], mentions: [] },
      ...{ quoteId: null, parentId: null, alsoChannel: false },
    })
}

export function checkMayWrite(call: ReadCall, conversation: Conversation, isMain = true) {
  const { archived, auto, name } = conversation
  if (archived) refuse(`#${name} is archived: its history is kept, read only.`)
  if (!isIn(call, conversation, call.me.id)) refuse('Join this channel first.', 'forbidden')
  // Concerns the main flow only, so members can answer in threads, but an answer that is also
  // shown in the channel is refused like a new announcement.
  if (isMain && auto === 'announce' && !isChatAdmin(call))
    refuse('Only owners and People admins post here. Reply in a thread under any announcement.', 'forbidden')
}

function needThread(call: ChangeCall, conversation: Conversation, no: number) {
  const message = messageIn(call, conversation, no)
  // A message with a parent is itself an answer, so threads stay one level deep.
  if (!message || message.parent || message.deleted)
    return refuse('The message that you answer is gone.', 'notfound')
  return message
}

function messageIn(call: ChangeCall, conversation: Conversation, no: number | null) {
  const message = no ? call.records(Messages).get(String(no)) : undefined
  // A number from another conversation or from a part that the caller can't read is treated like
  // one that doesn't exist.
  const isThere = message?.channel === conversation.id && readsMessage(call, conversation, message)
  return isThere ? message : undefined
}

const mayCallEverybody = (call: ChangeCall, conversation: Conversation) =>
  conversation.kind === 'channel' &&
  (isChatAdmin(call) || membersOf(call, conversation).length <= MOST_CALLED)

/**
 * Fields that a caller of postMessage leaves out get these values; what it gives in written wins.
 */
const NOTHING = {
  ...{ isMain: true, parent: 0, body: '', mentions: [], mentionAll: false, quote: 0, cards: [], files: [] },
  ...{ reactions: {}, edited: false, deleted: false, pinnedAt: '', replies: 0, lastReplyAt: '' },
}

/** The one way into a conversation: whoever is in it hears of it, and whom it concerns is told. */
export function postMessage(
  call: ChangeCall,
  conversation: Conversation,
  written: Partial<Message> & Pick<Message, 'kind'>,
): Rec<Message> {
  if (conversation.kind === 'dm' && membersOf(call, conversation).length < 2)
    refuse('Nobody else is in this conversation any more.', 'stale')
  // Drawn before the record exists, because the files are bound to it by this number.
  const no = call.next('chat')
  const { isMain, ...draft } = { ...NOTHING, ...written }
  attachFiles(
    call,
    draft.files.map(({ id }) => id),
    `chat_message:${no}`,
  )
  const files = storedFiles(
    call,
    draft.files.map(({ id }) => id),
  )
  // Numbers the main messages that aren't system ones. With count 12 a text gets place 13, a
  // system message keeps 12, and an answer shown only in its thread gets 0.
  const place = conversation.count + (draft.kind === 'system' ? 0 : 1)
  // The order of the spreads matters: a given sentAs replaces the number used by default, while
  // id, place, channel and author can't be set through written.
  const posted = call.records(Messages).add({
    sentAs: `${no}`,
    ...draft,
    ...{
      id: String(no),
      no,
      isMain,
      place: isMain ? place : 0,
      channel: conversation.id,
      author: call.me.id,
    },
    ...{ fileNames: files.map(({ name }) => name), at: call.now.toISOString() },
  })
  // An answer that stays in its thread changes neither the conversation's last message nor its
  // count.
  if (isMain) moveOn(call, conversation, posted, unnamed(messagePreview(messageForAll(call, posted))))
  if (posted.parent) countReplies(call, posted.parent)
  tellReaders(call, conversation, 'chat.message', posted)
  if (posted.kind !== 'system') tellConcerned(call, conversation, posted)
  return posted
}

/** The conversation ends with it now; who had read everything before has read their own as well. */
function moveOn(
  call: ChangeCall,
  conversation: Conversation,
  { channel, author, no, place, kind }: Message,
  last: LastMessage,
) {
  call.records(Channels).put({ ...ownFields(conversation), count: place, lastId: no, last })
  // A system message becomes the last one of the conversation but leaves the author's marks alone.
  if (kind === 'system') return
  const own = membershipOf(call, conversation, author)
  // Judged by the conversation as it was passed in, without the new message. An author with
  // nothing unread moves up to their own message; otherwise their read mark stays, and own goes up
  // by one, say from 2 to 3, until readUpTo counts it afresh.
  const isUpToDate = !unreadIn(call, conversation, own)
  call.records(Memberships).put({
    ...own,
    id: membershipId(channel, author),
    ...(isUpToDate ? { read: no, place, own: 0, isMarked: false } : { own: own.own + 1 }),
  })
}

function countReplies(call: ChangeCall, parent: number) {
  const messages = call.records(Messages)
  const { channel, replies } = messages.need(String(parent))
  const changed = messages.change(String(parent), {
    replies: replies + 1,
    lastReplyAt: call.now.toISOString(),
  })
  // Uses the record returned by the change, so that the count sent includes this answer.
  tellOfThread(call, channel, changed)
}

export function tellOfThread(call: ChangeCall, channelId: string, first: Message) {
  const { no, replies, lastReplyAt } = first
  // Goes to those who can read the first message of the thread, as readersOf finds them, whether
  // or not they answered in it.
  call.send(readersOf(call, needConversation(call, channelId), first), {
    t: 'chat.thread',
    ...{ channelId, parentId: no, replies, lastReplyAt: lastReplyAt || null },
  })
}

/** Without what only the store counts: it may have been written since. */
export function ownFields(conversation: Conversation): Conversation {
  return ownPart(conversation as Rec<Conversation>)
}
