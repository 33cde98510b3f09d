import { sumOf } from '../../../../model/numbers'
import type { Skill } from '../../../kernel/skill'
import { changes } from '../changes'
import type { Use } from '../engine'
import { likelySkillsFor } from '../learned'
import { worksTold } from '../names/work-told'
import type { Thing } from '../reading/read-request'
import { isAmong, spanOf } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking, UsesFor } from '../thinking'
import { justLookedUp } from './last-used'
import { lastAnswers } from './points-told'

/** "Which projects are behind?", "who leads it?", "সেটা কবে শেষ": asked of the one project or item that the answer is about, by its name. */
export async function ofWorkTold(thinking: Thinking, usesFor: UsesFor): Promise<Use[]> {
  if (justLookedUp(thinking)?.skill.module !== 'projects') return []
  const uses: Use[] = []
  // where it may have been either of two, both were told
  for (const work of worksTold(thinking.turn.messages)) uses.push(...(await ofWork(thinking, usesFor, work)))
  return uses
}

async function ofWork(thinking: Thinking, usesFor: UsesFor, work: Thing): Promise<Use[]> {
  const { call, turn, index, request, asIf } = thinking
  const left = wholeAbout(request.text, work)
  if (left && !request.days.length) return (await usesFor(asIf(left))).uses
  const it = IT.exec(request.text) ?? IT_IN_BANGLA.exec(request.text)
  const isShort = request.words.length <= MOST_WORDS
  if (!it || !isShort || request.people.length || request.things.length) return []
  // "what is due this week?"
  if (isAmong(request.days, spanOf(it[0], it.index))) return []
  const named = work.kind === 'items' ? work.text : `the project ${work.text}`
  const inBangla = work.kind === 'items' ? work.text : `${work.text} project`
  const { of, at } = it.groups ?? {}
  // "ke dekhche eta"
  const full = IT.test(it[0])
    ? request.text.replace(it[0], named)
    : `${inBangla}${of ? ' er' : at ? ' e' : ' ta'} ${request.text.replace(it[0], '')}`
  const isToldOfWork = (skill: Skill) => skill.module === 'projects' && !skill.guides && !changes(call, skill)
  // a key alone says little of what is asked
  const asked = work.kind === 'items' ? full.replace(work.text, `task ${work.text}`) : full
  const chances = likelySkillsFor(index, asIf(asked).knowing(work).request).map(({ skill, chance }) =>
    skill && isToldOfWork(skill) ? chance : 0,
  )
  // "how much does it cost?" is told by nothing here, however a project stands
  if (sumOf(chances, chance => chance) < LIKELY) return []
  const { uses } = await usesFor(asIf(full).knowing(work))
  // an item may be called by its title now
  const told = lastAnswers(turn.messages).join('\n')
  const isOfIt = ({ skill: name, values: { item, project = item } }: Use) =>
    project &&
    told.includes(String(project)) &&
    turn.skills.some(one => one.name === name && isToldOfWork(one))
  return uses.every(isOfIt) ? uses : []
}

/** "What's left to do?", "how many days left?", "ke korbe?": by themselves, these would be about one's own work or leave. */
function wholeAbout(text: string, { kind, text: name }: { kind: string; text: string }) {
  const isItem = kind === 'items'
  if (WHAT_IS_LEFT.test(text)) return isItem ? undefined : `what is left to do in the project ${name}?`
  if (DAYS_LEFT.test(text))
    return isItem ? `when is the task ${name} due?` : `when does the project ${name} end?`
  return isItem && WHO_DOES.test(text) ? `who is working on the task ${name}?` : undefined
}
const AND = '^(?:(?:and|so|ok|ar|আর) )?'
const WHAT_IS_LEFT = writtenSo(
  `${AND}(?:what(?:['’]?s| is) (?:still )?(?:left|missing|open)(?: to do| there)?|(?:ar )?ki ki baki(?: ache| ase)?|(?:আর )?কী কী বাকি(?: আছে)?)[\\s?.!।]*$`,
)
const DAYS_LEFT = writtenSo(
  `${AND}(?:how (?:many days|much time|long)(?: is| are| do we have)? left|how many days|(?:ar )?koto ?din (?:baki|ache|ase)(?: ache| ase)?|(?:আর )?কত ?দিন (?:বাকি|আছে)(?: আছে)?|(?:kobe|কবে) (?:sh?esh|hobe|শেষ|হবে)(?: (?:hobe|হবে))?|when(?: is it| will (?:it|that) be) (?:due|done|finished|ready|over))[\\s?.!।]*$`,
)
const WHO_DOES = writtenSo(
  `${AND}(?:who(?:['’]?s| is)? (?:(?:doing|does|sending|handling|taking)(?: it| this| that)?|(?:working )?on (?:it|this|that)(?: one)?)|(?:ke|কে) [\\p{L}\\p{M}]+(?:ben?|(?:ch[ch]?h?|t?es)en?|বেন?|ছেন?))[\\s?.!।]*$`,
)

const [MOST_WORDS, LIKELY] = [8, 0.5]
const KINDS = 'project|order|task|item|work|job'
/** "This" and "that" may begin what else is said. */
const IT = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:it|(?:the|this|that) (?:${KINDS})|(?:this|that)(?: one)?(?=[^\\p{L}\\p{N}]*$| (?:late|due|done|finished|over|ready|going|stuck|blocked|end|start)(?!\\p{L})))(?![\\p{L}\\p{M}])`,
)
const CALLED = '(?:project|order|kaj|task|item|প্রজেক্ট|প্রকল্প|অর্ডার|কাজ|টাস্ক|আইটেম)'
const IT_IN_BANGLA = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:(?:[eo]i?|sh?e)ta|(?:[এও]ই?|সে)টা|(?:[eo]i|sh?ei|[এও]ই|সেই) ${CALLED}(?: ?(?:ta|টা))?)(?:(?<of>r| ?er|র|ের| ?এর)|(?<at>te| ?e|তে|ে| ?এ))?(?![\\p{L}\\p{M}])`,
)
