import { latinDigits } from '../../../model/bangla-digits'
import { anyOf, WHOLE } from '../../../model/number-words'
import { plural } from '../../../model/words'
import { clockOn, daysIn, writtenSo } from '../../assistant'
import { ANY_TIME_OF_DAY, TIME_OF_DAY } from '../../kernel/time-of-day'

/** "…, call her back on Sunday at 3", "robibar 11 tay abar call dibo", "again in 5 days" */
export function withoutCallAgain(told: string): { again?: CallAgain; rest: string } {
  const day = soMuchLater(told)
  const later = day ? callAgainIn(told.replace(SO_LATER, day)) : undefined
  return later?.again?.day === day && later ? later : callAgainIn(told)
}

/** "Ek soptaho pore phone dite bolse", "call again after 10 days": of a call, that is counted from today */
export function soMuchLater(text: string) {
  const [, first, one, second, other] = SO_LATER.exec(text) ?? []
  return one || other ? inSoLong(first ?? second ?? '', one ?? other ?? '') : undefined
}
/** Where a day begins that stands right behind a name */
export function dayBehindName(text: string) {
  const at = SO_LATER.exec(text)?.index ?? daysIn(text, clockOn(ANY_DAY))[0]?.at
  return at && at > 1 ? at : undefined
}
const COUNT = `[\\d০-৯]{1,2}|${anyOf(WHOLE).replaceAll(' ', '')}`
const UNIT = 'days?|weeks?|months?|din|sh?[oa]pta(?:ho)?|mash?|দিন|সপ্তাহ|মাস'
const SO_LATER = writtenSo(
  `(?<![\\p{L}\\p{M}\\p{N}-])(?:(${COUNT}) ?(${UNIT}) (?:later|pore?|পরে?)(?! ?(?:pore?|পরে?)(?![\\p{L}\\p{M}]))|after (${COUNT}) (${UNIT}))(?![\\p{L}\\p{M}])`,
)
function inSoLong(count: string, unit: string) {
  const many = WHOLE.get(count.toLowerCase()) ?? WHOLE.get(`${count.toLowerCase()} `)
  const name = /^(?:d|দ)/i.test(unit) ? 'day' : /^(?:m|ম)/i.test(unit) ? 'month' : 'week'
  return `in ${plural(many ?? Number(latinDigits(count)), name)}`
}

function callAgainIn(told: string): { again?: CallAgain; rest: string } {
  for (const { at, end: last, from, to, day: only } of daysIn(told, clockOn(ANY_DAY))) {
    const end = withoutHour(told, at, last)
    const [before, behind] = [told.slice(0, at), told.slice(end)]
    const [ahead = '', earlier] = CALLS_BEFORE.exec(before) ?? []
    const [hour = '', later] = HOUR_BEHIND.exec(behind) ?? []
    const [after = ''] = CALLS_BEHIND.exec(behind.slice(hour.length)) ?? []
    if ((!ahead && !after) || UNTIL.test(told.slice(at, end))) continue
    // “call in March”: on which day is still to be asked
    if (from !== to && !only) return { again: {}, rest: told }
    const [lead = '', first] = ahead
      ? [ahead, earlier]
      : (HOUR_BEFORE.exec(before) ?? WISH_BEFORE.exec(before) ?? [])
    const day = told.slice(at, end).replace(/^on /i, '')
    const hourSaid = later ?? first
    // “রবিবার বিকেল ৪টায়”: the afternoon is read with the day
    const part = PART_OF_DAY.exec(day)?.[0]
    // “tomorrow afternoon”: at what time is still to be asked
    const time = hourSaid ? `${part ?? (/^\d+$/.test(hourSaid) ? 'at' : '')} ${hourSaid}`.trim() : part
    return {
      again: { day, ...(time && { time }) },
      rest: `${before.slice(0, before.length - lead.length)}, ${behind.slice(hour.length + after.length)}`,
    }
  }
  const later = laterToday(told)
  // "Sunday is fine, call her at 11" is no call today
  const [named, ...others] = later.again ? daysIn(told, clockOn(ANY_DAY)) : []
  return named && (named.day || named.from === named.to) && !others.length
    ? { ...later, again: { ...later.again, day: told.slice(named.at, named.end).replace(/^on /i, '') } }
    : later
}

