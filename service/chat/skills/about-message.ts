/*
 * Explains one message to the person who asks: what it says, what was shared with it, what was
 * answered and what came after it, and whether it still waits for them. It goes through the same
 * methods as a page, with the thread first, as that gives both the message and its answers. Parts
 * with nothing in them leave out their title too.
 */
import type { ChatMessage } from '../../../model/chat/chat'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { givenName } from '../../../model/names'
import { refuse } from '../../kernel/refusal'
import { needed, skill, someRecord, type Work } from '../../kernel/skill'
import { needs } from './catch-up'
import { quoted } from './quoted'

const MOST = 3
const WHOLE = 4_000

/** For "Ask Vexo about this" beside a message, which hands over no more than its id and first words. */
export const aboutMessage = skill({
  name: 'chat_message',
  title: 'Read a message',
  module: 'chat',
  by: 'chat.thread',
  asked: [
    'What should I know or do about this chat message?',
    'What does this message mean?',
    'Did anybody answer this message?',
  ],
  // The empty object takes the question without naming a message; the record has to come from the
  // page.
  hears: text => (/^what should i know or do about this chat message\b/i.test(text) ? {} : undefined),
  takes: {
    record: needed(
      someRecord('the chat message'),
      'Which message? Choose “Ask Vexo about this” beside it, and ask again.',
    ),
  },
  async run(work, { record }) {
    if (record.source !== 'chat')
      return refuse('Choose “Ask Vexo about this” beside a message first.', 'notfound')
    // Here root is the message that was asked about, even if it is itself an answer in a thread
    // and has a parentId.
    const { root: message, replies } = await work.ask('chat.thread', Number(record.id))
    if (message.deleted) return { text: 'That message was deleted.' }

    const { channelId, author, authorId, at, parentId } = message
    const { channels } = await work.ask('chat.boot')
    const channel = channels.find(({ id }) => id === channelId)
    const cards = message.cards.length ? await work.ask('chat.cards', message.cards) : []
    const answers = replies.filter(({ deleted }) => !deleted)
    const next = await writtenAfter(work, message)

    const isOwn = (one: ChatMessage) => one.authorId === work.me.id
    // A message waits if it needs the reader and they wrote neither it, nor an answer, nor
    // anything among what came after it.
    const waits =
      channel && needs(work.me.id, channel)(message) && ![message, ...answers, ...next].some(isOwn)
    const day = work.link(shortDay(dayOfMoment(at), true), 'chat', {
      ...{ c: channelId, m: record.id },
      ...(parentId && { t: String(parentId) }),
    })
    const place = channel?.kind === 'channel' ? ` in #${channel.name}` : ''
    const part = (title: string, lines: string[]) => (lines.length ? [`**${title}**`, ...lines] : [])
    return {
      text: [
        `${authorId === work.me.id ? 'You' : author} wrote on ${day}${place}: ${quoted(message, WHOLE)}`,
        ...(waits ? ['**You have not answered yet.**'] : []),
        ...part(
          'Shared with it',
          cards.map(({ title, status }) => `- ${title}${status ? `: ${status.word}` : ''}`),
        ),
        ...part('Answers', answers.slice(-MOST).map(line)),
        ...part('Written after it', next.slice(0, MOST).map(line)),
      ].join('\n'),
      found: '1 message',
      isWritten: true,
    }
  },
})

/** In the thread where it stands, else in the conversation. */
async function writtenAfter({ ask }: Work, { id: after, channelId, parentId }: ChatMessage) {
  // A thread is read and cut here by number, while a conversation is asked for what comes after.
  const { messages } = parentId
    ? { messages: (await ask('chat.thread', parentId)).replies.filter(({ id }) => id > after) }
    : await ask('chat.messages', channelId, { after })
  // In the conversation, answers from threads that were also posted there are left out; in a
  // thread they are what is wanted.
  return messages.filter(one => one.kind === 'text' && !one.deleted && (parentId || !one.parentId))
}

const line = (message: ChatMessage) => `- ${givenName(message.author)}: ${quoted(message)}`
