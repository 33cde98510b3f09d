import type { ReadCall } from '../../../kernel/call'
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
  const name = justToldOf(call, messages)
  if (!name) return others ? { ...use, values: { ...rest, others } } : use
  const [begin = ''] = /^A reminder: /.exec(what) ?? []
  const said = what.slice(begin.length)
  const whole = IT.test(said) ? said.replace(IT, `“${name}”`) : `“${name}”: ${said}`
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

/** What the answer right before this is about, if its first line names it. */
function justToldOf(call: ReadCall, messages: Turn['messages']) {
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  const isJustTold = messages.slice(place).filter(({ who }) => who === 'person').length <= 1
  const [, name = ''] = (isJustTold && NAMED.exec(messages[place]?.text.trim() ?? '')) || []
  return name && !peopleNamed(call, name).people.length ? name : ''
}

/** "Sumi has not passed [Needle safety](…)", but not "see [your leave](…)" */
const NAMED = /^[^[\n]*(?<!\b(?:see|in|on|at|to|from|by) )\[(?!your\b)([^\]]+)\]\(/i
const IT = writtenSo('(?<![\\p{L}\\p{M}])(?:it|this|(?:e|o|se|oi)ta|এটা|ওটা|সেটা)(?![\\p{L}\\p{M}])')
const DOING = 'finish|complete|do|submit|sign|pass|sh?esh?|joma|শেষ|কমপ্লিট|জমা'
const DOES = writtenSo(`^(?:${DOING})$`)
const ANY_WORK = writtenSo(
  `^(?:${DOING}|must|latest|soon|asap|before|moddhe|agey?|kor\\S*|di[bt]\\S*|d(?:ao|en|in)|hobe|মধ্যে|আগে|কর\\S*|দ(?:ি|ে|া)\\S*|হবে)$`,
)
