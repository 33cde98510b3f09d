import { monthEnd, monthStart, monthYear, periodText } from '../../../../model/dates'
import { joinNames } from '../../../../model/names'
import { isJustBefore } from '../after-answer/how-it-stands'
import { answerBefore } from '../after-answer/just-told'
import { AND_MORE, LINK } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import type { Clock } from '../days/named-days'
import { daysIn } from '../days/read-days'
import type { Piece } from '../engine'
import { placesNamed } from '../names/item-named'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isBeforeIt } from './reminded-before'

/**
 * "Whose probation ends in January?", "remind me about it on Sunday", "প্রথমটার কথা মনে করিয়ে দিও": a work item called by what was
 * told, as by then nobody knows any more what “it” was.
 */
export function remindedOfIt({ call, turn, last, asked }: Thinking): Piece | undefined {
  const text = comparable(asked.text).trim()
  // there was no day in what was told
  if (isBeforeIt(asked.text)) return { text: BEFORE_WHAT }
  const adds = turn.skills.find(({ name }) => name === 'item_add')
  const said = answerBefore(turn)
  const rest = REMINDS.exec(text)?.slice(1).join(' ')
  if (!adds || !said || rest === undefined || !isJustBefore(turn, last)) return undefined
  const [day, ...others] = daysIn(rest, clockOf(call))
  const [place] = placesNamed(rest)
  const about = (day ? `${rest.slice(0, day.at)} ${rest.slice(day.end)}` : rest).replace(
    place?.said ?? '',
    ' ',
  )
  if (others.length || about.split(/[\s,.!।]+/u).some(word => word && !POINTS.test(word))) return undefined
  const lines = linesMeant(said, place?.at)
  const clock = clockOf(call)
  const told = lines.length === 1 ? daysIn(plain(lines[0] ?? ''), clock) : []
  const ahead = told.find(({ from, to }) => from === to && from > clock.today)
  // "Kamal has no check-in today" is nothing to be reminded of
  if (!ahead && !isPoint(said) && !said.includes('\n- ')) return undefined
  const due = day ? rest.slice(day.at, day.end) : ahead && periodText(ahead.from)
  const question = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  const title = titleOf(lines, withDaysFixed(question, clock, Boolean(due)))
  return title
    ? { use: { id: adds.name, skill: adds.name, values: { title, ...(due && { day: due }), who: 'me' } } }
    : undefined
}

/** The lines of an answer that “it” or “the first one” means; where it has no list, its first */
function linesMeant(told: string, place?: number) {
  const lines = told.trim().split('\n')
  const from = lines.findIndex(isPoint)
  // "Jamuna owes …", and then its payments
  if (from < 0 || from > 1) return place === undefined && !lines[0]?.includes('৳') ? lines.slice(0, 1) : []
  const end = lines.findIndex((line, at) => at > from && !isPoint(line))
  const listed = lines.slice(from, end < 0 ? undefined : end).map(line => line.slice(2))
  return place === undefined ? listed : listed.slice(place, place + 1 || undefined)
}

/** Others may read a title, so it has no amounts. */
function titleOf(lines: string[], question: string) {
  const [one = '', ...others] = lines
  if (!one || lines.length > MOST_NAMED || lines.some(line => AND_MORE.test(line) || SAYS_NOTHING.test(line)))
    return undefined
  const { name, beside = '' } = (!others.length && RECORD_AS_IT_STANDS.exec(one)?.groups) || {}
  if (name) return name + beside
  // "Fire licence: valid until 21 Jan" says all of it, and "Monir Hossain: Mon 4 Jan" not what of
  const isWhole =
    !others.length && !one.includes('৳') && !ONLY_DATED.test(plain(one)) && !DATE_FIRST.test(one)
  return isWhole ? shortened(plain(one)) : `${joinNames(lines.flatMap(namesIn))} (${question})`
}

/** What was “next week” then is another one once it's read, and no day of a question is when it's due. */
function withDaysFixed(question: string, clock: Clock, isDue: boolean) {
  const text = comparable(question)
  return daysIn(text, clock)
    .toReversed()
    .reduce((read, { at, end, from, to }) => {
      const isMonth = from === monthStart(from) && to === monthEnd(from)
      const span = isMonth ? `in ${monthYear(from)}` : `from ${periodText(from)} to ${periodText(to)}`
      const days = from === to ? periodText(from) : span
      return `${read.slice(0, at)}${isDue ? days : ''}${read.slice(end)}`
    }, text)
    .replace(/(?: (?:in|on|is|are))?[\s?.!।]+$/u, '')
    .trim()
}

const isPoint = (line: string) => line.startsWith('- ')
const plain = (line: string) => line.replaceAll(LINK, '$1').replaceAll('**', '')
/** An interview has several applicants. */
function namesIn(line: string) {
  const linked = Array.from(line.matchAll(LINK), ([, name = '']) => name)
  return linked.length ? linked : [line.split(/: |[,;(]/)[0]?.trim() ?? '']
}
/** How far off it was is wrong by the time they read it. */
const shortened = (line: string) =>
  (line.split(/;|\. /)[0] ?? '').replace(/(?:, in \d+ \p{L}+)?[\s.:]+$/u, '')

const MOST_NAMED = 3
const SAYS_NOTHING = /^(?:no|nobody|none|nothing|i)\b/i
const DATE = '(?:\\p{Lu}\\p{Ll}{2} )?\\d{1,2} \\p{Lu}\\p{Ll}{2}'
const ONLY_DATED = new RegExp(`^[^:]+: ${DATE}(?: \\d{4})?$`, 'u')
/** "Open the sixth floor: at risk, 1 late item, 25% done" is another thing by then; a colleague's name alone says nothing. */
const RECORD_AS_IT_STANDS = /^\[(?<name>[^\]]+)\]\((?!people:)[^)]*\)(?<beside> \([^)]*\))?: [^,]+, /u
const DATE_FIRST = new RegExp(`^\\**${DATE}`, 'u')

const BEFORE_WHAT =
  'I added nothing, as I can’t tell before which day. Tell me the day and what it is about, such as “remind me on 6 January to renew the licence”.'

const REMINDS = writtenSo(
  '^(?:(?:ok(?:ay)?|and|please|pls|so|then|can you|could you)[\\s,]+)*remind me(?![\\p{L}\\p{M}])()(.*)$',
  '|^(.*?)(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে করিয়ে) (?:[dদ])[\\p{L}\\p{M}]+(.*)$',
)
/** All that may stand around the day, where nothing is named */
const POINTS = writtenSo(
  '^(?:about|of|on|to|that|it|this|him|her|them|these|those|again|too|please|pls|then',
  '|(?:[oe]|she|oi|ei)ta(?:r|ke)?|tar|[oe]r|[oe]der|tader|kotha|niye|bepare|byapare|amake|ektu|abar|tahole',
  '|(?:[ওএ]|সে|ওই|এই)টা(?:র|কে)?|তার|[ওএ]র|[ওএ]দের|তাদের|কথা|নিয়ে|ব্যাপারে|আমাকে|একটু|আবার|তাহলে|r|er|র|এর)$',
)
