/*
 * Fills the chat of the sample company by calling the same methods as a page would, each time as
 * the person who writes and at the moment they wrote. Every call is awaited before the next, so
 * messages get their numbers in the order of the lists. Channels and direct conversations are
 * opened before anything is said in them.
 */
import type { ChatSendPayload } from '../../model/chat/chat'
import { addDays, todayBd } from '../../model/dates'
import type { SampleStep } from '../kernel/sample'
import { everyone } from '../people'

/**
 * The days are counted back from the moment the sample is made. What stands in more wins over the
 * usual payload.
 */
type Said = [who: string, daysAgo: number, time: string, text: string, more?: Partial<ChatSendPayload>]

/**
 * Keep the lines of a list from oldest to newest, as they are sent in this order.
 */
const GENERAL: Said[] = [
  ['farhana', 3, '09:05', 'Good morning all. The canteen opens at 12:30 this week, half an hour earlier.'],
  ['tanvir', 3, '09:12', 'Thanks. Line 3 eats first, they start at 7.'],
  ['moriom', 1, '16:40', 'সবাইকে ধন্যবাদ, চালানটা সময়মতো গেছে!'],
  ['ayesha', 1, '16:52', 'Wonderful work, everybody. The buyer wrote to thank us as well.'],
]

const ANNOUNCED: Said[] = [
  [
    'ayesha',
    6,
    '10:00',
    '**Office closed on 16 December** for Victory Day. Whoever works that day gets another day off.',
  ],
]

const SHIPMENT: Said[] = [
  ['imran', 2, '11:10', 'The revised packing list for the November shipment is in Documents.'],
  ['tanvir', 2, '11:18', '@Sabina can your team finish the final inspection by Thursday noon?'],
  ['sabina', 2, '11:31', 'Yes. Two cartons wait for new labels, the rest is done.'],
  ['imran', 0, '09:20', 'Labels are here. Sending them up now.'],
]

const DIRECT: Said[] = [
  ['tanvir', 1, '17:30', 'Can you look at the overtime of Line 3 before the salary closes?'],
  ['ayesha', 1, '17:41', 'Tomorrow morning. Is it the Friday again?'],
  ['tanvir', 0, '08:55', 'Yes, 12 people for four hours.'],
]

/**
 * The part before the @ has to be the name used in the lists, because ids are looked up by it as
 * well.
 */
const address = (name: string) => `${name}@padma.example`

/** What people of the sample company wrote to each other in the last days. */
export const sampleChat: SampleStep = {
  key: 'chat',
  async run({ call, inside, now }) {
    // Maps that first part of the address to the id of the person. Whoever has no address is left
    // out.
    const ids = inside(now, given =>
      Object.fromEntries(
        everyone(given).list.flatMap(({ email, id }) => (email ? [[email.split('@')[0], id]] : [])),
      ),
    )
    // A name that nobody has is skipped without an error.
    const people = (...names: string[]) => names.flatMap(name => ids[name] ?? [])
    // Shared by all calls of say, so that each message has its own clientId: the twelve lines
    // below become sample-1 to sample-12.
    let count = 0
    const say = async (channelId: string, said: Said[]) => {
      for (const [who, daysAgo, time, body, more] of said) {
        const at = `${addDays(todayBd(now), -daysAgo)}T${time}:00+06:00`
        const mentions = people(...(body.match(/@\w+/g) ?? []).map(name => name.slice(1).toLowerCase()))
        // whoever answers has read what was said before
        await call(address(who), at, 'chat.read', channelId, Number.MAX_SAFE_INTEGER)
        await call(address(who), at, 'chat.send', {
          ...{ channelId, body, clientId: `sample-${++count}`, mentions, files: [], secs: {}, dims: {} },
          ...{ cards: [], quoteId: null, parentId: null, alsoChannel: false },
          ...more,
        })
      }
    }
    // Nine in the morning, early enough to come before what is said: the channel is three days old
    // and its first message two.
    const daysAgo = (days: number) => `${addDays(todayBd(now), -days)}T09:00:00+06:00`
    await say('general', GENERAL)
    await say('announce', ANNOUNCED)
    const shipment = await call(address('ayesha'), daysAgo(3), 'chat.channel.create', {
      ...{
        name: 'November shipment',
        about: 'Everything for the order that leaves on the 28th',
        private: false,
      },
      members: people('tanvir', 'imran', 'sabina'),
    })
    await say(shipment.id, SHIPMENT)
    const direct = await call(address('tanvir'), daysAgo(2), 'chat.dm.open', people('ayesha'))
    await say(direct.id, DIRECT)
  },
}
