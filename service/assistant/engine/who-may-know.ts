import type { Use } from './engine'
import { isWish } from './is-wish'
import { isKnownWord, likelySkillsFor } from './learned'
import { asFor } from './match-skill'
import { ownManager } from './people-named'
import { type Request, tellsOfBefore } from './read-request'
import { asks, isNot, saysMuch } from './read-words'
import { inSpan } from './spans'
import { type Thinking, toUse } from './thinking'

/** What isn't kept here somebody knows: "Who has the key of the store?" is for the office. */
export function whoMayKnow({ call, turn, index, request }: Thinking): Use | undefined {
  const skill = turn.skills.find(({ name }) => name === 'whom_to_ask')
  const isOfWork = request.words.some(
    word => saysMuch(word) && !inSpan(request, word) && isKnownWord(index, word),
  )
  // "I don't need leave" asks for nothing
  const isWanted = isWish(index, request) && !request.words.some(isNot)
  // "The iron is broken, a mechanic has to come"
  const isMeant = likelySkillsFor(index, request)[0]?.skill === skill
  const wants = request.isQuestion || request.words.some(asks) || isWanted || isMeant
  if (!skill || !isOfWork || !wants || TO_VEXO.test(request.text)) return undefined
  const contact = turn.skills.find(({ name }) => name === 'person_contact')
  const doer = isMeant ? undefined : doerIn(request)
  if (contact && doer) return toUse(contact, { who: doer })
  const { topic } = asFor(call, index, request, skill)?.values ?? {}
  return topic || ownManager(call) ? toUse(skill, topic ? { topic } : {}) : undefined
}

/** "What did Nadia promise the buyer?", "Nadia buyer ke ki kotha dise?": she knows. */
function doerIn({ text, people, words }: Request) {
  const isToldOf =
    words.some(({ typed }) => /^(?:ki|কি|কী)$/.test(typed)) && tellsOfBefore(words.at(-1)?.typed ?? '')
  return people.find(({ at }) => isToldOf || /\b(?:did|has|had) $/i.test(text.slice(0, at)))?.text
}

const TO_VEXO = /(?<![\p{L}\p{M}])(?:tumi|tomar|তুমি|তোমার|are you|do you)(?![\p{L}\p{M}])/iu