/** "Busy, call after 6pm", "bikale abar", "৫টার পর দিতে বললেন" */
function laterToday(told: string) {
  const found = HOUR_ALONE.exec(told)
  const time = found?.groups?.time
  if (!found || !time) return { rest: told }
  const [before, behind] = [told.slice(0, found.index), told.slice(found.index + found[0].length)]
  const [ahead = ''] = CALLS_BEFORE.exec(before) ?? SAID_BEFORE.exec(before) ?? []
  const [after = ''] = CALLS_BEHIND.exec(behind) ?? AGAIN_LAST.exec(behind) ?? []
  if (!ahead && !after) return { rest: told }
  const again = { day: 'today', time: /^\d+$/.test(time) ? `at ${time}` : time }
  return {
    again,
    rest: `${before.slice(0, before.length - ahead.length)}, ${behind.slice(after.length)}`,
  }
}
/** “Sunday 11” may be the 11th: of a call, it is the hour. */
function withoutHour(told: string, at: number, end: number) {
  const [, day = ''] = /^(.*\p{L}) (?:0?[1-9]|1[0-2])$/u.exec(told.slice(at, end)) ?? []
  const [named] = day ? daysIn(day, clockOn(ANY_DAY)) : []
  return named?.isWeekday ? at + day.length : end
}

/** “No need to call before Sunday” */
const UNTIL = /^(?:before|by|until|till?) /iu

/** Without a day where they named only a month or a week */
export interface CallAgain {
  day?: string
  time?: string
}

/** Only where days stand is asked, not which they are. */
const ANY_DAY = '2026-01-01'

const TIME = TIME_OF_DAY.source
export const PART_OF_DAY = writtenSo(
  '(?<= |^)(?:afternoon|evening|tonight|(?:dupur|bik[ae]l|sh?ondh[ay]a|দুপুর|বিক[াে]ল|সন্ধ্যা)(?:e|y|ে|য়)?|(?:sh?okal|সকাল)(?:e|ে)?)$',
)
/** "5 tar por", "৫টার পরে" */
const OR_LATER = '(?: *(?:e?r|এর|ের|র)? *(?:por|পর)(?:e|ে)?(?![\\p{L}\\p{M}]))?'
const HOUR_ALONE = writtenSo(
  `(?<![\\p{L}\\p{M}\\p{N}])(?:(?:at|around|from|by|this|in|the|after|till|until|ra[ae]?te|রাতে) +)*(?<time>${ANY_TIME_OF_DAY.source}|(?<=(?:after|till|until) )(?:1[0-2]|[1-9])(?=[^\\p{L}\\p{N}%]*$|[,;.] ))${OR_LATER}`,
)
/** "He said after 6", "busy till 4" */
const SAID_BEFORE = writtenSo('(?:(?<![\\p{L}\\p{M}])(?:(?:s?he|they) +)?(?:said|says)|(?<=busy))[ :]*$')
/** "5 tay abar", "৫টার পর দিতে বললেন" */
const AGAIN_LAST = writtenSo(
  '^ *(?:(?:abar|again|আবার)(?=[^\\p{L}\\p{N}]*$|[,;.] )|(?:di|kor|দি|কর)(?:te|তে) (?:bol|বল)[\\p{L}\\p{M}]+)',
)
const WISH =
  "(?:(?:(?:s?he|they|i|we|(?:the )?(?:lady|man|guy)|uni|o|tini|উনি|তিনি)(?:['’]ll)?|a|said|says|told|asked|wants?|will|needs?|have|please|pls|so|and|but|to|me|us|must|should|can|bol[a-z]+|বল[\\p{L}\\p{M}]+) +)*"
