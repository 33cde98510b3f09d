import { joinNames } from '../../../../model/names'
import { justLookedUp } from '../after-answer/last-used'
import { AND_MORE, lastMeant, pointsTold } from '../after-answer/points-told'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import { questionBefore } from '../tasks/title-as-told'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'
import { namesTold } from './them-for-readers'
import { asEnding } from './those-told'

/**
 * "Which leads has nobody called?", "tell Fahim to call his today", "fahim ke bolo or gula aj e call korte": those beside which his name
 * stands. Nothing where the list doesn't say which are his, as he couldn't know either.
 */
export function withTheirsNamed(thinking: Thinking, use: Use): Use | undefined {
  const { call, turn } = thinking
  const { who, what } = use.values
  const skill = turn.skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill) || typeof who !== 'string' || typeof what !== 'string') return use
  const found = [THEIRS, ASKED_OF_THEIRS, THEIRS_IN_BANGLA].map(form => form.exec(what)).find(Boolean)
  const { before = '', noun, ending = '' } = found?.groups ?? {}
  const [said = ''] = found ?? []
  const last = justLookedUp(thinking)
  if (!said || !last || (noun && !questionBefore(turn).toLowerCase().includes(noun.toLowerCase()))) return use
  const [reader, ...others] = peopleNamed(call, who).people
  const points = pointsTold(lastMeant(turn.messages))
  if (!reader || others.length || !points.length) return use
  // "Which leads of Fahim's are late?" lists his alone
  const isAllTheirs = peopleNamed(call, String(last.values.who ?? '')).people[0]?.id === reader.id
  const theirs = isAllTheirs ? points : points.filter(line => line.includes(reader.name))
  const names = points.some(line => AND_MORE.test(line))
    ? []
    : namesTold(theirs.map(line => `- ${line}`).join('\n'))
  const rest = what.slice(said.length)
  const behind = IN_ENGLISH.test(said) ? '' : asEnding(ending, rest)
  return names.length
    ? { ...use, values: { ...use.values, what: `${before}${joinNames(names)}${behind}${rest}` } }
    : undefined
}

const IN_ENGLISH = /(?<!\p{L})(?:his|hers?|theirs?)(?!\p{L})/iu
const THEIRS =
  /^(?<before>(?:(?:please|to|not) )*\p{L}+ (?:(?:up|back|out|to|with) )?)(?:(?:his|hers|theirs)(?= (?:today|tomorrow|now|first|by|before|at|on|again|asap)(?!\p{L})|[^\p{L}]*$)|(?:his|her|their) (?:own )?(?:ones|(?<noun>\p{L}{3,})s)(?!\p{L}))/iu
/** "Ask Rafiqul what's holding up his", "why his is late" */
const ASKED_OF_THEIRS =
  /^(?<before>(?:what|why|when|where|how|if|whether)(?!\p{L})[^,;:?]{0,60}? )(?:his|hers|theirs)(?= (?:is|was|isn['’]?t|are|has|will|up|late|back|today|tomorrow|now|yet)(?!\p{L})|[^\p{L}]*$)/iu
const THEIRS_IN_BANGLA = writtenSo(
  '^(?<before>)(?:(?:[ou]r|tar|unar|nijer|ওর|উনার|তার|নিজের) ?(?:(?<noun>[\\p{L}\\p{M}]{3,}) ?)??(?:gul[aoi]|ta|গুল[াোি]|টা)) ?(?<ending>r|ke|re|te|র|কে|রে|তে)?(?![\\p{L}\\p{M}])',
)
