import { isSameName } from '../../../../model/names'
import type { Use } from '../engine'
import type { Thinking } from '../thinking'
import { LINK, pointsTold } from './points-told'

/**
 * "Who has asked for leave?", "approve imran": what that list has of his, though he proposed a raise as well. Where it has both, or nothing
 * of his, the skill asks.
 */
export function asListed({ turn }: Thinking, use: Use): Use {
  const { who, when, about } = use.values
  if (use.skill !== 'approvals_approve' || !who || about) return use
  const lists = turn.messages.map(said => (said.who === 'skill' ? pointsTold(said.text) : []))
  const theirs = (lists.findLast(points => points.length) ?? [])
    .map(point => point.replaceAll(LINK, '$1'))
    .filter(point => isOf(String(who), point))
  const [first, ...others] = theirs
  if (!first) return use
  if (theirs.every(point => OF_LEAVE.test(point)))
    return { ...use, skill: 'leave_approve', values: { who, when } }
  return others.length ? use : { ...use, values: { ...use.values, which: first } }
}

/** Of whom a line tells stands first in it; whom they report to doesn't. */
const isOf = (who: string, point: string) =>
  point.startsWith(who) || isSameName(who, point.split(/[,:]|(?: \p{Ll})/u, 1)[0] ?? '')

const OF_LEAVE = /(?<!\p{L})leave(?!\p{L})/iu
