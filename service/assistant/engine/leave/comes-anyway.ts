import { stays } from '../cards/dropped-from-cards'
import { timeOf } from '../days/time-before'
import type { Piece, Use } from '../engine'
import type { Thinking } from '../thinking'
import { dayTheyCome } from './comes-then'

/**
 * "I'm sick today", "kal ashbo": on a day on which they come, they need no leave. `uses` are what was just wanted, or what this is taken
 * for; a day that ends a longer leave shortens that.
 */
export function answerToComing({ call, turn, request, last }: Thinking, uses: Use[]): Piece[] {
  const said = turn.messages.findLast(({ who }) => who === 'person')?.text ?? ''
  const isLeave = uses.some(({ skill }) => /^leave_(?:request|how)$/.test(skill))
  const day = isLeave && !ENDS_LEAVE.test(request.text) ? dayTheyCome(call, said) : undefined
  if (!day) return []
  const { cards = [], skills } = turn
  const leave = timeOf(call, skills, last)
  const isThatDay = leave && leave.from <= day && day <= leave.to
  if (isThatDay)
    return cards.length ? [{ text: `${stays(cards)} If you come then after all, say “no”.` }] : []
  return [{ text: `You come then, so I ask for no leave.${cards.length ? ` ${stays(cards)}` : ''}` }]
}
const ENDS_LEAVE = /^no, until /i
