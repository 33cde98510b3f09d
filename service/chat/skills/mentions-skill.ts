/*
 * Lists the messages in which somebody mentioned the person asking, within given days or as far
 * back as the activity list is taken to reach. The activity is filtered here, then each hit
 * becomes a quoted line with a link to the message.
 */
import { addDays, dayOfMoment, shortDay } from '../../../model/dates'
import { plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill, someDays } from '../../kernel/skill'
import { quoted } from './quoted'

export const mentions = skill({
  name: 'chat_mentions',
  title: 'Look who mentioned you in Chat',
  module: 'chat',
  by: 'chat.activity',
  asked: [
    'Did anyone mention me in the chat {when}?',
    'Who mentioned me {when}?',
    'Where was I mentioned {when}?',
    'Who tagged me in a message?',
    '{when} চ্যাটে কেউ কি আমাকে মেনশন করেছে?',
    'আমাকে কে ট্যাগ করেছে?',
  ],
  takes: { when: someDays('the days; without it, the latest') },
  async run(work, { when }) {
    // The list holds other kinds of activity too, so mentions are picked out here; both end days
    // count.
    const found = (await work.ask('chat.activity', { view: 'all' })).filter(({ kind, message }) => {
      const day = dayOfMoment(message.at)
      return kind === 'mention' && (!when || (day >= when.from && day <= when.to))
    })
    const page = work.link('Chat', 'chat')
    // On 5 December, days that begin on 5 November or later keep their own label.
    const days = when && when.from >= addDays(work.today, -LISTED) ? when.label : `in the last ${LISTED} days`
    if (!found.length) return { text: `Nobody mentioned you in ${page} ${days}.` }
    return {
      text: [
        `**${plural(found.length, 'message')}** ${days} ${pluralWord(found.length, 'mentions', 'mention')} you:`,
        ...pointsOf(
          found,
          ({ message, channel }) => {
            const { id, channelId, author, at } = message
            const seen = work.link(shortDay(dayOfMoment(at)), 'chat', { c: channelId, m: String(id) })
            // Only a channel is named; in direct messages the author says enough.
            return `${author}${channel?.kind === 'channel' ? ` in #${channel.name}` : ''}: ${quoted(message)} · ${seen}`
          },
          page,
        ),
      ].join('\n'),
      found: plural(found.length, 'message'),
      isWritten: true,
    }
  },
})

/** Days for which Chat keeps what concerned somebody. */
const LISTED = 30
