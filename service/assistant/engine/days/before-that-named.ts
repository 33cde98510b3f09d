import type { ReadCall } from '../../../kernel/call'
import { writtenSo } from '../reading/written-so'
import { clockOf } from './company-clock'
import { daysIn } from './read-days'
import { timeBeforeThat, timeLike } from './time-before'

/**
 * "What did we spend in January, is that more than the month before?", "january te koto sell holo, ager masher cheye beshi?", "… up or
 * down?": held against December, and neither January nor the months until today.
 */
export function withTimeBeforeNamed(call: ReadCall, text: string) {
  const said =
    PREVIOUS.exec(text) ??
    THE_ONE_BEFORE.exec(text) ??
    (THAN.test(text) ? undefined : MORE_OR_LESS.exec(text))
  const [named, ...others] = said ? daysIn(text.slice(0, said.index), clockOf(call, 'past')) : []
  if (!said || !named || others.length) return text
  const unit = timeLike(named)
  const time = Object.entries(said.groups ?? {}).find(([, word]) => word)?.[0]
  // of "since July", nobody knows how long before is meant
  if ((time && time !== unit) || (!time && !['day', 'week', 'month'].includes(unit))) return text
  // “2026 er cheye beshi” may be an amount
  const before = timeBeforeThat(named, unit).replace(/^(\p{L}+) 20\d\d$/u, '$1')
  return (
    text.slice(0, said.index) +
    (time ? before : `more than ${before}`) +
    text.slice(said.index + said[0].length)
  )
}

const TIMES =
  '(?:(?<day>day|din|দিন)|(?<week>week|sh?optaho?|সপ্তাহ)|(?<month>month|mash?|মাস)|(?<year>year|bochh?or|বছর))'
const PREVIOUS = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:(?:the|tar|er|তার|এর) )?(?:previous|ager|আগের) ${TIMES}(?:e|er|ে|ের|র)?(?![\\p{L}\\p{M}])`,
)
const THE_ONE_BEFORE = writtenSo(`(?<!\\p{L})the ${TIMES} before(?!\\p{L}| last)`)
/** "Up or down?", "barlo na komlo", "বেড়েছে না কমেছে?", which names no time itself */
const UP_OR_DOWN =
  '(?:(?:is|was|did|has) (?:it|that|this) )?(?:(?:go|going|gone) )?(?:up or down|higher or lower|more or less|better or worse|(?:more|less|better|worse) than before)|(?:(?:eta|ota|এটা|ওটা|ki|কি) )*(?:b[ae]r[a-z]+|besh?i|বাড়[\\p{L}\\p{M}]+|বেড়েছে|বেশি) (?:na|naki|না|নাকি) (?:kom[a-z]*|কম[\\p{L}\\p{M}]*)'
/** "গত মাসের চেয়ে লাভ বেশি না কম" names what it is held against. */
const THAN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:than (?!before)|vs|compared|cheye|chaite|theke|tulonay|চেয়ে|চাইতে|থেকে|তুলনায়)',
)
const MORE_OR_LESS = writtenSo(`(?<![\\p{L}\\p{M}])(?:${UP_OR_DOWN})(?=[^\\p{L}\\p{M}\\p{N}]*$)`)
export const ONLY_MORE_OR_LESS = writtenSo(
  `^(?:(?:and|so|ar|r|আর) )?(?:${UP_OR_DOWN})[^\\p{L}\\p{M}\\p{N}]*$`,
)
