import { MONTH_NAMES } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import { writtenSo } from '../reading/written-so'
import { clockOf } from './company-clock'
import { MODDHE, MONTH } from './day-words'
import { daysIn, oneAfterAnother } from './read-days'

/** How people own a slip within what they say; behind no comma, the first few words may mean something else. */
const MAY_BE_ELSE = 'no+|na|না|mane|মানে|actually|rather|ভুল'
const SURELY_OOPS =
  'sorry|sry|wait|oops|i mean(?:t)?|thuri|(?:na|no|না) (?:na|mane|no|wait|না|মানে)|সরি|স্যরি|থুড়ি|থুরি|দুঃখিত'
export const OOPS = `(?:${SURELY_OOPS}|${MAY_BE_ELSE})`

/** "Leave from 4 to 6 January, sorry, 5 to 7", "by Sunday, sorry Monday": only the last of the two, in the place of the first */
export function withDaysPutRight(call: ReadCall, typed: string) {
  const text = typed.normalize('NFKC')
  const gap = GAP.exec(text)
  if (!gap) return typed
  const before = text.slice(0, gap.index)
  const after = text.slice(gap.index + gap[0].length)
  const clock = clockOf(call, 'coming')
  const [wrong, ...others] = daysIn(before, clock).reverse()
  // "thuri" behind the whole wish puts right the only days in it
  if (!wrong || (others.length && before.slice(wrong.end).trim())) return typed
  const old = before.slice(wrong.at, wrong.end)
  const [month = ''] = OF_MONTH.exec(old) ?? []
  const { numbers = '' } = ONLY_NUMBERS.exec(after)?.groups ?? {}
  const [named] = oneAfterAnother(after, daysIn(after, clock))
  const said = numbers ? month && numbers : named?.at === 0 ? after.slice(0, named.end) : ''
  const rest = after.slice(said.length)
  if (!said || !ENDS_THERE.test(rest)) return typed
  // "from Sunday to Tuesday, sorry, Wednesday" still begins then
  const isEnd = !numbers && (named?.from === named?.to || /^(?:until|till) /i.test(said))
  const [begins = ''] = (isEnd && BEGINS.exec(old)) || []
  const [leads = ''] = LEADS.exec(old) ?? []
  const [until = ''] = UNTIL.exec(old) ?? []
  const right = [
    begins || (LEADS.test(said) ? '' : leads),
    begins ? said.replace(LEADS, '') : said,
    ENDS_IN_NUMBER.test(said) && !OF_MONTH.test(said) && month && ` ${month}`,
    until && !UNTIL.test(said) && ` er ${until}`,
  ]
    .filter(Boolean)
    .join('')
  return before.slice(0, wrong.at) + right + before.slice(wrong.end) + rest
}

/** "Leave from 4 to 6 January", "casual, but from 5 to 7": of the month in which the days lie that were named before */
export function withMonthNamed(call: ReadCall, text: string, before: unknown) {
  const [day] = daysIn(String(before ?? ''), clockOf(call, 'coming'))
  return day
    ? text.replace(NUMBERS_WITHIN, `$<numbers> ${MONTH_NAMES[Number(day.from.slice(5, 7)) - 1]}`)
    : text
}

const GAP = writtenSo(
  `(?:\\s*(?:[,;।?–-]|\\.{2,})\\s*${OOPS}|\\s+(?:${SURELY_OOPS}))(?![\\p{L}\\p{M}])(?:[\\s,]+${OOPS}(?![\\p{L}\\p{M}]))*[\\s,]+(?=(?:(?:from|on|by|for|until) )?[\\p{L}\\p{M}\\d০-৯])`,
)
/** "5 to 7": of the same month */
const NUMBERS = `(?<numbers>(?:(?:from|for|on) )?(?:the )?[\\d০-৯]{1,2}(?:st|nd|rd|th)?\\s*(?:to|till?|until|theke|থেকে|and|ar|আর|-|–)\\s*(?:the )?[\\d০-৯]{1,2}(?:st|nd|rd|th)?)(?!\\s*(?:${MONTH}|tarikh|তারিখ|[ap]m|:|[\\d০-৯]))`
const ONLY_NUMBERS = writtenSo(`^${NUMBERS}`)
const NUMBERS_WITHIN = writtenSo(`(?<![\\p{L}\\p{M}\\p{N}:.])${NUMBERS}(?=[^\\p{L}\\p{N}]*$)`)
const OF_MONTH = writtenSo(`(?<![\\p{L}\\p{M}])(?:${MONTH}|tarikh|তারিখ)(?![\\p{L}\\p{M}])`)
const ENDS_IN_NUMBER = /[\d০-৯](?:st|nd|rd|th)?$/iu
const LEADS = /^(?:from|on|by|for|until|till|before) (?:the )?/iu
const BEGINS = writtenSo(
  '^.*[\\p{L}\\p{M}\\d০-৯]\\s*(?:(?<![\\p{L}\\p{M}])(?:to|till?|until|theke|থেকে) (?:the )?|[-–] ?)',
)
const UNTIL = writtenSo(`(?:${MODDHE}|porjonto|পর্যন্ত)$`)
const ENDS_THERE = writtenSo(
  '^(?:[^\\p{L}\\p{M}\\p{N}]*$|[,.;!।]| (?:to|that|at|for|as|because|since|please|pls|casual|sick|e|er|porjonto|chh?uti|leave|lagbe|chai|jonno|korte|ke|kara|kader|kar|koto|koy|পর্যন্ত|ছুটি|লাগবে|চাই|জন্য|কে|কারা|কাদের|কার|কত|কয়)(?![\\p{L}\\p{M}]))',
)
