import { daysOf, earlierOf, laterOf } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { approvedLeave, LeaveTypes } from './leave-records'

/** The paid maternity leave that people have in a period: the law pays its days otherwise than those at work. */
export function maternityDays(call: ReadCall, from: string, to: string) {
  const kinds = new Set(
    call
      .records(LeaveTypes)
      .find()
      .filter(({ name }) => /maternity|মাতৃত্ব/i.test(name))
      .map(({ id }) => id),
  )
  const theirs = new Map<string, { start: string; first: string; days: number }>()
  for (const { personId, typeId, paid, start, end } of approvedLeave(call, from, to)) {
    if (!paid || !kinds.has(typeId)) continue
    const first = laterOf(start, from)
    const days = daysOf(first, earlierOf(end, to)).length
    const before = theirs.get(personId)
    theirs.set(personId, before ? { ...before, days: before.days + days } : { start, first, days })
  }
  return theirs
}
