import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Turn, Use } from '../engine'
import { CALLED } from '../reading/ke-bolo'
import { comparable } from '../reading/read-words'
import { writesToOthers } from './says-nothing'

/** "Has anyone called Faisal?", "ask Tasnim to do it before lunch": she reads “call Faisal before lunch”. */
export function withDoingNamed(call: ReadCall, { messages, skills }: Turn, use: Use): Use {
  const { what } = use.values
  const skill = skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill) || typeof what !== 'string' || !DOES_IT.test(what)) return use
  const asked = comparable(messages.filter(({ who }) => who === 'person').at(-2)?.text ?? '')
  const { verb, done = '', rest = '' } = ASKS_IF_DONE.exec(asked)?.groups ?? {}
  if (!verb && !done) return use
  // “the rent for February” is another one than that for March
  const when = daysIn(rest, clockOf(call)).filter(({ at }) => !/^for /i.test(rest.slice(at)))
  const whom = when.reduceRight((text, { at, end }) => text.slice(0, at) + text.slice(end), rest)
  const toDo = `${verb ?? asOrder(done)} ${whom}`
    .replaceAll(/\s+/g, ' ')
    .replace(/(?: (?:yet|already|on|by|before|until|this|last|at))*[\s?.!]*$/i, '')
  const order = what.replace(DOES_IT, `$1${toDo}`).replace(IF_NOT, ', if you haven’t yet')
  return { ...use, values: { ...use.values, what: order } }
}
/** "Ask him to do it today if not" */
const IF_NOT =
  /,? if (?:not|s?he has(?:n['’]?t| not)|s?he did(?:n['’]?t| not))(?: yet| done it| already)*[\s.!]*$/iu

const DOES_IT = /^((?:(?:to|please|pls) )*)do (?:it|that|so)(?!\p{L})/iu
const SOMEBODY = `(?:any(?:one|body)|some(?:one|body)|${CALLED})`
/** “It” in it would stand for something else that the reader doesn't know. */
const ASKS_IF_DONE = new RegExp(
  `^(?:(?:and|so) )?(?:(?:did|does|will|can) ${SOMEBODY} (?<verb>(?!(?:have|get|come|be|work|know|say)(?!\\p{L}))\\p{L}{3,})|(?:has|have) ${SOMEBODY} (?:already )?(?<done>\\p{L}{2,}ed|paid|sent|met|read|made|written|bought|brought|taken|given)) (?<rest>(?!.*(?<!\\p{L})(?:it|this|that|them|him|her|me|us|my|our|i|we)(?!\\p{L})).+)$`,
  'iu',
)

/** "Called", "filed", "submitted": what one tells somebody to do */
function asOrder(done: string) {
  const known = IRREGULAR[done.toLowerCase()]
  if (known) return known
  const stem = done.slice(0, -2).replace(/([bdgmnprt])\1$/, '$1')
  return ENDS_IN_E.test(stem) ? `${stem}e` : stem
}
const IRREGULAR: Record<string, string> = {
  ...{ paid: 'pay', sent: 'send', met: 'meet', read: 'read', made: 'make', written: 'write' },
  ...{ bought: 'buy', brought: 'bring', taken: 'take', given: 'give' },
}
const ENDS_IN_E = /(?:fil|v|[^e]at|clos|lac|nvit|ang|epar|plet|sur|hir|ssu|dul|duc|ais|^us)$/i
