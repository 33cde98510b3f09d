import { changes } from '../changes'
import type { Use } from '../engine'
import { saidFor } from '../reading/said-for'
import { toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import type { Thinking } from '../thinking'
import { isJustBefore, lastUses } from './how-it-stands'

/** "How much did customers pay?", "and how much did we pay out?": the skill that told the first knows what tells the second. */
export const askedNext = (thinking: Thinking): Use[] =>
  isJustBefore(thinking.turn, thinking.last)
    ? // of two questions at once, either may go on
      nextOf(thinking, lastUses(thinking.turn.messages).toReversed())
    : []

export function nextOf(thinking: Thinking, before: Use[]): Use[] {
  const { turn, request } = thinking
  const text = request.days
    .toReversed()
    .reduce((rest, { at, end }) => `${rest.slice(0, at)}${rest.slice(end)}`, request.text)
    .replace(/\s+/g, ' ')
    .trim()
  const nexts = before.flatMap(({ skill: told, values }) => {
    const next = turn.skills.find(({ name }) => name === told)?.next?.(text, values, request.text)
    return next ? { ...next, told } : []
  })
  const [first] = nexts
  const skill = turn.skills.find(({ name }) => name === first?.skill)
  if (!first || !skill) return []
  const uses = nexts
    // "how many calls did Fahim and Tasnim make?", "how many picked up?": of each of them
    .filter(next => next === first || (next.told === first.told && next.skill === first.skill))
    .map(next => toUse(skill, { ...next.values, ...saidFor(thinking, skill, isTime) }))
  const isSame = (one: Use, other: Use) => JSON.stringify(one.values) === JSON.stringify(other.values)
  const apart = uses.filter((use, place) => uses.findIndex(one => isSame(one, use)) === place)
  return changes(thinking.call, skill) ? apart.slice(0, 1) : apart.toReversed()
}
