import { joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { pointsTold } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Turn, Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { comparable, saysLittle, wordsOf } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { writesToOthers } from './says-nothing'

/**
 * "Who hasn't finished needle safety?", "remind them to finish it by Sunday": whoever reads that didn't see the answer, so it says which
 * course. Several people are written nothing that tells none of them what it is about.
 */
export function withItForReaders(call: ReadCall, { messages, skills }: Turn, use: Use): Use {
  const skill = skills.find(({ name }) => name === use.skill)
  const { what, others, ...rest } = use.values
  if (!skill || !writesToOthers(skill) || typeof what !== 'string' || !lacksIt(call, what)) return use
  const names = justToldOf(call, messages)
  if (!names.length) return others ? { ...use, values: { ...rest, others } } : use
  const [begin = ''] = /^A reminder: /.exec(what) ?? []
  const said = what.slice(begin.length)
  const named = joinNames(names.map(name => `“${name}”`))
  const whole = IT.test(said) ? said.replace(IT, named) : `${named}: ${said}`
  return { ...use, values: { ...use.values, what: begin + whole } }
}

/** "Finish it by Sunday", "robibarer moddhe sesh korte hobe": nothing in it can be what is to be finished. */
function lacksIt(call: ReadCall, what: string) {
  const text = comparable(what.replace(/^A reminder: /, ''))
  const days = daysIn(text, clockOf(call))
  const words = wordsOf(text).filter(word => !isAmong(days, word))
  return (
    words.some(({ typed }) => DOES.test(typed)) &&
    words.every(word => saysLittle(word) || ANY_WORK.test(word.typed))
  )
}

/** What the answer right before this is about: its first line names it, or all that it lists. */
function justToldOf(call: ReadCall, messages: Turn['messages']) {
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  const isJustTold = messages.slice(place).filter(({ who }) => who === 'person').length <= 1
  const told = isJustTold ? (messages[place]?.text.trim() ?? '') : ''
  const [, name] = NAMED.exec(told) ?? []
  const listed = pointsTold(told).map(point => NAMED.exec(point)?.[1] ?? '')
  const names = name ? [name] : listed.length <= MOST_NAMED ? listed : []
  return names.every(one => one && !peopleNamed(call, one).people.length) ? names : []
}
const MOST_NAMED = 5

/** "Sumi has not passed [Needle safety](…)", but not "see [your leave](…)" */
const NAMED = /^[^[\n]*(?<!\b(?:see|in|on|at|to|from|by) )\[(?!your\b)([^\]]+)\]\(/i
const IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|this|them|these|those|(?:e|o|se|oi)ta|এটা|ওটা|সেটা)(?![\\p{L}\\p{M}])',
)
const DOING =
  'finish|complete|do|submit|sign|pass|renew|extend|update|pay|fix|sh?esh?|joma|nobayon|শেষ|কমপ্লিট|জমা|নবায়ন|রিনিউ'
const DOES = writtenSo(`^(?:${DOING})$`)
const ANY_WORK = writtenSo(
  `^(?:${DOING}|them|these|those|must|latest|soon|asap|before|moddhe|agey?|kor\\S*|di[bt]\\S*|d(?:ao|en|in)|hobe|মধ্যে|আগে|কর\\S*|দ(?:ি|ে|া)\\S*|হবে)$`,
)
