import { latinDigits } from '../../../../model/bangla-digits'
import { addDays } from '../../../../model/dates'
import { workdayAfter } from '../../../../model/time/leave'
import { writtenSo } from '../reading/written-so'
import { AND, COUNT, countOf } from './day-words'
import { type Clock, daysFrom, oneDay } from './named-days'
import type { NamedDays } from './read-days'

/** "The day after Sunday", "robibarer porer din" are the next day, and "Sunday and the day after" both of them. */
export function withDaysBeside(text: string, found: NamedDays[], clock: Clock) {
  const all: NamedDays[] = []
  for (const one of found) {
    // "the day after" stood for a day by itself, until what it follows was read
    if (one.at < (all.at(-1)?.end ?? 0)) continue
    all.push(one.from === one.to ? (besideIt(text, one, clock) ?? one) : one)
  }
  return all
}

function besideIt(text: string, one: NamedDays, { today, isOpen }: Clock): NamedDays | undefined {
  const { from: day, at, end } = one
  const [more, also] = saidIn(ALSO_BESIDE, text.slice(end))
  if (also) {
    const other = addDays(day, more)
    return { ...(more < 0 ? daysFrom(other, day) : daysFrom(day, other)), at, end: end + also.length }
  }
  const { counted, after = '' } = OFF_AFTER.exec(text.slice(0, at))?.groups ?? {}
  if (counted) return { ...workdaysAfter(day, countOf(counted), isOpen), at: at - after.length, end }
  const [away, behind] = saidIn(BEHIND, text.slice(end))
  const [far, before] = behind ? [away, ''] : saidIn(BEFORE, text.slice(0, at))
  if (!far) return undefined
  if (behind && far > 1) return { ...workdaysAfter(day, far, isOpen), at, end: end + behind.length }
  if (behind && far < -1)
    return { ...daysFrom(addDays(day, far), addDays(day, -1)), at, end: end + behind.length }
  const beside = addDays(day, far)
  // "kal" may be yesterday or tomorrow, and nobody calls today the day before either
  const isOther = beside === today && /^(?:kal|কাল)/i.test(text.slice(at))
  return {
    ...oneDay(isOther ? addDays(today, 2 * far) : beside),
    ...{ at: at - before.length, end: end + behind.length },
  }
}

/** "10 tarikh er por 3 din" are three days, of which the 10th is none. */
function workdaysAfter(day: string, count: number, isOpen: Clock['isOpen']) {
  const [first, last] = [1, count].map(days => workdayAfter(day, days, isOpen)) as [string, string]
  return first === last ? oneDay(first) : daysFrom(first, last)
}

/** By how many days it is later, and the words that say so. */
function saidIn(pattern: RegExp, text: string): [days: number, said: string] {
  const [said = ''] = pattern.exec(text) ?? []
  const count = countOf(latinDigits(HOW_MANY.exec(said)?.[1] ?? 'one'))
  return [said ? (IS_BEFORE.test(said) ? -count : count) : 0, said]
}

const IS_BEFORE = writtenSo('before|previous|agh?er|আগের')
const HOW_MANY = writtenSo(`(?<![\\p{L}\\p{M}\\p{N}])${COUNT} ?(?:days?|din|দিন)`)
const DAYS = `(?:${COUNT} )?days?(?![\\p{L}\\p{M}])`
const NEXT_IN_BANGLA = `(?:agh?er|por(?:er)?|আগের|পর(?:ের)?) ?(?:${COUNT} ?)?(?:din|দিন)(?:e|o|ta|ে|ও|টা)?(?![\\p{L}\\p{M}])`

/** "Robibar er porer din", "কালকের পরদিন" */
const BEHIND = writtenSo(`^(?: ?(?:er|এর|র))? ?${NEXT_IN_BANGLA}`)
/** "The day after Sunday", "2 days before 3 January"; "I need 2 days after Sunday" are both days */
const BEFORE = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:(?:on )?(?:the )?day (?:after|before|following)|${COUNT} days before) (?:(?:on|the) )*$`,
)
/** "I want 3 days off after 10 January" */
const OFF_AFTER = writtenSo(
  `(?<![\\p{L}\\p{M}\\p{N}])(?<counted>${COUNT}) days?(?: of)?(?: (?:casual|sick|earned|annual|unpaid))? (?:off|leave|holidays?) (?<after>after (?:the )?)$`,
)
/** "… and the two days after", "… and the next day", "… ar tar porer din" */
const ALSO_BESIDE = writtenSo(
  `^,? ${AND} (?:${[
    `(?:the )?${DAYS} (?:after|following|before)(?: (?:that|it))?(?=[^\\p{L}\\p{N}]*$|[,.;]| (?:for|as|because|off|please|casual|sick|annual)(?!\\p{L}))`,
    `(?:the )?(?:next|following|previous) ${DAYS}`,
    `(?:(?:tar|er|তার|এর) )?${NEXT_IN_BANGLA}`,
  ].join('|')})`,
)
