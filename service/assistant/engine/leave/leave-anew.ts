import type { ReadCall } from '../../../kernel/call'
import { isOpen, isWaiting, usesIn } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Use } from '../engine'
import type { Thinking } from '../thinking'

/** "I need casual leave on Sunday" (on a card), "I want sick leave on Sunday": nobody is off twice, so that card takes the place of the first. */
export function withLeaveAnew({ call, turn: { messages } }: Thinking, use: Use): Use {
  if (!isWholeLeave(use) || use.insteadOf) return use
  const before = usesIn(messages).findLast(
    one => isWholeLeave(one) && isWaiting(one, messages) && isOpen(one, messages) && areSame(call, one, use),
  )
  return before ? { ...use, insteadOf: before.id } : use
}

/** Half a day may well come beside the other half. */
const isWholeLeave = ({ skill, values }: Use) =>
  skill === 'leave_request' && Object.keys(values).every(name => WHOLE.has(name) || !values[name])
const WHOLE = new Set(['when', 'kind', 'usual', 'reason', 'count'])

function areSame(call: ReadCall, one: Use, other: Use) {
  const [first, second] = [one, other].map(({ values }) => daysIn(String(values.when ?? ''), clockOf(call)))
  return Boolean(first?.some(({ from, to }) => second?.some(days => from <= days.to && days.from <= to)))
}
