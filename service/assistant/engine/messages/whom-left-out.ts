import { WHENS } from '../../../../model/chat/request-in-bangla'
import { givenName } from '../../../../model/names'
import { justLookedUp } from '../after-answer/last-used'
import { toldRightBefore } from '../after-answer/points-told'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "Whose lead is Bengal Catering?", "anika ke bolo phone dite"; "is Jahanara here?", "nusrat ke jigges koro keno ashe nai": Bangla leaves
 * out whom it is about, and a reader who saw no answer would take it for the writer, or for themselves.
 */
export function withWhomLeftOut(thinking: Thinking, use: Use): Use {
  const { what, who } = use.values
  if (typeof what !== 'string' || !who) return use
  const { turn, last } = thinking
  const read = (text: string) => ({ ...use, values: { ...use.values, what: text } })
  const { early = '', call, late = '' } = CALLS.exec(what)?.groups ?? {}
  const { module = '' } = turn.skills.find(({ name }) => name === last?.skill) ?? {}
  // of money, only an answer that names customers tells whom
  const isOfThem = module === 'leads' || (module === 'money' && OWES.test(toldRightBefore(turn.messages)))
  if (call && isOfThem && justLookedUp(thinking))
    return read(`${/^[a-z]/i.test(call) ? 'oder ke' : 'ওদেরকে'} ${early}${call}${late}`)
  const [, person = ''] = OF_ONE_PERSON.exec(toldRightBefore(turn.messages)) ?? []
  const isReader = person.includes(String(who)) || String(who).includes(givenName(person))
  return person && !isReader && COMES.test(what) ? read(`${givenName(person)} ${what}`) : use
}

const OWES = /\b(?:is owed|customers owe|owes the company|invoices? (?:is|are))\b/i
const OF_ONE_PERSON = /^\[([^\]]+)\]\(people:\d+\) (?!.*\n- )/u
const ALL_OF_THEM = '(?:sh?ob|সব) ?(?:gul[ao]|গুল(?:া|ো)) ?(?:te|ke|re|তে|কে)?'
const CALLS = writtenSo(
  `^(?<early>(?:(?:${WHENS}|(?:aj|kal)(?:ke)?[ri]|(?:আজ|কাল)(?:কে)?[রই]|i|abar|ekta|আবার|একটা) )*)(?:${ALL_OF_THEM} )?(?<call>(?:phone|call|ফোন|কল) (?:kor|di|কর|দি)(?:te|তে))(?<late>[\\s.!।]*)$`,
)
/** "Keno ashe nai", "kal ashbe na" */
const COMES = writtenSo(
  `^(?:(?:${WHENS}) )*(?:(?:keno|kobe|kokhon|কেন|কবে|কখন) (?:${WHENS} )*(?:ash?e(?:ni)?|ash?be|ash?l?o|ja(?:be|y)|ge(?:lo|ch?h?e|se)|thakbe|chh?ilo|আসে(?:নি)?|আসবে|আসল|যা(?:বে|য়)|গে(?:ল|ছে)|থাকবে|ছিলো?)(?: (?:na|nai|ni|না|নাই|নি))?`,
  `|(?:ash?be|ash?e|jabe|thakbe|আসবে|আসে|যাবে|থাকবে) ?(?:na|nai|ni|না|নাই|নি))[\\s.?!।]*$`,
)
