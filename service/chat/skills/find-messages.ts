/*
 * Answers what was written in Chat: by words, by author, by place and day, or between two people
 * directly. A sentence is first taken apart into those values; then the place is resolved to a
 * conversation, the messages are searched or read back, narrowed to the days, and set out as
 * quoted lines with links. The pattern for places serves twice, to spot a place in a sentence and
 * later to take the bare name out of it.
 */
import type { ChatMessage } from '../../../model/chat/chat'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { givenName } from '../../../model/names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { needed, skill, somebody, someDays, someForm, someText, Unclear } from '../../kernel/skill'
import { conversationCalled, directWith, latestMessages, titleOf } from './conversations'
import { quoted } from './quoted'

/**
 * Limits messages that are read back from a conversation; hits of a search are not cut by it.
 */
const LATEST = 8

/** "in the shipment chat", "shipment group e", "shipment er group e", শিপমেন্ট চ্যাটে */
const IN_PLACE = new RegExp(
  [
    '\\b(?:in|on|from) (?:(?:the|our|my) )?(?!(?:the|our|my|a|any) )(?<english>(?!LINKS)[^\\s,.?!]+(?: (?!LINKS)[^\\s,.?!]+){0,3}?) (?:group )?(?:chat|channel|group)\\b',
    '(?<!\\S)(?<bangla>(?:MONTH )?(?!LINKS)[^\\s,.?!]+) ?(?:(?:er|এর) )?(?:(?:group|channel|chat) ?e(?:r)?|(?:গ্রুপ|চ্যানেল|চ্যাট)ে(?:র)?)(?!\\S)',
    // everybody has that one, and says no more than its name
    '(?<=\\b(?:in|on) )#?(?<general>general)(?= (?:yesterday|today|last|this|lately)|[^\\p{L}]*$)|(?<!\\S)(?<shobar>general|জেনারেল) ?(?:e|te|এ)(?!\\S)',
  ]
    .join('|')
    .replaceAll('LINKS', '(?:about|regarding|in|on|niye|nie|bishoye|নিয়ে|বিষয়ে|সম্পর্কে|এই|আমাদের)(?!\\S)')
    // elsewhere a month says when
    .replace(
      'MONTH',
      '(?:[a-z]+(?:ember|ober|uary)|march|april|may|june|july|august|\\S+(?:ম্বর|টোবর|য়ারি)|মার্চ|এপ্রিল|মে|জুন|জুলাই|আগস্ট)',
    )
    .normalize('NFKC'),
  'iu',
)

