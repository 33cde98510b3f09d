import { todayBd } from '../../../../model/dates'
import type { Said } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { dayIn } from './day-told'
import { isJustBefore } from './how-it-stands'
import { lastSkill } from './last-used'
import { mostAsked } from './most-asked'
import { notToItsEnd } from './most-of-those'
import { AND_MORE, LINK, lastTold, pointsTold } from './points-told'

/** "Which leads are mine?", "who is the newest?": of those, and not who joined last. */
export function newestOfThose({ call, turn, last, request }: Thinking): string | undefined {
  const told = lastTold(turn.messages)
  const listed = pointsTold(told).map(line => line.replaceAll(LINK, '$1'))
  const isToldElsewhere = last && lastSkill({ turn, last })?.next?.(request.text, last.values)
  const { by, isLeast: isOldest } = firstOrLast(turn.messages) ?? mostAsked(request.text) ?? {}
  // of the longest here, none is the newest; since when each customer owes, their invoices tell
  if (by !== 'age' || !last || isToldElsewhere || !isJustBefore(turn, last) || listed.length < 2)
    return undefined
  if (listed.some(line => AND_MORE.test(line)))
    return !isOldest && LATEST_FIRST.test(told)
      ? `Of those, it is ${listed[0]}`
      : notToItsEnd(isOldest ? 'oldest' : 'newest')
  const today = todayBd(call.now)
  const days = listed.flatMap(line => dayIn(line, today) ?? [])
  if (days.length < listed.length) return NO_DAY
  const end = (isOldest ? Math.min : Math.max)(...days)
  const [first, ...level] = listed.filter((_, place) => days[place] === end)
  return level.length
    ? ['These of them have the same day:', ...[first, ...level].map(line => `- ${line}`)].join('\n')
    : `Of those, it is ${first}`
}

/** "How many customers do I have?", "who was the first?" asks for a day, and not for the line on top. */
function firstOrLast(messages: Said[]) {
  // as they said it: elsewhere, “the first” has become whoever stands on top
  const [before = '', text = ''] = messages
    .flatMap(said => (said.who === 'person' ? comparable(said.text).trim() : []))
    .slice(-2)
  // "who came first today?", "and last?"
  const isOther = ONLY_END.test(text) && IN_TIME.test(before)
  const end = [WHO_WAS_FIRST, WHO_WAS_LAST].findIndex(asked =>
    asked.test(isOther ? `who was ${text.replace(/^and /i, '')}` : text),
  )
  return end < 0 ? undefined : { by: 'age', isLeast: !end }
}
const ONLY_END = /^(?:and )?(?:the )?(?:first|last)[^\p{L}\p{N}]*$/iu
const IN_TIME = /^(?:and )?(?:who|which)\b.* (?:first|last)(?= (?:today|yesterday)|[^\p{L}\p{N}]*$)/iu

const [WHO_WAS_FIRST, WHO_WAS_LAST] = [
  ['first|earliest', 'prothom|sh?obar age|প্রথম|সবার আগে'],
  ['last|latest', 'sh?esh|sh?obar sh?eshe?|শেষে?|সবার শেষে'],
].map(([end, inBangla]) =>
  writtenSo(
    `^(?:(?:and|so|ar|আর) )?(?:(?:who|which(?: one)?) (?:was|is|were|came|joined|left|started|bought) (?:the )?(?:very )?(?:${end})(?: (?:one|customer|to \\p{L}+))?`,
    `|(?:${inBangla})(?: ?(?:ta|jon|টা|জন))? (?:ke|kon ?ta|কে|কোন ?টা)(?: (?:chh?ilo|silo|ছিলো?))?|(?:ke|কে) (?:${inBangla})(?: (?:chh?ilo|silo|ছিলো?))?)[^\\p{L}\\p{M}\\p{N}]*$`,
  ),
) as [RegExp, RegExp]

const NO_DAY = 'There is no one day with each of those, so I can’t tell which comes first.'
const LATEST_FIRST = /\b(?:latest|newest) first\b/
