import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'

/**
 * "Moriom's daughter is sick, tell her to go home", "sumi r chuti monjur hoise, oke janao": what is said of something of the reader's own
 * is news to them, and without it they can't know why they are told. That they are late themselves, they know.
 */
export function toldOfOwnThing(
  call: ReadCall,
  { state, telling }: Record<'state' | 'telling', string>,
): string | undefined {
  const refused = REFUSED_TO.exec(state)?.groups
  const english = refused ?? OWN_THING.exec(state)?.groups
  const { whose = '', thing = '' } = english ?? OWN_THING_IN_BANGLA.exec(state)?.groups ?? {}
  const { whom = '', toDo = '' } = (english ? TOLD_TO : TOLD_IN_BANGLA).exec(telling)?.groups ?? {}
  const [owner, ...others] = whom && whose ? peopleNamed(call, whose).people : []
  if (!owner || others.length || (!english && isWholeName(call, state))) return undefined
  const readers = peopleNamed(call, whom).people
  if (!THEM.test(whom) && !(readers.length === 1 && readers[0]?.id === owner.id)) return undefined
  const name = everyone(call).nameOf(owner.id)
  if (refused)
    return `message ${name}: ${upperFirst(refused.refuses ?? '')} you ${refused.rest}. ${upperFirst(toDo)}`
  if (english) return `message ${name}: Your ${thing}. ${upperFirst(toDo)}`
  const your = /[\u0980-\u09ff]/.test(thing) ? 'আপনার' : 'apnar'
  return `${name} ke bolo ${your} ${thing}${toDo && `, ${toDo}`}`
}

/** Of "Akbar aj ashe nai", the last letter is part of his name. */
const isWholeName = (call: ReadCall, state: string) => {
  const [first = ''] = state.split(' ')
  return (
    /(?:r|র)$/iu.test(first) &&
    everyone(call).list.some(({ name }) => name.toLowerCase().split(' ').includes(first.toLowerCase()))
  )
}

const VERB =
  "(?:is|are|was|were|has|have|had|will|would|can|could|does|did|needs?|came|comes|called|calls|rang|broke|arrived|stopped|ended|ends|starts|passed|failed)(?:n['’]?t)?"
/** Of "Sumi's late and the line is waiting", nothing is hers. */
const OWN_THING = writtenSo(
  "^(?<whose>\\p{L}+(?: \\p{L}+)?)['’]s (?<thing>(?!(?:late|sick|ill|here|there|off|out|in|on|at|away|back|not|still|already|going|coming|done|too|very|so|the|an?|been|got) )",
  `(?:[\\p{L}\\d]+ ){1,4}?${VERB}(?!\\p{L}).*)$`,
)
const OWN_THING_IN_BANGLA = writtenSo(
  '^(?<whose>[\\p{L}\\p{M}]+?)(?: ?e?r| ?এর|য়ের|ের|র) (?<thing>[\\p{L}\\p{M}\\d–-]+ \\S.*)$',
)
/** "I can't give Babul leave on the 8th, too much work. Tell him to take the 15th" */
const REFUSED_TO =
  /^(?<refuses>(?:i|we) (?:can['’]?t|can ?not|won['’]?t|will not) (?:give|allow|let|spare|send)) (?<whose>\p{L}+) (?<rest>\S.*)$/isu
const TOLD_TO = writtenSo('^(?:tell|ask|message|text|inform) (?<whom>\\p{L}+) to (?<toDo>\\S.*)$')
const TOLD_IN_BANGLA = writtenSo(
  '^(?<whom>[\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|re|কে|রে) (?:(?:bolo|বলো) (?:je |যে )?(?<toDo>\\S.*)|(?:janao|bolo|জানাও|বলো))$',
)
const THEM = /^(?:him|her|ta|o|una|ona|তা|ও|উনা|ওনা)$/iu
