import { latinDigits } from '../../../../model/bangla-digits'
import {
  addDays,
  daysBetween,
  MONTH_NAMES,
  monthEnd,
  monthStart,
  monthYear,
  periodText,
} from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import type { Skill, Slot } from '../../../kernel/skill'
import { isJustBefore, usesIn } from '../after-answer/how-it-stands'
import { LINK, lastAnswer, lastTold, pointsTold, THAT_IS } from '../after-answer/points-told'
import { changes } from '../changes'
import { isOfCard, type Said, type Turn, type Use } from '../engine'
import { type TimeBefore, tellsOfBefore } from '../reading/read-request'
import { clockFor, tenseFor, tenseOf } from '../reading/read-values'
import { asks, wordsOf } from '../reading/read-words'
import { isTime } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { clockOf } from './company-clock'
import type { Clock } from './named-days'
import { daysIn, FIRST_DAY } from './read-days'

/** "Expenses last month", "and the month before?": the one before or after that which they asked about. */
export function withTimeBefore(call: ReadCall, text: string, { messages, skills }: Turn) {
  const onwards = THEREAFTER.test(text)
  const [, nextAgain] = NEXT_AGAIN.exec(text) ?? []
  const isOfNext =
    nextAgain && (timeOf(call, skills, usesIn(messages).at(-1))?.from ?? '') > clockOf(call).today
  if (isOfNext) return withTimeBefore(call, `tar ${nextAgain}`, { messages, skills })
  const bare = PREVIOUS.exec(text)
  const said = TIME_BEFORE.exec(text) ?? THAN_BEFORE.exec(text) ?? bare
  const [, added, date = added] = DAY_ALONE.exec(text) ?? []
  if (!said && !date && !onwards) return text
  const earlier = messages.slice(
    0,
    messages.findLastIndex(({ who }) => who === 'person'),
  )
  const last = usesIn(earlier).at(-1)
  const asked = timeOf(call, skills, last)
  if (onwards && asked && isJustBefore({ messages, skills }, last)) {
    const from = addDays(asked.to, 1)
    return `and ${periodText(from)} to ${periodText(addDays(from, daysBetween(asked.from, asked.to)))}?`
  }
  if (date || !said) {
    if (!asked || asked.from !== asked.to || !isJustBefore({ messages, skills }, last)) return text
    // "remind me on the 25th" (asked for a yes), "no, the 24th" is no second day
    const corrects =
      !added && messages.some(said => said.who === 'skill' && said.use === last?.id && isOfCard(said))
    const number = latinDigits(date ?? '')
    return corrects
      ? `no, ${periodText(addDays(monthStart(asked.from), Number(number) - 1))}`
      : `and ${number} ${monthYear(asked.from)}`
  }
  const { day, week, month, quarter, next, after = next } = said.groups ?? {}
  // "What did we spend on power?" is told of the last month that there is anything of
  const then =
    asked ?? (month && isJustBefore({ messages, skills }, last) ? monthTold(earlier, call) : undefined)
  // after those of today, “ager mashe” is last month
  const unit = day ? 'day' : week ? 'week' : month ? 'month' : quarter ? 'quarter' : 'year'
  if (bare && !(then && timeLike(then) === unit && isJustBefore({ messages, skills }, last))) return text
  if (!then) return text.replace(THAN_BEFORE, day ? 'yesterday' : `last ${unit}`)
  const months = month ? 1 : quarter ? 3 : 0
  if (after) {
    const from = addDays(then.to, 1)
    const wholeMonths = months ? monthEnd(from, months - 1) : `${from.slice(0, 4)}-12-31`
    const last = day ? from : week ? addDays(from, 6) : wholeMonths
    return `and ${periodText(from)} to ${periodText(last)}?`
  }
  const time = timeBeforeThat(then, unit)
  return THAN_BEFORE.test(text) ? text.replace(THAN_BEFORE, time) : `and ${time}?`
}

/** The month, week or year before a time, as it is named: "December 2026" */
export function timeBeforeThat(then: { from: string }, unit: string) {
  const to = addDays(then.from, -1)
  if (unit === 'month') return monthYear(to)
  const wholeMonths = unit === 'quarter' ? monthStart(to, -2) : `${to.slice(0, 4)}-01-01`
  const from = unit === 'day' ? to : unit === 'week' ? addDays(to, -6) : wholeMonths
  return from === to ? periodText(to) : `${periodText(from)} to ${periodText(to)}`
}

