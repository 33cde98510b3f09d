import type { Skill } from '../../../kernel/skill'
import { changes } from '../changes'
import type { Use } from '../engine'
import { inOtherWords } from '../in-other-words'
import { isSupported, likelySkillsFor } from '../learned'
import { isAboutMe } from '../names/whose'
import type { Thinking } from '../thinking'
import { HARDLY, SURELY } from './how-likely'
import { matches } from './match-skill'
import { meant, WORD_FOR_WORD } from './meant'
import { questionAlone } from './question-alone'
import { saidFor } from './said-for'
import { slotsOf, toUse } from './slots-of'

/** "When will I get my salary, I have to pay house rent": why they ask may name something else that can be looked up. */
export function besideReason(thinking: Thinking, skill: Skill) {
  const { call, index } = thinking
  const question = changes(call, skill) ? undefined : questionAlone(thinking)
  if (!question) return undefined
  // "two girls fainted, who do I call?": nearly all who say the whole of it mean just that
  const [whole] = likelySkillsFor(index, thinking.request)
  if (whole?.skill === skill && whole.chance > SURELY) return undefined
  const found = meant(thinking, matches(call, index, question))
  const [likeliest] = likelySkillsFor(index, question)
  const isSure = likeliest?.skill === found?.skill && (likeliest?.chance ?? 0) > SURELY
  const isFound = found && found.skill !== skill && isSure && !changes(call, found.skill)
  return isFound && mayMean(thinking, found.skill) ? found : undefined
}

/** "Someone is hurt, who do I call?" asks for no lead. */
const mayMean = ({ index, request }: Thinking, skill: Skill) =>
  likelySkillsFor(index, request).some(one => one.skill === skill && one.chance > HARDLY)

/** "Is my probation over? My landlord asks": the question alone. */
export function questionWithReason(thinking: Thinking): Use[] {
  const question = questionAlone(thinking)
  if (!question) return []
  const reason = thinking.request.text.replace(question.text, ' ')
  const whole = meant(thinking, matches(thinking.call, thinking.index, question))
  const uses = whole ? [toUse(whole.skill, whole.values)] : inOtherWords({ ...thinking, request: question })
  // "He shouts at me, what can I do?" asks about just that
  const [likeliest] = likelySkillsFor(thinking.index, thinking.request)
  const isWhole = whole && whole.score > WORD_FOR_WORD && mayMean(thinking, whole.skill)
  const other = !isWhole && likeliest && likeliest.chance > HALF ? likeliest.skill : undefined
  const whatElse = other && isSupported(thinking.index, thinking.request, other) ? other.name : undefined
  // "Nusrat is absent for 2 days, how much is cut?"
  const [whose] = thinking.request.people
  const isOfThem =
    whose !== undefined &&
    !question.people.length &&
    !isAboutMe(question) &&
    whose.end <= thinking.request.text.indexOf(question.text)
  const isOfNothing = likeliest && !likeliest.skill && likeliest.chance > HALF
  return uses.flatMap(use => {
    const skill = thinking.turn.skills.find(one => one.name === use.skill && !changes(thinking.call, one))
    const isMeant =
      skill &&
      (!whatElse || whatElse === use.skill) &&
      (!isOfNothing || isSupported(thinking.index, thinking.request, skill))
    if (!isMeant) return []
    // "My overtime is too low, whom do I talk to?": what it is about stands in the reason
    const chosen = saidFor(thinking, skill, kind => kind === 'choice' || (isOfThem && kind === 'person'))
    const said = skill.readsAll?.(thinking.request.text) ?? saidInForm(skill, reason)
    return { ...use, values: { ...chosen, ...use.values, ...said } }
  })
}

/** "Which leads have gone quiet, no contact for 2 weeks?": that is no reason, but says which. */
const saidInForm = (skill: Skill, reason: string) =>
  Object.fromEntries(
    slotsOf(skill).flatMap(([name, { kind, form }]) => {
      const said = kind === 'text' ? form?.exec(reason)?.[0] : undefined
      return said ? [[name, said]] : []
    }),
  )

const HALF = 0.5
