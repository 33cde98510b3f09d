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
  const [next] = before.flatMap(({ skill: told, values }) => {
    return turn.skills.find(({ name }) => name === told)?.next?.(text, values, request.text) ?? []
  })
  const skill = turn.skills.find(({ name }) => name === next?.skill)
  return next && skill ? [toUse(skill, { ...next.values, ...saidFor(thinking, skill, isTime) })] : []
}