/** The only month that the answer speaks of before its list */
function monthTold(messages: Said[], call: ReadCall) {
  const [head = ''] = lastTold(messages).split('\n')
  const [month, ...others] = new Set(head.match(MONTH_TOLD))
  return month && !others.length ? daysIn(month, clockOf(call))[0] : undefined
}
const MONTH_TOLD = new RegExp(`(?<=\\b(?:in|of) )(?:${MONTH_NAMES.join('|')}) \\d{4}`, 'g')

/** "Approve Sumi's leave", "wait, who else is off that day?": the days on the card. */
export function withDaysOnCard(call: ReadCall, text: string, { cards = [] }: Turn) {
  const isKind = cards.length > 0 && IS_SUCH_DAY.test(text)
  if (!cards.length || !(isKind || (ASKS_WHO.test(text) && THAT_DAY.test(text)))) return text
  const last = cards.filter(({ use }) => use === cards.at(-1)?.use)
  const days = last.flatMap(({ details }) => details.split('\n').flatMap(line => daysIn(line, clockOf(call))))
  const [day] = days
  const isOne = day && days.every(({ from, to }) => from === day.from && to === day.to)
  if (isOne && isKind) return ofSuchDay(text, day)
  return isOne
    ? text
        .replace(THAT_DAY, onDays(day.from, day.to))
        .replace(/^(who|ke|কে) (?:else|ar|aro|আর|আরো) /iu, '$1 ')
    : text
}

/** "Babul wants the 8th and 9th off, can I let him?": all the days in what they said last, also where nothing was looked up for it */
export function daysSaidBefore(call: ReadCall, messages: Said[]) {
  const before = messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  const days = daysIn(before, clockOf(call)).toSorted((one, other) => one.from.localeCompare(other.from))
  const [first, last] = [days[0], days.at(-1)]
  return first && last && { from: first.from, to: last.to }
}

/** "That day", "for those two days", "oi kodin", "ওই দুই দিন": days that only what was told before names */
export const DAYS_POINTED_AT = [
  '(?:(?:(?:on|for) )?(?:that|the same|those)(?: (?:two|three|few|\\d+))? days?|(?:(?:on|for) )?these (?:two|three|four|few|\\d+) days|(?:on )?that (?:morning|afternoon|evening)',
  '|(?:oi|sh?ei) ?sh?omoy(?:e|ta)?|(?:ওই|ঐ|সেই) ?সময়(?:ে|টা)?',
  '|(?:oi|sh?ei?) ?(?:(?:k[ao]y?|dui?|tin|char|\\d+) ?)?din(?:gul[ao])?|ei (?:k[ao]y?|dui?|tin|char|\\d+) ?din',
  '|(?:ওই|ঐ|সেই?) ?(?:(?:কয়?|দুই?|তিন|চার|[\\d০-৯]+) ?)?দিন(?:গুলো|গুলা)?|এই (?:কয়?|দুই?|তিন|চার|[\\d০-৯]+) ?দিন)(?![\\p{L}\\p{M}])',
].join('')

/** "I want leave on the 22nd", "is that a working day?", "oi din ki bondho?" */
const IS_SUCH_DAY =
  /^(?:(?:and|but|wait)[\s,]+)*(?<is>is) (?:it|that|this)(?: day)? (?=(?:an? |also )*(?:work(?:ing)? ?day|holiday|day off|off ?day|weekend|(?:fri|satur|sun)day|closed|open)(?!\p{L}))/iu

const ofSuchDay = (text: string, { from, to }: { from: string; to: string }) =>
  text.replace(IS_SUCH_DAY, `$<is> ${onDays(from, to).replace(/^on /, '')} `)

const [ASKS_WHO, THAT_DAY, THOSE_DAYS] = [
  '^(?:who|how many|is any\\p{L}*|ke|koyjon|ar ke|কে|আর কে|কয়জন)(?![\\p{L}\\p{M}])',
  '(?<=^|\\s)(?:(?:on )?(?:that|the same|those) days?|then|(?:oi|o|s[eh]+i?) ?din|(?:ওই|সেই|সে) ?দিন)(?![\\p{L}\\p{M}])',
  `(?<=^|\\s)${DAYS_POINTED_AT}`,
].map(one => writtenSo(one)) as [RegExp, RegExp, RegExp]