const CALLS_BEFORE = writtenSo(
  `(?<![\\p{L}\\p{M}])${WISH}(?:(?:call|phone|ring|try)(?:ing)?|callback|follow ?up|again|abar|back|(?:push|move|shift|postpone) (?:it|this|that|(?:the |my )?call|him|her|them) (?:to|until|till)|কল|ফোন|আবার)(?:(?: +|-)(?:him|her|them|it|me|us|back|bk|again|on|in|at|by|after|abar|call|phone|কল|ফোন|আবার))*[ :]*(?:(${TIME}) *(?:on )?)?$`,
)
/** "Bollo robibar phone dite" */
const WISH_BEFORE = writtenSo(`(?<![\\p{L}\\p{M}])${WISH}$`)
const HOUR_BEHIND = writtenSo(
  `^(?:,? +(?:at |@ ?|around |after |from )?|@)(${TIME}|(?:0?[1-9]|1[0-2]|[১-৯]|১[০-২])(?=[^\\p{L}\\p{N}%]*$|[,;.] |\\s+(?:e|te|abar|call|phone|again|and|but|এ|আবার|কল|ফোন)(?![\\p{L}\\p{M}])))${OR_LATER}`,
)
const HOUR_BEFORE = writtenSo(`(?<![\\p{L}\\p{M}])(${TIME}) +$`)
const CALLS_BEHIND = writtenSo(
  '^ *(?:(?:e|te|এ|তে) +)?(?:(?:abar|again|আবার) +(?:(?:(?:try|চেষ্টা)(?: +(?:korbo?|dibo?|করবো?))?|dibo|debo|korbo|দেবো?|দিবো?|করবো?)(?![\\p{L}\\p{M}])|(?:kotha|কথা) +(?:bol|hob|বল|হব)[\\p{L}\\p{M}]+)|(?:(?:abar|again|আবার) +)?(?:call|phone|কল|ফোন)(?: +(?:him|her|them|back|again))*(?: *(?:kor|d|কর|দ)[\\p{L}\\p{M}]+)?(?: +(?:hobe|lagbe|bol[a-z]+|হবে|লাগবে|বল[\\p{L}\\p{M}]+))?)(?![\\p{L}\\p{M}])',
)

/** "Who is next?", "erpor kake call dibo", right after one lead or the call to them */
export const WHO_IS_NEXT = writtenSo(
  "^(?:(?:ok(?:ay)?|and|so|now|then|ar|আর)[\\s,]+)*(?:(?:who(?:m)?(?:[’']?s| is| do i call| to call)? (?:the )?next|next (?:one|lead|call)|next)(?: (?:please|pls|one|lead))?",
  '|(?:er ?por|tar ?por|ekhon|এর ?পরে?|তার ?পরে?|এখন) (?:ke|kake|kar|কে|কাকে|কার)(?: (?:sh?athe|সাথে))?(?: (?:call|phone|কল|ফোন))?(?: (?:d|kor|দ|কর)[\\p{L}\\p{M}]*)?)[^\\p{L}\\p{M}]*$',
)

/** "Not today, I'll call tomorrow at 3 pm", "kal phone dibo, bikal 3 tay", right after a lead: to them, where nobody else is named */
export function callPlanned(text: string): CallAgain | undefined {
  if (text.length > 120 || /[?？]\s*$/.test(text) || !PLANS_IT.test(text)) return undefined
  const [day, ...others] = daysIn(text.replace(NOT_THEN, ''), clockOn(ANY_DAY))
  const plain = text.replace(NOT_THEN, '')
  const said = day && plain.slice(day.at, day.end).replace(/^on /i, '')
  const rest = plain.slice(0, day?.at) + plain.slice(day?.end)
  const [time = ''] = ANY_TIME_OF_DAY.exec(rest) ?? []
  const isTheirs = !/\p{L}/u.test(rest.replace(time, ' ').replace(PLANS_IT, ' ').replaceAll(SAYS_LITTLE, ' '))
  return said && !others.length && isTheirs ? { day: said, ...(time && { time }) } : undefined
}
const PLANS_IT = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:i(?:['’]ll| will) (?:call|phone|ring)|(?:call|phone|কল|ফোন) (?:kor|di|de|কর|দি|দে)(?:bo?|বো?))(?![\\p{L}\\p{M}])",
)
const NOT_THEN = writtenSo(
  '^(?:not (?:today|now|to?morrow)|(?:aa?j(?:ke)?|ekhon|kal(?:ke)?|আজ(?:কে)?|এখন|কাল(?:কে)?) (?:na|noy|না|নয়))[\\s,.]+',
)
const SAYS_LITTLE = new RegExp(
  writtenSo(
    '(?<![\\p{L}\\p{M}])(?:ok(?:ay)?|then|and|so|her|him|them|back|again|at|on|ami|take|oke|ore|unake|abar|tah?ole|আমি|তাকে|ওকে|ওরে|উনাকে|আবার|তাহলে|e|te|tay|এ|তে|টায়)(?![\\p{L}\\p{M}])',
  ),
  'giu',
)
