import type { ChatChannel, ChatMessage, ChatPerson } from '../../../model/chat/chat'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { givenName, isSameName, joinNames } from '../../../model/names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { refuse } from '../../kernel/refusal'
import { needed, skill, somebody, someText, type Work } from '../../kernel/skill'

const PAGES = 3
const MOST = 4
/** Fewer new ones are read with what stands before them. */
const FEW = 3

const catchUp = skill({
  name: 'chat_catch_up',
  title: 'Read a conversation',
  module: 'chat',
  by: 'chat.messages',
  asked: [
    'Catch me up on {where}',
    'What did I miss in {where}?',
    'Summarise the chat {where}',
    'What did I miss yesterday?',
    'Do I have new messages?',
    'Are there messages for me?',
    'Did anyone write to me?',
    'আমার নতুন মেসেজ আছে?',
  ],
  hears(text) {
    const where = /^Catch me up on (.+?): the main points/s.exec(text)?.[1]
    if (where) return { where }
    return THIS_ONE.test(text) ? { where: 'this' } : undefined
  },
  takes: {
    where: someText(
      'the conversation: "#general", or "my direct messages with Nila Das"; without it, what is unread',
    ),
  },
  async run(work, { where }) {
    if (!where) return unreadOf(work)
    const channel = await conversationCalled(work, where)
    const messages = missedBy(work.me.id, await latestMessages(work, channel.id))
    const [first] = messages
    if (!first) return { text: 'Nothing new was said there.' }

    const told = new Set<ChatMessage>()
    const line = (message: ChatMessage) => {
      told.add(message)
      const seen = work.link(shortDay(dayOfMoment(message.at)), 'chat', {
        c: channel.id,
        m: String(message.id),
      })
      return `- ${givenName(message.author)}: ${quoted(message)} · ${seen}`
    }
    const part = (title: string, found: ChatMessage[]) => {
      const fresh = found.filter(message => !told.has(message)).slice(-MOST)
      return fresh.length ? [`**${title}**`, ...fresh.map(line)] : []
    }
    const others = messages.filter(({ authorId }) => authorId !== work.me.id)
    const names = [...new Set(others.map(({ author }) => givenName(author)))]
    const who = names.length > MOST ? [...names.slice(0, MOST - 1), `${names.length - MOST + 1} more`] : names
    return {
      text: [
        `${plural(messages.length, 'message')} since ${shortDay(dayOfMoment(first.at), true)}${who.length ? `, from ${joinNames(who)}` : ''}.`,
        ...part('Needs you', others.filter(needs(work.me.id, channel))),
        ...part('Decided', messages.filter(isDecision)),
        ...part('Main points', mainPoints(messages)),
      ].join('\n'),
      found: plural(messages.length, 'message'),
      isWritten: true,
    }
  },
})

/** "Summarise this chat", beside an open one. */
const THIS_ONE =
  /^(?:summari[sz]e|sum up|catch me up on|what happened in) (?:this|the) (?:chat|conversation|channel)\W*$/i

/** The conversations with something new, those that name the reader first. */
async function unreadOf(work: Work) {
  const { channels } = await work.ask('chat.boot')
  const people = await work.ask('chat.people')
  const unread = channels
    .filter(({ member, archived, unread }) => member && !archived && unread > 0)
    .toSorted(
      (one, other) =>
        other.mentions - one.mentions || (other.last?.at ?? '').localeCompare(one.last?.at ?? ''),
    )
  const page = work.link('Chat', 'chat')
  if (!unread.length) return { text: `You have read everything in ${page}.` }
  const lineOf = (channel: ChatChannel) => {
    const { id, kind, unread, mentions, last } = channel
    const title = titleOf(channel, people)
    const name = work.link(kind === 'channel' ? `#${title}` : title, 'chat', { c: id })
    const latest =
      last && last.by !== work.me.id && !last.deleted && last.text
        ? `, last ${last.author}: “${cut(last.text)}”`
        : ''
    return `${name}: ${unread} new${mentions ? `, ${mentions} for you` : ''}${latest}`
  }
  return {
    text: ['New for you:', ...pointsOf(unread, lineOf, page)].join('\n'),
    found: plural(unread.length, 'conversation'),
    isWritten: true as const,
  }
}

const titleOf = ({ kind, name, others }: ChatChannel, people: ChatPerson[]) =>
  kind === 'channel'
    ? name
    : others.map(id => people.find(person => person.id === id)?.name ?? 'Former member').join(', ')