/** "When is Imran's leave?", "is Nadia here those days?": the only ones ahead that were told, or else those that were asked about. */
export function withDaysTold(call: ReadCall, text: string, { messages, skills }: Turn) {
  const said = IS_SUCH_DAY.test(text) ? daysSaidBefore(call, messages) : undefined
  if (said) return ofSuchDay(text, said)
  if (WHO_THEN.test(text)) {
    const asked = timeOf(call, skills, usesIn(messages).at(-1)) ?? daysSaidBefore(call, messages)
    return asked ? text.replace(WHO_THEN, onDays(asked.from, asked.to)) : text
  }
  const those = [THOSE_DAYS, OPEN_THEN, TOLD_THEN].find(one => one.test(text))
  if (!those) return text
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  // "and after that?" was told as “That is Sun 21 Feb”
  const picked = messages.findLast(({ who }) => who !== 'person')
  const one = picked?.who === 'vexo' && picked.text.startsWith(THAT_IS) ? picked : undefined
  const told = one ? { text: `- ${one.text}` } : messages[place]
  if (!told || (!one && messages.slice(place).filter(({ who }) => who === 'person').length !== 1)) {
    // "can I take the 16th off?" (asked which kind), "who else is off that day?"
    const said = those === THOSE_DAYS ? daysSaidBefore(call, messages) : undefined
    return said && mayBeThose(text, said)
      ? text.replace(those, pointed => daysLike(pointed, onDays(said.from, said.to)))
      : text
  }
  const { ahead, spans } = daysListed(call, told.text)
  const uses = usesIn(messages)
  // "Sumi wants Sunday and Monday off, has she enough left?" is told without them
  const isUntold = those === THOSE_DAYS && !spans.size
  const asked = timeOf(call, skills, uses.at(-1)) ?? (isUntold ? daysSaidBefore(call, messages) : undefined)
  const [from, to] =
    spans.size === 1
      ? ([...spans][0]?.split(' ') ?? [])
      : asked || those !== OPEN_THEN
        ? [asked?.from, asked?.to]
        : inOneRow(ahead)
  return from && to
    ? text
        .replace(those, said => (mayBeThose(said, { from, to }) ? daysLike(said, onDays(from, to)) : said))
        .replace(/(?<=\b(?:keep|block|reserve) )(?:on|from) (?=\d)/i, '')
    : text
}

/** "When is Babul on leave?" (twice), "who else is off that day?": for each of them; nothing where it is clear, or no question. */
export function eachDayTold(call: ReadCall, text: string, { messages, skills }: Turn) {
  const { text: told = '' } = lastAnswer(messages).isJustNow ? lastAnswer(messages) : {}
  const [pointed = ''] = THOSE_DAYS.exec(text) ?? []
  const isAsked = wordsOf(text).some(asks) || /[?？]\s*$/.test(text)
  if (!pointed || !isAsked || MANY_DAYS.test(pointed) || timeOf(call, skills, usesIn(messages).at(-1)))
    return []
  const { ahead, spans } = daysListed(call, told)
  return spans.size > 1 && spans.size <= MOST_OFFERED
    ? ahead.map(({ from, to }) => text.replace(pointed, daysLike(pointed, onDays(from, to))))
    : []
}
const MOST_OFFERED = 4
const MANY_DAYS = writtenSo('(?<!\\p{L})those(?!\\p{L})|gul[ao]|গুল[াো]')

/** Those ahead that a list tells, or else all of it */
function daysListed(call: ReadCall, told: string) {
  const clock = clockOf(call)
  const listed = pointsTold(told).flatMap(line => dayOf(line.replaceAll(LINK, '$1'), clock) ?? [])
  const ahead = listed.filter(({ to }) => to >= clock.today)
  return { ahead, spans: new Set((ahead.length ? ahead : listed).map(({ from, to }) => `${from} ${to}`)) }
}

/** "Winter order (on the ship by the end of January): to be finished by 7 Feb" is of 7 February; what is done by then has no first day. */
function dayOf(line: string, clock: Clock) {
  const [day] = [line.replaceAll(/ \([^()]*\)/g, ''), line].flatMap(text => daysIn(text, clock))
  return day?.from === FIRST_DAY ? { from: day.to, to: day.to } : day
}

/** "Who is off in December?", "tell her we need somebody for those two days": never the whole month */
export const mayBeThose = (said: string, { from, to }: { from: string; to: string }) =>
  !COUNTED.test(said) || daysBetween(from, to) < 7
