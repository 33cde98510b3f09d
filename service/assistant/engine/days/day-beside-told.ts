import { addDays, daysBetween, periodText } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import { usesIn } from '../after-answer/how-it-stands'
import { AND_MORE, LINK, pointsTold } from '../after-answer/points-told'
import type { Said, Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { clockOf } from './company-clock'
import { daysIn } from './read-days'
import { inOneRow, timeOf } from './time-before'

/** "When does the Eid holiday start?", "I need the day before off too", "tar ager din amar chuti lagbe": that day, by its date. */
export const withDayBesideTold = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map((said, place) => {
    if (said.who !== 'person' || !WANTS_OFF.test(said.text)) return said
    const typed = comparable(said.text).trim()
    const text = typed.replace(OF_THAT, '')
    const found = BESIDE.exec(text)
    const rest = found && text.replace(found[0], ' ')
    // "Sunday and the day after" is read with that Sunday
    if (!found || daysIn(rest ?? '', clockOf(call)).length) return text === typed ? said : { ...said, text }
    const { before, ager = before, first = '' } = found.groups ?? {}
    const day = dayBeside(call, { ...turn, messages: turn.messages.slice(0, place) }, Boolean(ager))
    return day ? { ...said, text: text.replace(found[0], first + periodText(day)) } : said
  }),
})

/** The one before or after what was asked about, or else before or after the first days in a row that were told */
function dayBeside(call: ReadCall, { messages, skills }: Turn, isBefore: boolean) {
  const asking = messages.findLastIndex(({ who }) => who === 'person')
  const told = messages.slice(asking + 1).findLast(({ who }) => who === 'skill')
  if (!told) return undefined
  const asked = timeOf(call, skills, usesIn(messages).at(-1))
  const isOneDay = asked !== undefined && asked.from === asked.to
  const [from, to] = isOneDay ? [asked.from, asked.to] : daysTold(call, told)
  const beside = isBefore ? from : to
  return beside && addDays(beside, isBefore ? -1 : 1)
}

function daysTold(call: ReadCall, { text }: Said) {
  const clock = clockOf(call)
  const points = pointsTold(text)
  const listed = points.filter(line => !AND_MORE.test(line))
  // a list of people with their leave tells of no one day
  const days = listed.flatMap(line =>
    BEGINS_WITH_DAY.test(line) ? (daysIn(line.split(':')[0] ?? '', clock)[0] ?? []) : [],
  )
  if (listed.length && days.length < listed.length) return []
  if (!listed.length) {
    const [only, ...others] = daysIn(text.replaceAll(LINK, '$1'), clock)
    return only && !others.length && only.from === only.to ? [only.from, only.to] : []
  }
  const [from = '', to = ''] = inOneRow(days)
  const isCut = listed.length < points.length && to === days.at(-1)?.to
  return isCut && !text.includes(`lasts ${daysBetween(from, to) + 1} days`) ? [from] : [from, to]
}

const BEGINS_WITH_DAY = /^\**\p{L}{3} \d{1,2} \p{L}{3}/u
const WANTS_OFF = writtenSo('(?<!\\p{L})(?:off|leave)(?!\\p{L})|chh?uti|ছুটি')
/** "Robibar ar tar porer din amar chuti lagbe" is after that Sunday, and nobody else's leave. */
const OF_THAT = writtenSo('(?<![\\p{L}\\p{M}])(?:tar|তার) (?=(?:agh?er|porer|আগের|পরের) ?(?:din|দিন))')
const BESIDE = writtenSo(
  '(?<!\\p{L})(?:on )?the day (?:(?<before>before)|after)(?: (?:it|that))?(?= (?:off|too|also|as well|as leave)(?!\\p{L})|[^\\p{L}\\p{N}]*$)',
  '|^(?<first>(?:(?:ar|ami|amar|amake|tah?ole|আর|আমি|আমার|আমাকে|তাহলে) )*)(?:(?:tar|er|তার|এর) )?(?:(?<ager>agh?er|আগের)|por(?:er)?|পর(?:ের)?) ?(?:din|দিন)(?: ?(?:tay?|ti|e|o|টায়?|টি|ে|ও))*(?![\\p{L}\\p{M}])',
)
