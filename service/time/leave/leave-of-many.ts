import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import { keptForEach } from '../kept-for-each'
import { type LeaveDay, leaveTaken } from './leave-taken'

const keptTaken = keptForEach<LeaveDay[]>({
  isTouched: () => false,
  spanOf(asked) {
    const [from = '', to = ''] = asked.split(' ')
    return { from, to }
  },
})

/** The same as `leaveTaken` for thousands of people: each one's leave is read again only once something changes it. */
export function leaveOfMany(call: ReadCall, from: string, to: string, people: string[]): LeaveDay[] {
  const known = keptTaken(call, `${from} ${to}`)
  const missing = people.filter(id => !known.has(id))
  if (missing.length) {
    const whose = missing.length < FEW ? { in: missing } : undefined
    const taken = groupBy(leaveTaken(call, from, to, whose), ({ personId }) => personId)
    for (const id of missing) known.set(id, taken.get(id) ?? [])
  }
  return people.flatMap(id => known.get(id) ?? [])
}

const FEW = 500
