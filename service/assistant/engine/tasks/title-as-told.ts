import { monthEnd, monthStart, monthYear, periodText } from '../../../../model/dates'
import { joinNames } from '../../../../model/names'
import { AND_MORE, LINK } from '../after-answer/points-told'
import type { Clock } from '../days/named-days'
import { daysIn } from '../days/read-days'
import { DONE, isOfCard, type Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/** What a reminder is called that is about something just told: whoever reads it later heard nothing of that. */

/** The lines of an answer that “it” or “the first one” means; where it has no list, its first */
export function linesMeant(told: string, place?: number) {
  const lines = told.trim().replace(NOT_FOUND, '').split('\n')
  // what was said of a piece of work stands below it
  if (isOneWork(lines[0] ?? '') && place === undefined) return lines.slice(0, 1)
  const from = lines.findIndex(isPoint)
  // "Jamuna owes …", and then its payments
  if (from < 0 || from > 1) return place === undefined && !lines[0]?.includes('৳') ? lines.slice(0, 1) : []
  const end = lines.findIndex((line, at) => at > from && !isPoint(line))
  const listed = lines.slice(from, end < 0 ? undefined : end).map(line => line.slice(2))
  if (place !== undefined) return listed.slice(place, place + 1 || undefined)
  // nobody is reminded of what is over
  const open = listed.filter(line => !IS_DONE.test(line))
  return open.length ? open : listed
}

/** "I can't find “suir” among your courses: …", "You see only your own leads and sales.", and then what there is */
const NOT_FOUND = /^(?:I can't find|You see only your own) [^\n]+\n+(?=[^\n]+\n- )/

const IS_DONE = /[:,] done (?:on \d|by )/

/** Others may read a title, so it has no amounts. */
export function titleOf(lines: string[], question: string) {
  const [one = '', ...others] = lines
  if (!one || lines.length > MOST_NAMED || lines.some(line => AND_MORE.test(line) || SAYS_NOTHING.test(line)))
    return undefined
  const [, work] = (!others.length && ONE_WORK.exec(one)) || []
  if (work) return work
  const { name, beside = '' } = (!others.length && RECORD_AS_IT_STANDS.exec(one)?.groups) || {}
  if (name) return name + beside
  const [, course] = (!others.length && TELLS_THEM.exec(one)) || []
  if (course) return course
  // "Fire licence: valid until 21 Jan" says all of it, and "Monir Hossain: Mon 4 Jan" not what of
  const isWhole =
    !others.length && !one.includes('৳') && !ONLY_DATED.test(plain(one)) && !DATE_FIRST.test(one)
  return isWhole ? shortened(plain(one)) : `${joinNames([...new Set(lines.flatMap(namesIn))])} (${question})`
}

/** What is to come says all of it, how far off it was aside; "Monir Hossain: Mon 4 Jan" doesn't say what of. */
export function titleBefore(line: string, question: string) {
  const lead = LEAD_STANDS.exec(line)?.[1]
  if (lead) return `Follow up with ${lead}`
  const title = (line.split(';')[0] ?? '')
    .replace(HOW_WORK_STANDS, ', ')
    .replace(WHOSE_FILING, '$1')
    .replace(/(?:, in \d+ \p{L}+)?[\s.:]+$|, in \d+ \p{L}+$/u, '')
  return question && (ONLY_DATED.test(title) || DATE_FIRST.test(title)) ? `${title} (${question})` : title
}

/** "Tania Sultana (Green Valley Resort): Reached, warm, …, next due on Tue 9 Feb" */
const LEAD_STANDS = /^(?:- )?([^:]{2,120}): .*, next due on /s

/** "VAT return · Jan 2027: due Mon 15 Feb 2027, Sharmin Nahar": who files it is no part of its name */
const WHOSE_FILING = /^([^:]+ · [^:]+): due [^,]+(?:, [^,]+)?$/u

/** "MER-8 Packing list: To do · Rakib Hasan · due Sun 28 Feb": how it stood then says nothing later. */
const HOW_WORK_STANDS = /(?<=^(?:- )?\p{Lu}+-\d+ [^:·]+): (?:[^·]+ · )+(?=due )/u

/** The last list that was told, also where something was refused since: "the second one" is still of that. */
export const listBefore = ({ messages }: Turn) =>
  messages.findLast(one => one.who === 'skill' && !one.text.startsWith(DONE) && !isOfCard(one))?.text

/** What the last answer was asked with, without what else they wanted to know of it: "who is on probation and when does it end?" */
export function questionBefore({ messages }: Pick<Turn, 'messages'>) {
  const told = messages.findLastIndex(({ who }) => who === 'skill')
  const asked = messages.slice(0, told).flatMap(({ who, text }) => (who === 'person' ? text : []))
  // "who is on probation?", "when does it end?"
  const question = asked.findLast(text => !POINTS_BACK.test(text)) ?? asked.at(-1) ?? ''
  return comparable(question).replace(AND_ASKED, '').replace(ASKS_WHO, '')
}
const POINTS_BACK = writtenSo(
  '^(?:and |ar |আর )?(?:when|what|how|where|kobe|koto|কবে|কত) (?:(?:does|do|did|is|are|will) (?:it|they|that|this|these|those)|eta|ota|sheta|এটা|ওটা|সেটা)(?![\\p{L}\\p{M}])',
)
const AND_ASKED = writtenSo(
  ',? (?:and|ar|r|আর) (?:when|who|whose|what|which|how|where|kobe|koto|koy|ke|কবে|কত|কয়|কে)(?![\\p{L}\\p{M}]).*$',
)
const ASKS_WHO = /^(?:who(?: is| are|['’]s) |(?:what|which) (?=\p{L}+ are there))/iu

/** What was “next week” then is another one once it's read, and no day of a question is when it's due. */
export function withDaysFixed(question: string, clock: Clock, isDue: boolean) {
  const text = comparable(question)
  return daysIn(text, clock)
    .toReversed()
    .reduce((read, { at, end, from, to }) => {
      const isMonth = from === monthStart(from) && to === monthEnd(from)
      const span = isMonth ? `in ${monthYear(from)}` : `from ${periodText(from)} to ${periodText(to)}`
      const days = from === to ? periodText(from) : span
      return `${read.slice(0, at)}${isDue ? days : ''}${read.slice(end)}`
    }, text)
    .replace(/(?: (?:in|on|is|are|are there))?[\s?.!।]*$/u, '')
    .trim()
}

/** "[MER-10 Photograph the new samples](projects:1): To do · Sajid Karim": where it stands now is nothing to be reminded of */
const ONE_WORK = /^\[(\p{Lu}[\p{Lu}\d]*-\d+ [^\]]+)\]\(projects:\d+\): [^·\n]+ · /u
export const isOneWork = (told: string) => ONE_WORK.test(told)
export const isPoint = (line: string) => line.startsWith('- ')
export const plain = (line: string) => line.replaceAll(LINK, '$1').replaceAll('**', '')
/** An interview has several applicants. */
function namesIn(line: string) {
  const linked = Array.from(line.matchAll(LINK), ([, name = '']) => name)
  return linked.length ? linked : [line.split(/: |[,;(]/)[0]?.trim() ?? '']
}
/** How far off it was is wrong by the time they read it. */
const shortened = (line: string) =>
  (line.split(/;|(?<!\b(?:Md|Mst|Mrs?|Dr))\. /)[0] ?? '').replace(/(?:, in \d+ \p{L}+)?[\s.:]+$/u, '')

const MOST_NAMED = 3
const SAYS_NOTHING = /^(?:no|nobody|none|nothing|i)\b/i
const DATE = '(?:\\p{Lu}\\p{Ll}{2} )?\\d{1,2} \\p{Lu}\\p{Ll}{2}'
const ONLY_DATED = new RegExp(`^[^:]+: ${DATE}(?: \\d{4})?$`, 'u')
/** "Open the sixth floor: at risk, 1 late item, 25% done" is another thing by then; a colleague's name alone says nothing. */
const RECORD_AS_IT_STANDS =
  /^\[(?<name>[^\]]+)\]\((?!people:)[^)]*\)(?<beside> \([^)]*\))?(?:: [^,]+, |, [^,:]+: )/u
/** "**Needle safety**: you pass with 80%, 0 of 3 tries used": as it is for whoever asked, that day */
const TELLS_THEM = /^\*\*([^*]+)\*\*: you /u
const DATE_FIRST = new RegExp(`^\\**${DATE}`, 'u')
