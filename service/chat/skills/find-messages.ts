import type { ChatMessage } from '../../../model/chat/chat'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { givenName } from '../../../model/names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { needed, skill, somebody, someText } from '../../kernel/skill'
import { directWith, latestMessages } from './conversations'
import { quoted } from './quoted'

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
    const direct = directWith(channels, who.id)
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

export const findSkills = [findMessage, fromSomebody]
