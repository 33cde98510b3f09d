import type { Turn } from './engine'
import { asks, counts, denies, meansOther, saysLittle } from './reading/read-words'
import { isInCode } from './reading/record-codes'
import { isAmong } from './reading/spans'
import type { Thinking } from './thinking'

/** Longer texts find nothing: every word has to be in one record. */
const MOST_SEARCHED = 5

export async function wordsThatFind({ call, turn, request, index }: Thinking) {
  if (!turn.skills.some(({ name }) => name === 'find')) return undefined
  const [coded] = request.things
  if (coded) return coded.text
  const telling = request.words.filter(
    word =>
      word.typed.length > 1 &&
      // what is left of “9,000”
      !/^[0০]+$/.test(word.typed) &&
      !isInCode(request.text, word) &&
      ![saysLittle, asks, denies, meansOther, counts].some(is => is(word)) &&
      !SAID_OF_ANYTHING.test(word.typed) &&
      !isAmong(request.days, word),
  )
  const rare = telling.filter(word => !index.meant(word).length)
  const people = request.words.filter(word => isAmong(request.people, word) && !meansOther(word))
  for (const words of [telling, rare, people]) {
    if (!words.length || words.length > MOST_SEARCHED) continue
    const text = words.map(({ typed }) => typed).join(' ')
    if ((await call.ask('search.all', text.slice(0, 200), { limit: 1 })).groups.length) return text
  }
  return undefined
}

/** "No, the other one", "why so low?", "how old are they?", "শুধু আমার" */
const SAID_OF_ANYTHING =
  /^(?:only|sh?udhu|শুধু|others?|ones|same|first|last|old(?:er|est)?|new(?:er|est)?|low(?:er)?|high(?:er)?|late(?:r|st)?|early|earlier|whole|rest)$/

/** How it begins to tell what a search found by words of something that it didn't understand. */
export const FOUND_FOR = 'This is what I found for'

/** What such a search shows by chance was never spoken of, so that “it” is none of that. */
export function isFoundByChance({ messages }: Pick<Turn, 'messages'>) {
  const last = messages.findLast(({ who }) => who === 'skill')
  return messages.some(
    said =>
      said.who === 'vexo' &&
      said.text.includes(FOUND_FOR) &&
      said.uses?.some(({ id }) => last?.who === 'skill' && id === last.use),
  )
}
