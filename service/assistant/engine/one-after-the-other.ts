import type { Skill } from '../../kernel/skill'
import type { Use } from './engine'
import { likelySkillsFor } from './learned'
import { MOST_WISHES, ONLY_WHOSE } from './messages/one-by-one'
import { writesToOthers } from './messages/says-nothing'
import { DOUBTED } from './reading/how-likely'
import { type Match, matches } from './reading/match-skill'
import { meant } from './reading/meant'
import { BETWEEN, HOW_LONG } from './reading/question-alone'
import { asks, meansOther, saysLittle, type Word } from './reading/read-words'
import { slotsOf, toUse } from './reading/slots-of'
import type { Thinking } from './thinking'

/** "Who is off and what is due this week" */
export function oneAfterTheOther(thinking: Thinking): Use[] {
  const { call, index, request, read } = thinking
  const parts = request.text.split(BETWEEN).filter(part => part.trim())
  if (parts.length < 2 || parts.length > MOST_WISHES) return []
  // "Who is my manager and what's her number?"
  let about = thinking.earlier ?? request.people[0]?.text
  let first: Skill | undefined
  const each = parts.flatMap((part, place) => {
    const one = read(part, about)
    about = one.people[0]?.text ?? about
    // "Which job has most applicants, and who is its manager?": nobody knows whose before the first is answered
    if (place && !one.people.length && one.words.some(isOfFirst)) return [undefined]
    // "My boss shouts at me, what should I do?" is one question
    if (place && one.words.every(word => saysLittle(word) || asks(word) || HOW_LONG.test(word.typed)))
      return []
    const found = meant(
      thinking,
      matches(call, index, { ...one, isQuestion: one.isQuestion || request.isQuestion }),
    )
    // "When is her interview, and who takes it?" asks for nobody's leave
    const likely = likelySkillsFor(index, one).find(({ skill }) => skill === found?.skill)
    const isDoubtful = (likely?.chance ?? 0) < DOUBTED || (ONLY_WHOSE.test(part) && found?.skill !== first)
    if (place && found && isDoubtful) return [undefined]
    first ??= found?.skill
    return found
  })
  const sure = each.filter(one => one !== undefined)
  if (!sure.length || sure.length < each.length) return []
  const letter = sure[0] && letterToEnd(thinking, sure[0])
  if (letter) return [letter]
  // "Who is off and what is due this week": days at the end are those of all
  const last = JOINED.test(request.text) ? read(parts.at(-1) ?? '').days[0]?.text : undefined
  // "… and tell her to come back on Tuesday": those that she reads are hers alone
  const isWritten = ([name, { kind }]: ReturnType<typeof slotsOf>[number]) =>
    kind === 'text' && last !== undefined && sure.at(-1)?.values[name]?.includes(last)
  const days = slotsOf(sure.at(-1)?.skill).some(isWritten) ? undefined : last
  return sure.map(({ skill, values }) => {
    const slot = slotsOf(skill).find(([, { kind }]) => kind === 'days')?.[0]
    return toUse(skill, { ...(days && slot && { [slot]: days }), ...values })
  })
}

const isOfFirst = (word: Word) =>
  meansOther(word) || /^(?:it|its|seta|setar|oitar|সেটা|সেটার|ওটার|তাদের|তাদেরকে)$/.test(word.typed)

/** "Message Nusrat: I have a fever, I can't come": behind a colon, all is hers to read. */
function letterToEnd({ request: { text, before } }: Thinking, { skill, values }: Match): Use | undefined {
  const slot = writesToOthers(skill) && slotsOf(skill).find(([, { goesOn }]) => goesOn)?.[0]
  const at = slot ? text.indexOf(String(values[slot])) : -1
  return slot && at > 0 && (before || text.slice(0, at).includes(':'))
    ? toUse(skill, { ...values, [slot]: text.slice(at) })
    : undefined
}

const JOINED = /(?<!\S)(?:and|also|plus|ar|ebong|আর|এবং)(?!\S)/i