const COUNTED = writtenSo('\\d|two|three|few|k[ao]y?|dui?|tin|char|[০-৯]|কয়?|দুই?|তিন|চার')

/** As whoever says “oi din” or “ওইদিন” writes days: "18 Jan 2027 er age", "14 Jan 2027 থেকে 16 Jan 2027" */
export const daysLike = (said: string, days: string) =>
  IN_ENGLISH.test(said)
    ? days +
      said.replace(/^.*?(?: (?=morning|afternoon|evening)|$)/i, part => (part === said ? '' : ' in the '))
    : days.replace(/^on /, '').replace(/^from (.+) to /, `$1 ${/^[a-z]/i.test(said) ? 'theke' : 'থেকে'} `)
const IN_ENGLISH = /(?<!\p{L})(?:that|these|the same|those|then)(?!\p{L})/iu

/** "Who is off tomorrow?", "who else is out then?": not "who do I ask then?" */
const WHO_THEN =
  /(?<=^(?:and )?who (?:else )?(?:is|are|was|were|will be) (?:off|out|away|absent|late|on leave|here|working|missing|sick) )then(?=[^\p{L}\p{N}]*$)/iu

/** Of the next holidays, the first: of Eid, each of its days is told. */
export function inOneRow([first, ...others]: { from: string; to: string }[]) {
  if (!first) return []
  const to = others.reduce((last, one) => (one.from === addDays(last, 1) ? one.to : last), first.to)
  return [first.from, to]
}

/** "Is the factory closed then?", "who works then?" */
const OPEN_THEN = writtenSo(
  '(?<=^(?:(?:and|so) )?(?:is|are|will|do|does|who) (?:.{2,40} )?(?:open|closed?|works?|working|off|here|in|away|free) )then(?=[^\\p{L}\\p{N}]*$)',
  '|(?<=^(?:(?:ar|আর) )?)(?:tokhon|তখন)(?= (?:.{1,30} )?(?:bondh?o|khola|off|kaj|thakb[eo]|বন্ধ|খোলা|অফ|কাজ|থাকবে?)(?![\\p{L}\\p{M}]))',
)

/** "Ask Rubel to look after her line then", "Nadia ke bolo tokhon amar kaj dekhte" */
const TOLD_THEN = writtenSo(
  '(?<=^(?:tell|ask) \\S{1,40}(?: \\S{1,40})? to [^,;.]{3,80} )then(?=[^\\p{L}\\p{N}]*$)',
  '|(?<=(?:ke|কে) (?:bol(?:o|en|un)|janao|বলো|বলেন|বলুন|জানাও) )(?:tokhon|তখন)(?= )',
)

export const onDays = (from: string, to: string) =>
  from === to ? `on ${periodText(from)}` : `from ${periodText(from)} to ${periodText(to)}`

/** What people call as long a time: after sales of October to December, “the one before” is a quarter. */
export function timeLike({ from, to }: { from: string; to: string }) {
  const length = daysBetween(from, to) + 1
  const [time = 'year'] = Object.entries(LONGEST).find(([, days]) => length <= days) ?? []
  return time
}
const LONGEST = { day: 1, week: 7, month: 31, quarter: 92 }

/** The time that a skill was asked for, as it was read there: in December, the profit "in February" is that of a month which is over. */
export function timeOf(call: ReadCall, skills: Skill[], last: Use | undefined) {
  const skill = skills.find(({ name }) => name === last?.skill)
  if (!skill) return undefined
  return Object.entries<Slot>(skill.takes).flatMap(([name, slot]) =>
    isTime(slot.kind) && last?.values[name]
      ? daysIn(String(last.values[name]), clockFor(call, skill, slot, last.values))
      : [],
  )[0]
}

