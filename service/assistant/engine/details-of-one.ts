import { changes } from './changes'
import type { Use } from './engine'
import { asks, joins, saysMuch, type Word } from './reading/read-words'
import { inSpan } from './reading/spans'
import { hasCondition } from './reading/wishes'
import type { Thinking, UsesFor } from './thinking'
import { covers } from './told-already'

/** "Babul's phone and address", "hasina r bank account ar NID number": each of both, where no one skill tells them */
export async function detailsOfOne(thinking: Thinking, usesFor: UsesFor): Promise<Use[] | undefined> {
  const { call, turn, request, asIf } = thinking
  const { people, words, text } = request
  if (people.length !== 1 || words.length > FEW || hasCondition(request)) return undefined
  const isNamed = (word?: Word) => word && saysMuch(word) && !asks(word) && !inSpan(request, word)
  const place = words.findIndex(
    (word, at) => (joins(word) || word.typed === 'r') && isNamed(words[at - 1]) && isNamed(words[at + 1]),
  )
  if (place < 0) return undefined
  const begin = words[words.slice(0, place).findLastIndex(word => !isNamed(word)) + 1]?.at
  const next = words.slice(place + 1)
  const end = next[(next.findIndex(word => !isNamed(word)) + 1 || next.length + 1) - 2]?.end
  const parts = [
    text.slice(0, words[place - 1]?.end) + text.slice(end),
    text.slice(0, begin) + text.slice(next[0]?.at),
  ]
  const found = (await Promise.all(parts.map(async part => (await usesFor(asIf(part))).uses))).flat()
  const [one, other, ...more] = found
  const isTold = ({ skill: name, values }: Use) =>
    values.who && turn.skills.some(skill => skill.name === name && !changes(call, skill) && !skill.guides)
  if (!one || !other || more.length || !found.every(isTold)) return undefined
  // what tells all of them tells the one as well
  return covers(one, other) ? [other] : covers(other, one) ? [one] : [one, other]
}
/** Words of whoever only asks for what is on file of somebody */
const FEW = 14
