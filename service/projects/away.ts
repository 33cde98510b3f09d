import { addDays, todayBd } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { ReadCall } from '../kernel/call'
import { Leaves, leaveDuring } from '../time'

/** When people are on leave in the coming days, without its kind and reason: so that work can move before it stalls. */
export function awaySoon(call: ReadCall, days: number, people?: string[]) {
  const today = todayBd(call.now)
  const leaves = call.records(Leaves).find(
    {
      status: 'approved',
      ...leaveDuring(today, addDays(today, days)),
      ...(people && { personId: { in: people } }),
    },
    { by: 'start' },
  )
  const byPerson = groupBy(leaves, ({ personId }) => personId)
  return (person: string) => (byPerson.get(person) ?? []).map(({ start, end }) => ({ from: start, to: end }))
}