/** "Who was late yesterday", "and on Sunday?": a bare day lies where the last question was. */
export function timeBefore(
  call: ReadCall,
  skill: Skill,
  { messages, skills }: Turn,
  last: Use | undefined,
): TimeBefore {
  const beside = timeOf(call, skills, last)
  const times = Object.values<Slot>(skill.takes).filter(({ kind }) => isTime(kind))
  const [tense] = times.length ? times.map(slot => tenseFor(call, skill, slot)) : [tenseOf(call, skill)]
  const isAhead = beside && beside.from > clockOf(call).today
  // "who came today", "tomorrow", "saturday": those who come are asked for by now
  if (tense === 'past' && isAhead) return { beside, isLater: true }
  // "what will she earn in January", "and in February?": the next one, too
  if (tense === 'soon' && isAhead) return { tense: 'lately', beside, isLater: true }
  // whether Monday is worked lies ahead, unless they just asked when she came on Sunday
  const mayBeOver = tense === 'lately' && !changes(call, skill)
  if (tense && !mayBeOver) return { tense, beside }
  const isBehind = beside && beside.to < clockOf(call).today
  const [before] = messages.filter(({ who }) => who === 'person').slice(-2)
  const isOver = times.some(one => one.isOver)
  const isPast = !isAhead && (isOver || tellsOfBefore(before?.text ?? ''))
  return isPast
    ? { tense: 'past', beside, isPastBefore: isOver ? undefined : true }
    : { tense: isBehind ? undefined : tense, beside }
}

const GOES_ON = '(?:(?:and|what about|how about|ar|আর)\\s+)?(?:(?:in|for|on|of|from)\\s+)?'
const HELD_AGAINST = '(?:cheye|chaite|tulonay|theke|চেয়ে|চাইতে|তুলনায়|থেকে)(?![\\p{L}\\p{M}])'
const TIMES =
  '(?:(?<day>day|din|দিন)|(?<week>week|sh?optaho?|সপ্তাহ)|(?<month>month|mash?|মাস)|(?<quarter>quarter|কোয়ার্টার)|year|bochor|বছর)'
/** "Who was late on 28 December?", "29?", "and the 30th": in that month. A number alone may count anything. */
const DAY_ALONE =
  /^(?:(?:and|what about|how about|a?r|আর) (?:on )?(?:the )?([012০১২]?[\d০-৯]|[3৩][01০১])(?:st|nd|rd|th)?(?: ?(?:tarikhe?|তারিখে?))?[\s?.!।]*|(?:on )?(?:the )?([012০১২]?[\d০-৯]|[3৩][01০১])(?:(?:st|nd|rd|th)[\s?.!]*| ?(?:tarikhe?|তারিখে?)[\s?.!।]*|\s*\?))$/iu

/** "Who is on leave from 1 to 7 January?", "and after?": as many days from there */
const THEREAFTER = new RegExp(
  '^(?:(?:and|ar|আর) )?(?:after(?:wards?| that| then)?|(?:tar|er) ?por(?:e)?|(?:তার|এর) ?পর(?:ে)?)[^\\p{L}\\p{M}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "The month before", "tar ager mashe", "and the month after" */
const TIME_BEFORE = new RegExp(
  `^${GOES_ON}(?:the|tar|er|তার|এর) (?:(?:ager|আগের|(?<next>porer|পরের)) )?${TIMES}(?:(?<=ager.*|porer.*)(?:e|er)?|(?<=আগের.*|পরের.*)(?:ে|ের|র)?|(?<=the.*) before|(?<=the (?:week|month|quarter|year)) (?<after>after))[^\\p{L}\\p{M}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Costs last month", "ager mashe?", "and the previous week?": not the same one again */
const PREVIOUS = writtenSo(
  `^${GOES_ON}(?:the )?(?:ager|আগের|previous) ${TIMES}(?:e|er|ে|ের|র|য়)?(?: ?(?:ta|টা))?[^\\p{L}\\p{M}\\p{N}]*$`,
)
/** "Who is on leave next week?", "ar porer soptahe?": never the same week twice */
const NEXT_AGAIN = writtenSo(
  `^(?:(?:ar|আর) )?((?:porer|পরের) ${TIMES}(?:e|er|ে|ের|র)?)[^\\p{L}\\p{M}\\p{N}]*$`,
)
/** "Is it more than the month before?", "tar ager masher cheye beshi?", and right after January “ager masher cheye beshi?” */
const THAN_BEFORE = new RegExp(
  `(?:(?<=\\bthan )the|(?:(?<![\\p{L}\\p{M}])(?:tar|er|তার|এর) |^(?:(?:ar|eta|ota|আর|এটা|ওটা) )?(?:(?:ki|কি) )?)(?:ager|আগের)) ${TIMES}(?:(?<=\\bthan the \\S+) before(?!\\p{L}| last)|(?<=(?:ager|আগের) \\S+)(?:er|ের|র)?(?= ${HELD_AGAINST}))`.normalize(
    'NFKC',
  ),
  'iu',
)