/** "November shipment niye chat e ki kotha hoise", "চ্যাটে শিপমেন্ট নিয়ে কে কী বলেছে" */
const TALKED_ABOUT = new RegExp(
  [
    '^(?:(?<before>[^,.?!।]{2,60}?) (?:niye|নিয়ে) (?:chat ?e|চ্যাটে)|(?:chat ?e|চ্যাটে) (?<after>[^,.?!।]{2,60}?) (?:niye|নিয়ে)) ',
    '(?:.* )?(?:kotha|bole?(?:chh?|s)\\w+|likhe?(?:chh?|s)\\w+|কথা|(?:বল|লিখ)েছ\\S*)(?: \\S+)?[\\s?.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "What did Ayesha apa write in General yesterday?" */
const SAID_IN_GENERAL =
  /^what (?:did|has) (?<author>(?!(?:i|we|you|he|she|they|every\w+|people)(?!\p{L}))\p{L}+(?: \p{L}+){0,2}) (?:just )?(?:writ\w+|say|said|post(?:ed)?|shared?) (?:in|on) (?:the )?#?general(?!\p{L})/iu

const findMessage = skill({
  name: 'chat_find',
  title: 'Search the chat',
  module: 'chat',
  by: 'chat.search',
  asked: [
    'Find the message about {words}',
    'Search the chat for {words}',
    'What did {who} write about {words}?',
    'What did {who} say about {words}?',
    'Who wrote about {words}?',
    'What did {who} say in the group?',
    'Who said something about {words}?',
    '{words} নিয়ে কে লিখেছে?',
    '{words} নিয়ে চ্যাটে কী কথা হয়েছে?',
    'What was said about {words} in the chat?',
  ],
  // Catches two kinds of sentence by their whole shape. “November shipment niye chat e ki kotha
  // hoise” gives the words “November shipment”. “What did Ayesha apa write in General yesterday?”
  // gives the author “Ayesha apa” and a place, but no words, so the latest messages are read.
  hears(text) {
    // Only one of the two groups can be filled, depending on whether the topic stands before or
    // after the chat.
    const { before, after: words = before } = TALKED_ABOUT.exec(text)?.groups ?? {}
    if (words) return { words }
    const { author } = SAID_IN_GENERAL.exec(text)?.groups ?? {}
    // The place is handed on as “in general” because the pattern for places knows “general” by the
    // “in” before it.
    return author ? { who: author, where: 'in general' } : undefined
  },
  takes: {
    words: someText('words of the message; without them, the latest of that conversation'),
    who: somebody('who wrote it'),
    where: {
      ...someForm('in which conversation, such as “in the shipment chat”; without it, in all', IN_PLACE),
      isApart: true,
    },
    when: someDays('the days on which it was written; without it, any'),
  },
  async run(work, { words: said, who, where, when }) {
    // "what did Imran write about Nordhem last?", "did anyone write about the buyer in the chat?"
    const words = said?.replace(
      /^(?:the|our|my) (?=\S)|(?: (?:last|lately|recently|in (?:the |our )?chat))+$/gi,
      '',
    )
    // The place may be a phrase or a bare name. “in the shipment chat” yields “shipment”; a bare
    // name matches nothing here and is used as it stands.
    const { english, bangla, general, shobar } = IN_PLACE.exec(where ?? '')?.groups ?? {}
    // Either spelling of General, Latin or Bangla, is looked up as “general”.
    const called = english ?? bangla ?? ((general ?? shobar) && 'general')
    const place = where ? await conversationCalled(work, called ?? where) : undefined
    // Past this check, missing words mean that a place is known, so the empty channel id further
    // down is never really used.
    if (!words && !place)
      throw new Unclear('words', { question: 'Which words shall I look for?', options: [] })
    // The search narrows by author and conversation itself. Messages read back are filtered by
    // author first and cut to eight afterwards, or somebody who wrote little would vanish behind
    // the others.
    const all = words
      ? await work.ask('chat.search', words, {
          ...(who && { authorId: who.id }),
          ...(place && { channelId: place.id }),
        })
      : (await latestMessages(work, place?.id ?? ''))
          .filter(({ authorId }) => !who || authorId === who.id)
          .slice(-LATEST)
    // Both the first and the last day count.
    const then = when && all.filter(({ at }) => dayOfMoment(at) >= when.from && dayOfMoment(at) <= when.to)
    // Where nothing falls on those days, the hits of other days are shown instead, under a line
    // that says so. “No message” is therefore answered only when there is no hit on any day.
    const found = then?.length ? then : all
    const page = place
      ? work.link(titleOf(place, await work.ask('chat.people')), 'chat', { c: place.id })
      : work.link('Chat', 'chat')
    if (!found.length)
      return {
        text: `No message${who ? ` of ${who.name}` : ''}${words ? ` holds “${words}”` : ' is'} that you can see in ${page}.`,
      }
    const lineOf = (message: ChatMessage) => {
      const { id, channelId, author, at } = message
      const seen = work.link(shortDay(dayOfMoment(at)), 'chat', { c: channelId, m: String(id) })
      return `${author}: ${quoted(message)} · ${seen}`
    }
    return {
      text: [
        ...(then && !then.length ? [`Nothing of that was written ${when?.label}. Before:`] : []),
        ...pointsOf(found, lineOf, page),
      ].join('\n'),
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
  asked: [
    'What did {who} write to me?',
    'What did I write to {who}?',
    'Show my messages with {who}',
    '{who} আমাকে কী লিখেছে?',
    'My chat with {who}',
  ],
  takes: { who: needed(somebody('the other one'), 'With whom?') },
  async run(work, { who }) {
    const { channels } = await work.ask('chat.boot')
    // Only a conversation with this one person counts; a group that both belong to does not.
    const direct = directWith(channels, who.id)
    const messages = direct ? (await latestMessages(work, direct.id)).slice(-LATEST) : []
    // A conversation that was never opened and one without any text message left to show get the
    // same answer.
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

export const findSkills = [findMessage, fromSomebody]
