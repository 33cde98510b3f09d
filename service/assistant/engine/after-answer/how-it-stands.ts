import { DONE, NO_SECOND, type Said, type Turn, type Use, WAITS } from '../engine'

/** All that was used, the earliest first */
export const usesIn = (messages: Said[]): Use[] =>
  messages.flatMap(said => (said.who === 'vexo' && said.uses) || [])

/** All that came of what was said when something was last used. */
export const lastUses = (messages: Said[]): Use[] =>
  messages.flatMap(said => (said.who === 'vexo' && said.uses?.length ? [said.uses] : [])).at(-1) ?? []

/** On a card, and not only asked about. */
export const isWaiting = ({ id }: Use, messages: Said[]) =>
  messages.some(said => said.who === 'skill' && said.use === id && said.text.endsWith(WAITS))

/** Whether what was to be changed still waits for an answer or a yes. */
export const isOpen = ({ id }: Use, messages: Said[]) =>
  // what is said along with a card comes before it
  messages.findLast(said => said.who === 'skill' && said.use === id)?.text.endsWith(WAITS) ?? true

/** All that was begun along with it and still waits for an answer. */
export const unansweredWith = ({ id }: Use, messages: Said[]) =>
  messages
    .flatMap(said => (said.who === 'vexo' && said.uses?.some(use => use.id === id) ? said.uses : []))
    .filter(use => messages.every(said => said.who !== 'skill' || said.use !== use.id))

export const isDone = ({ id }: Use, messages: Said[]) =>
  messages.some(
    said =>
      said.who === 'skill' && said.use === id && (said.text.startsWith(DONE) || said.text === NO_SECOND),
  )

/** Nothing was said in between, such as a question that wasn't understood. */
export function isJustBefore({ messages }: Turn, last: Use | undefined) {
  const found = messages.findLastIndex(said => said.who === 'skill' && said.use === last?.id)
  const since = messages.slice(found + 1)
  // "which is the biggest?" is still about the list, and so is what comes after it
  const isOfList = (place: number) =>
    since[place + 1]?.who === 'vexo' && OF_THOSE.test(since[place + 1]?.text ?? '')
  return since.filter(({ who }, place) => who === 'person' && !isOfList(place)).length === 1
}

const OF_THOSE =
  /^(?:None\. |These of them have |There is only one on |That is |Of those(?: that I listed| with a day)?, it is|The (?:least|most) of those|Together, those are|There is no one (?:figure|day)|(?:None|\d+) of those ha(?:s|ve) )/