async function conversationCalled({ ask, page }: Work, where: string): Promise<ChatChannel> {
  const { channels } = await ask('chat.boot')
  const people = await ask('chat.people')
  const wanted = where.replace(/^(#|my direct messages with |the )/i, '').trim()
  const open = channels.find(({ id }) => id === page.params.c)
  if (wanted === 'this') return open ?? refuse('Open a conversation first, or say its name.', 'notfound')
  const found = channels.filter(channel => isSameName(titleOf(channel, people), wanted))
  // two may be called alike: the one that lies open is meant
  return (
    found.find(({ id }) => id === page.params.c) ??
    found[0] ??
    refuse(`You have no conversation called ${wanted}.`, 'notfound')
  )
}

async function latestMessages({ ask }: Work, channel: string) {
  const messages: ChatMessage[] = []
  for (let page = 0; page < PAGES; page++) {
    const before = messages[0]?.id
    const found = await ask('chat.messages', channel, before ? { before } : {})
    messages.unshift(...found.messages)
    if (!found.older) break
  }
  return messages.filter(({ kind, deleted }) => kind === 'text' && !deleted)
}

/** What came after they last wrote; where that's next to nothing, all that was read. */
function missedBy(me: string, messages: ChatMessage[]) {
  const after = messages.slice(messages.findLastIndex(({ authorId }) => authorId === me) + 1)
  return after.length >= FEW ? after : messages
}

const needs =
  (me: string, { kind, others }: ChatChannel) =>
  ({ mentions, mentionAll, body }: ChatMessage) =>
    mentions.includes(me) || (isQuestion(body) && (mentionAll || (kind === 'dm' && others.length === 1)))

const isQuestion = (text: string) => /[?？]/.test(text)

const isDecision = ({ body }: ChatMessage) => !isQuestion(body) && DECISION.test(body)
const DECISION =
  /\b(decided|agreed|approved|confirmed|final(ly)?|we('| a)re going with|let'?s go with|we will|we'll)\b|সিদ্ধান্ত|ঠিক হল|চূড়ান্ত/i

/** What others reacted to, answered or pinned, what brought a file or record, and what names a day or a figure. */
function mainPoints(messages: ChatMessage[]) {
  const weigh = ({ reactions, replies, pinned, files, cards, body }: ChatMessage) =>
    reactions.length * 2 +
    replies +
    (pinned ? 4 : 0) +
    files.length +
    cards.length +
    (/\d/.test(body) ? 1 : 0) +
    Math.min(body.length / 100, 2)
  const weighty = messages.toSorted((one, other) => weigh(other) - weigh(one)).slice(0, MOST)
  return messages.filter(message => weighty.includes(message))
}

function quoted({ body, files, cards }: ChatMessage) {
  const text = cut(body)
  if (!text) return files[0]?.name ?? (cards.length ? 'a shared record' : 'a file')
  return `“${text}”`
}

function cut(body: string) {
  const text = body.replaceAll(/\s+/g, ' ').replaceAll(/[*`[\]]/g, '')
  return text.length > 160 ? `${text.slice(0, 158).trimEnd()}…` : text
}

const findMessage = skill({
  name: 'chat_find',
  title: 'Search the chat',
  module: 'chat',
  by: 'chat.search',
  asked: [
    'Find the message about {words}',
    'Search the chat for {words}',
    'What did {who} write about {words}?',
    'Who wrote about {words}?',
  ],
  takes: {
    words: needed(someText('words of the message'), 'Which words shall I look for?'),
    who: somebody('who wrote it'),
  },
  async run(work, { words, who }) {
    const found = await work.ask('chat.search', words, who ? { authorId: who.id } : {})
    const page = work.link('Chat', 'chat')
    if (!found.length)
      return {
        text: `No message${who ? ` of ${who.name}` : ''} holds “${words}” that you can see in ${page}.`,
      }
    const lineOf = (message: ChatMessage) => {
      const { id, channelId, author, at } = message
      const seen = work.link(shortDay(dayOfMoment(at)), 'chat', { c: channelId, m: String(id) })
      return `${author}: ${quoted(message)} · ${seen}`
    }
    return {
      text: pointsOf(found, lineOf, page).join('\n'),
      found: plural(found.length, 'message'),
      isWritten: true,
    }
  },
})

const fromSomebody = skill({
  name: 'chat_with',
  title: 'Read what you wrote each other',
  module: 'chat',
  by: 'chat.messages',
  asked: ['What did {who} write to me?', 'What did I write to {who}?', 'Show my messages with {who}'],
  takes: { who: needed(somebody('the other one'), 'With whom?') },
  async run(work, { who }) {
    const { channels } = await work.ask('chat.boot')
    const direct = channels.find(({ kind, others }) => kind === 'dm' && others.join() === who.id)
    const messages = direct ? (await latestMessages(work, direct.id)).slice(-LATEST) : []
    if (!direct || !messages.length) return { text: `You and ${who.name} have written no direct messages.` }
    return {
      text: [
        `The latest with ${work.link(who.name, 'chat', { c: direct.id })}:`,
        ...messages.map(message => `- ${givenName(message.author)}: ${quoted(message)}`),
      ].join('\n'),
      found: plural(messages.length, 'message'),
      isWritten: true,
    }
  },
})

const LATEST = 8

export const readingSkills = [catchUp, findMessage, fromSomebody]
