import { MONTH_ABBR, todayBd } from '../../../../model/dates'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isJustBefore } from './how-it-stands'
import { lastSkill } from './last-used'
import { MOST_IN_BANGLA } from './most-in-bangla'
import { notToItsEnd } from './most-of-those'
import { AND_MORE, LINK, lastTold, pointsTold } from './points-told'

/** "Which leads are mine?", "who is the newest?": of those, and not who joined last. */
export function newestOfThose({ call, turn, last, request }: Thinking): string | undefined {
  const told = lastTold(turn.messages)
  const listed = pointsTold(told).map(line => line.replaceAll(LINK, '$1'))
  const asked = BY_DAY.test(request.text)
  if (!asked || !last || !isJustBefore(turn, last) || listed.length < 2) return undefined
  const isOldest = OLDEST.test(request.text)
  if (listed.some(line => AND_MORE.test(line)))
    return !isOldest && LATEST_FIRST.test(told)
      ? `Of those, it is ${listed[0]}`
      : notToItsEnd(isOldest ? 'oldest' : 'newest')
  const thisYear = todayBd(call.now).slice(0, 4)
  const days = listed.flatMap(line => dayIn(line, thisYear) ?? [])
  // since when each customer owes, their invoices tell
  if (days.length < listed.length)
    return lastSkill({ turn, last })?.next?.(request.text, last.values) ? undefined : NO_DAY
  const end = (isOldest ? Math.min : Math.max)(...days)
  const [first, ...level] = listed.filter((_, place) => days[place] === end)
  return level.length
    ? ['These of them have the same day:', ...[first, ...level].map(line => `- ${line}`)].join('\n')
    : `Of those, it is ${first}`
}

/** The earlier, the lower; nothing where a line has several days. */
function dayIn(line: string, thisYear: string) {
  const [, late] = /\b(\d+) days late\b/.exec(line) ?? []
  if (late) return -Number(late)
  const [only, ...others] = line.matchAll(DAYS)
  if (!only || others.length) return undefined
  const [, day, month = '', year = thisYear] = only
  return 400 * Number(year) + 31 * MONTH_ABBR.indexOf(month) + Number(day)
}

const NO_DAY = 'There is no one day with each of those, so I can’t tell which comes first.'
const DAYS = new RegExp(`\\b(\\d{1,2}) (${MONTH_ABBR.join('|')})[a-z]*(?: (\\d{4}))?`, 'g')
const LATEST_FIRST = /\b(?:latest|newest) first\b/
const OLDEST = writtenSo('oldest|earliest|pur[ao]n|পুর')
const FIRST = '(?:(?:and|so|ok|ar|আর)[\\s,]+)*'
const AGE = '(?:newest|latest|most recent|oldest|earliest)'
const AGE_IN_BANGLA = '(?:notun|pur[ao](?:no?|ton)|নতুন|পুর(?:ান|ানো|াতন|নো|োনো))(?: ?(?:ta|ti|টা|টি))?'
export const BY_DAY = writtenSo(
  `^${FIRST}(?:${[
    "(?:who|which|what)(?: one)?(?:['’]?s| is| are| was)? (?:the )?(?:newest|latest|most recent)(?: one)?(?: of (?:them|those|these))?",
    "(?:which|what)(?: one)?(?:['’]?s| is| was)? (?:the )?(?:oldest|earliest)(?: one)?(?: of (?:them|those|these))?",
    `how old is the ${AGE}(?: one)?(?: of (?:them|those|these))?`,
    `the ${AGE}(?: one)?|${AGE} one`,
    `${AGE}(?: ta)? kon ?ta|kon ?ta ${AGE}`,
    `(?:kon ?ta|কোন ?টা) (?:${MOST_IN_BANGLA} )?${AGE_IN_BANGLA}`,
    `${MOST_IN_BANGLA} ${AGE_IN_BANGLA}(?: (?:kon ?ta|koto ?diner|কোন ?টা|কত ?দিনের))?`,
  ].join('|')})[^\\p{L}\\p{M}\\p{N}]*$`,
)
