import { addDays, daysOf, earlierOf, laterOf } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { approvedLeave, LeaveTypes } from './leave-records'

/** So many days of maternity leave are the law's: what a company gives beyond them, it pays as usual. */
const BY_LAW = 120

/**
 * The paid maternity leave that people have in a period, until their last day at most: the law pays its days otherwise than
 * those at work.
 */
export function maternityDays(call: ReadCall, from: string, to: string) {
  const kinds = new Set(
    call
      .records(LeaveTypes)
      .find()
      .filter(({ name }) => /maternity|মাতৃত্ব/i.test(name))
      .map(({ id }) => id),
  )
  const { byId } = everyone(call)
  const theirs = new Map<string, { start: string; first: string; days: number; byLaw: number }>()
  for (const { personId, typeId, paid, start, end } of approvedLeave(call, from, to)) {
    if (!paid || !kinds.has(typeId)) continue
    const first = laterOf(start, from)
    const last = earlierOf(end, earlierOf(byId.get(personId)?.lastDay || to, to))
    if (last < first) continue
    const days = daysOf(first, last).length
    const byLaw = daysOf(first, earlierOf(last, addDays(start, BY_LAW - 1))).length
    const before = theirs.get(personId)
    theirs.set(
      personId,
      before
        ? { ...before, days: before.days + days, byLaw: before.byLaw + byLaw }
        : { start, first, days, byLaw },
    )
  }
  return theirs
}
