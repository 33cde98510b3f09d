import { justLookedUp, lastSkill } from '../after-answer/last-used'
import { partiesTold } from '../after-answer/party-told'
import type { Use } from '../engine'
import { saysHim } from '../reading/read-request'
import { slotsOf } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isAboutMe } from './whose'

/**
 * "When did she join?", as the first that somebody asks, isn't about themselves, nor is "how much did we sell to him?", after a list of
 * customers, about the profit of the company.
 */
export function isOfNobodyKnown(thinking: Thinking, uses: Use[]) {
  const { turn, request } = thinking
  // "who owes us?", "what did we sell them in January?": to which of those, and not all that was sold
  // which leads were won says nothing of customers in the books
  const told = lastSkill(thinking)?.module
  const isOfOne = ({ skill: name }: Use) =>
    turn.skills.some(
      one => one.name === name && (one.comparedBy || (told === 'money' && one.module === 'leads')),
    )
  if (
    TRADED_WITH_THEM.test(request.text) &&
    partiesTold(turn).length > 1 &&
    uses.length &&
    uses.every(isOfOne)
  )
    return true
  // "who bought uniforms?", "how much did they pay?" isn't one's own pay
  const before = justLookedUp(thinking)?.skill.module
  const isOfAsker = ({ skill: name }: Use) =>
    turn.skills.some(one => one.name === name && !one.guides && thinking.index.isForAsker(one))
  const isOfOthers = (before === 'leads' || before === 'money') && THEY.test(request.text)
  if (isOfOthers && !isAboutMe(request) && uses.length && uses.every(isOfAsker)) return true
  const isTheirs = THEIRS.test(request.text) && !OF_WHOM_ASKED.test(request.text)
  if (request.people.length || isAboutMe(request) || !(isTheirs || request.words.some(saysHim))) return false
  const isOwn = ({ skill: name, values }: Use) => {
    const skill = turn.skills.find(one => one.name === name)
    const slots = slotsOf(skill)
    if (isTheirs && skill?.module !== 'people') return false
    const isOfCompany =
      skill?.module === 'money' &&
      skill !== lastSkill(thinking) &&
      slots.every(([slot, { kind }]) => isTime(kind) || !values[slot])
    return (
      // what has to know asks itself
      (isOfCompany || slots.some(([, { kind, question }]) => kind === 'person' && !question)) &&
      !slots.some(
        ([slot, { kind, names }]) => (kind === 'person' || kind === 'group' || names) && values[slot],
      )
    )
  }
  return uses.length > 0 && uses.every(isOwn)
}

const THEY = writtenSo('(?<![\\p{L}\\p{M}])(?:they|tara|ora|তারা|ওরা)(?![\\p{L}\\p{M}])')
const TRADED_WITH_THEM = writtenSo(
  '(?<!\\p{L})(?:(?:s[eo]ll?d?|pay|paid|give|gave|owe|charged?)(?: to)?|from|to|with|on) them(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:tader|oder|তাদের|ওদের) (?:kach?h?e?|theke|কাছে?|থেকে)(?![\\p{L}\\p{M}])',
)

/** "Who owes us?", "their phone number?": those of customers are no colleagues' */
const THEIRS = writtenSo('(?<![\\p{L}\\p{M}])(?:their|tader|oder|তাদের|ওদের)(?![\\p{L}\\p{M}])')

/** "Who hasn't sent their details?" */
const OF_WHOM_ASKED = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:who|which|every(?:body|one)|nobody|ke ke|kara|কে কে|কারা)(?![\\p{L}\\p{M}])',
)

export const WHOM_MEANT = 'Whom do you mean? Ask me again with the name.'
