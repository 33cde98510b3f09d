/*
 * Sums up conversations for the person who asks, in one of three ways. If a conversation is named,
 * its latest messages are sorted into what needs the reader, what was decided and the main points.
 * If only a time is named, it lists who wrote then; with neither, it lists what is unread. Nothing
 * here calls a language model: patterns and weights choose the messages, which are then quoted.
 * The test for what needs the reader is also used for the question about a single message.
 */
import type { ChatChannel, ChatMessage } from '../../../model/chat/chat'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { givenName, joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { pastDays, skill, someText, type Work } from '../../kernel/skill'
import { conversationCalled, latestMessages, titleOf } from './conversations'
import { quoted, SHORT } from './quoted'

/**
 * Limits both the messages under one title and the names in the first line.
 */
const MOST = 4
/** Fewer new ones are read with what stands before them. */
const FEW = 3

export const catchUp = skill({
  name: 'chat_catch_up',
  title: 'Read a conversation',
  module: 'chat',
  by: 'chat.messages',
  asked: [
    'Catch me up on {where}',
    'What did I miss in {where}?',
    'Summarise the chat {where}',
    'Summarise the {where} chat',
    'Summarise what people wrote in {where}',
    'What did I miss yesterday?',
    'Do I have new messages?',
    'Are there messages for me?',
    'Did anyone write to me?',
    'আমার নতুন মেসেজ আছে?',
    'আমাকে কে মেসেজ দিয়েছে?',
    'Who wrote to me?',
    'Is there anything new in the chat?',
    'What did they write in {where}?',
    'আমাকে কেউ কিছু লিখেছে?',
    'আমার কোনো মেসেজ এসেছে?',
    'Did I get any messages?',
    'কেউ কি আমাকে কিছু বলেছে?',
    'Do I have unread messages?',
    'কে আমাকে মেসেজ দিয়েছে?',
  ],
  // "Catch me up on #general: the main points" gives "#general". A question about "this chat"
  // gives the word "this", which conversationCalled has to resolve.
  hears(text) {
    const where = /^Catch me up on (.+?): the main points/s.exec(text)?.[1]
    if (where) return { where }
    return THIS_ONE.test(text) ? { where: 'this' } : undefined
  },
  takes: {
    where: someText(
      'the conversation: "#general", or "my direct messages with Nila Das"; without it, what is unread',
    ),
    when: pastDays('only what was written then'),
  },
  // A named conversation goes before a time: with both, the time narrows down the messages of that
  // conversation.
  async run(work, { where, when }) {
    if (!where) return when ? writtenThen(work, when) : unreadOf(work)
    const channel = await conversationCalled(work, where)
    const latest = await latestMessages(work, channel.id)
    const messages = when ? latest.filter(isOf(when)) : missedBy(work.me.id, latest)
    const [first] = messages
    if (!first)
      return { text: when ? `Nothing was written there ${when.label}.` : 'Nothing new was said there.' }

    // Holds what was already shown, so that no message stands under two titles. The parts are made
    // in the order of the list below, so the first title that fits gets the message.
    const told = new Set<ChatMessage>()
    const line = (message: ChatMessage) => {
      told.add(message)
      const seen = work.link(shortDay(dayOfMoment(message.at)), 'chat', {
        c: channel.id,
        m: String(message.id),
      })
      return `- ${givenName(message.author)}: ${quoted(message)} · ${seen}`
    }
    // Takes the last four that are not told yet. Messages are added to told while the lines are
    // made, which is why the filter has to run first.
    const part = (title: string, found: ChatMessage[]) => {
      const fresh = found.filter(message => !told.has(message)).slice(-MOST)
      return fresh.length ? [`**${title}**`, ...fresh.map(line)] : []
    }
    const others = messages.filter(({ authorId }) => authorId !== work.me.id)
    const names = [...new Set(others.map(({ author }) => givenName(author)))]
    // Up to four names are given in full. With six, the first three are followed by "3 more", so
    // the list stays at four entries.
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
  /^(?:summari[sz]e|sum up|catch me up on|what happened in) (?:this|the) (?:chat|conversation|channel)[^\p{L}\p{N}]*$/iu

/** The conversations with something new, those that name the reader first. */
async function unreadOf(work: Work) {
  const { channels } = await work.ask('chat.boot')
  const people = await work.ask('chat.people')
  // Conversations that name the reader more often come first, then those with the latest message.
  // The moments are compared as text, and one without a last message goes behind its equals.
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
    // Left out if the reader wrote the last message, if it was deleted or if it has no text.
    const latest =
      last && last.by !== work.me.id && !last.deleted && last.text
        ? `, last ${last.author}: ${quote(last.text, SHORT)}`
        : ''
    return `${name}: ${unread} new${mentions ? `, ${mentions} for you` : ''}${latest}`
  }
  return {
    text: ['New for you:', ...pointsOf(unread, lineOf, page)].join('\n'),
    found: plural(unread.length, 'conversation'),
    isWritten: true as const,
  }
}

/**
 * Both days belong to the range, and they are compared as text with what dayOfMoment gives.
 */
interface Days {
  from: string
  to: string
  label: string
}

const isOf =
  ({ from, to }: Days) =>
  ({ at }: { at: string }) =>
    dayOfMoment(at) >= from && dayOfMoment(at) <= to

/** What others wrote in some time, whether it was read by now or not. */
async function writtenThen(work: Work, when: Days) {
  const { channels } = await work.ask('chat.boot')
  const people = await work.ask('chat.people')
  const page = work.link('Chat', 'chat')
  // A conversation whose last message is older than the first day can hold nothing from that time,
  // so its messages are not fetched. The end is not tested here: a later last message may have
  // earlier ones before it.
  const since = channels.filter(
    ({ member, archived, last }) => member && !archived && last && dayOfMoment(last.at) >= when.from,
  )
  const each = await Promise.all(
    since.map(async channel => {
      const written = (await latestMessages(work, channel.id)).filter(isOf(when))
      return { channel, messages: written.filter(({ authorId }) => authorId !== work.me.id) }
    }),
  )
  // Direct messages come first. The sort is stable, so the rest keep the order in which chat.boot
  // gave them.
  const found = each
    .filter(({ messages }) => messages.length)
    .toSorted((one, other) => Number(other.channel.kind === 'dm') - Number(one.channel.kind === 'dm'))
  // Used when nothing is found, to tell that something from other days is still unread.
  const unread = sumOf(
    channels.filter(({ member, archived }) => member && !archived),
    one => one.unread,
  )
  if (!found.length)
    return {
      text: `Nobody wrote anything to you ${when.label}.${unread ? ` ${plural(unread, 'message')} from other days ${pluralWord(unread, 'is', 'are')} new for you in ${page}.` : ''}`,
    }
  return {
    text: [
      `Written ${when.label}:`,
      ...pointsOf(
        found,
        ({ channel, messages }) => {
          // The cast holds because conversations without messages were filtered out above.
          const last = messages.at(-1) as ChatMessage
          const title = titleOf(channel, people)
          const name = work.link(channel.kind === 'channel' ? `#${title}` : title, 'chat', { c: channel.id })
          return `${name}: ${plural(messages.length, 'message')}, last ${givenName(last.author)}: ${quoted(last)}`
        },
        page,
      ),
    ].join('\n'),
    found: plural(found.length, 'conversation'),
    isWritten: true as const,
  }
}

/** What came after they last wrote; where that's next to nothing, all that was read. */
function missedBy(me: string, messages: ChatMessage[]) {
  // Where the reader wrote nothing, findLastIndex gives -1 and the slice begins at 0, so
  // everything counts as new. If theirs is the sixth of eight messages, two follow; that is fewer
  // than FEW, so all eight are returned.
  const after = messages.slice(messages.findLastIndex(({ authorId }) => authorId === me) + 1)
  return after.length >= FEW ? after : messages
}

/**
 * True if the reader is mentioned by name, or if a question goes to everybody or is asked in a
 * direct conversation with one other person. Takes the reader and channel first, so that the
 * result can be handed to filter.
 */
export const needs =
  (me: string, { kind, others }: ChatChannel) =>
  ({ mentions, mentionAll, body }: ChatMessage) =>
    mentions.includes(me) || (isQuestion(body) && (mentionAll || (kind === 'dm' && others.length === 1)))

const isQuestion = (text: string) => /[?？]/.test(text)

/**
 * A question is no decision, even with such a word in it: "Is this approved?" asks for one.
 */
const isDecision = ({ body }: ChatMessage) => !isQuestion(body) && DECISION.test(body)
/**
 * The Bengali words stand outside the word boundaries, since \b knows only Latin letters, digits
 * and the underscore, and would not match around them.
 */
const DECISION =
  /\b(decided|agreed|approved|confirmed|final(ly)?|we('| a)re going with|let'?s go with|we will|we'll)\b|সিদ্ধান্ত|ঠিক হল|চূড়ান্ত/i

/** What others reacted to, answered or pinned, what brought a file or record, and what names a day or a figure. */
function mainPoints(messages: ChatMessage[]) {
  // A pinned message with two reactions, one answer, a digit and 150 characters weighs 4 + 4 + 1 +
  // 1 + 1.5 = 11.5. Length adds no more than 2, reached at 200 characters, so a long text alone
  // does not outweigh a pinned one.
  const weigh = ({ reactions, replies, pinned, files, cards, body }: ChatMessage) =>
    reactions.length * 2 +
    replies +
    (pinned ? 4 : 0) +
    files.length +
    cards.length +
    (/\d/.test(body) ? 1 : 0) +
    Math.min(body.length / 100, 2)
  // The weight chooses up to four messages; the filter after it puts them back in the order they
  // were written. Those already shown under an earlier title drop out later and are not replaced,
  // so fewer may be left.
  const weighty = messages.toSorted((one, other) => weigh(other) - weigh(one)).slice(0, MOST)
  return messages.filter(message => weighty.includes(message))
}
