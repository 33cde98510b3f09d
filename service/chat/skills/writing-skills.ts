import { doubtfulDay, tidyMessage } from '../../../model/chat/tidy-message'
import { dayRangeText, shortDay } from '../../../model/dates'
import { givenName } from '../../../model/names'
import { randomText } from '../../kernel/ids'
import { act, MADE, needed, skill, somebody, someText, Unclear, undoBy, type Work } from '../../kernel/skill'
import { directWith } from './conversations'

/** Message boxes ask for both in these words. */
const improveMessage = skill({
  name: 'message_improve',
  title: 'Improve a message',
  module: 'chat',
  by: 'chat.people',
  guides: true,
  asked: ['Improve this message: {draft}', 'Correct the spelling of my message: {draft}'],
  hears(text) {
    const draft = /^Help me with this message for .+?\. My draft: "(.*)"\. Check anything/s.exec(text)?.[1]
    return draft === undefined ? undefined : { draft }
  },
  takes: {
    draft: needed(someText('the message as it is'), 'What does the message say so far?'),
    day: someText('which day is meant, where a weekday and its date differ'),
  },
  async run(work, { draft, day }) {
    const doubt = doubtfulDay(draft, work.today)
    if (doubt && !day) {
      const [weekday, ...date] = doubt.meant[0].split(' ')
      throw new Unclear('day', {
        question: `${date.join(' ')} is a ${weekday}. Which day do you mean?`,
        options: doubt.meant.map(label => ({ label })),
      })
    }
    return { text: tidyMessage(doubt && day ? draft.replace(doubt.said, day) : draft, await namesOf(work)) }
  },
})

const writeMessage = skill({
  name: 'message_write',
  title: 'Write a message',
  module: 'chat',
  by: 'chat.people',
  guides: true,
  asked: ['Write a message', 'Help me write a message'],
  hears: text =>
    /^I want to write a message in .+\. Ask me what it should say/s.test(text) ? {} : undefined,
  takes: { what: someText('what the message should say') },
  async run(work, { what }) {
    if (!what)
      throw new Unclear('what', { question: 'What should it say?', options: await likelyMessages(work) })
    return { text: tidyMessage(what, await namesOf(work)) }
  },
})

const tellSomebody = skill({
  name: 'message_send',
  title: 'Send somebody a message',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Tell {who} {what}',
    'Tell {who} that {what}',
    'Message {who}: {what}',
    'Text {who} {what}',
    'Ask {who}: {what}',
    'Write a message to {who} that {what}',
    'Let {who} know {what}',
    'Send {who} a message that {what}',
    'Send a message to {who}: {what}',
    '{who} কে বলো {what}',
    '{who} কে জানাও {what}',
    '{who} কে লেখো {what}',
    '{who} কে মেসেজ দাও {what}',
    '{who} কে মেসেজ পাঠাও {what}',
  ],
  takes: {
    who: needed(somebody('who gets it'), 'Who should get it?'),
    what: needed(someText('the message, as they read it'), 'What should it say?'),
  },
  async run(work, { who, what }) {
    const body = tidyMessage(toThem(what), await namesOf(work))
    const { channels } = await work.ask('chat.boot')
    const known = directWith(channels, who.id)
    const message = {
      ...{
        channelId: '',
        to: who.id,
        body,
        clientId: randomText(),
        files: [],
        secs: {},
        dims: {},
        cards: [],
      },
      ...{ mentions: [], quoteId: null, parentId: null, alsoChannel: false, vexo: true },
    }
    return {
      acts: [
        act('chat.send', [message], {
          title: `Write to ${givenName(who.name)}`,
          details: [
            { k: 'To', v: who.name },
            { k: 'Message', v: body },
          ],
          show: { page: 'chat', params: known ? { c: known.id } : {} },
          weight: 'danger',
          undo: undoBy('chat.delete', [MADE]),
        }),
      ],
    }
  },
})

/** "Tell Moriom she can leave": to her it reads "You can leave", unless somebody else may be meant. */
function toThem(what: string) {
  const [, verb = '', rest = ''] =
    /^(?:she|he) (can|may|should|must|will|has to|needs to|is)\b(.*)$/is.exec(what) ?? []
  if (!verb || /\b(?:she|he|her|his|him|hers)\b/i.test(rest)) return what
  return `you ${YOURS[verb.toLowerCase()] ?? verb}${rest}`
}
const YOURS: Record<string, string> = { 'has to': 'have to', 'needs to': 'need to', is: 'are' }

/** What people write most, with what the app knows about them. */
async function likelyMessages({ ask, today }: Work) {
  const query = { scope: 'mine', status: 'approved', typeId: '', from: today } as const
  const leave = (await ask('time.leave.list', query).catch(() => undefined))?.items
  const next = leave?.toSorted((one, other) => one.start.localeCompare(other.start))[0]
  return [
    ...(next ? [`I'm on leave ${dayRangeText(next.start, next.end)}.`] : []),
    "I'm running late today.",
    `Can we talk for ten minutes on ${shortDay(today, true)}?`,
  ].map(label => ({ label }))
}

async function namesOf({ ask }: Work) {
  return (await ask('chat.people')).map(({ name }) => givenName(name))
}

export const writingSkills = [improveMessage, writeMessage, tellSomebody]
