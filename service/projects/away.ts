import { addDays, todayBd } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { ReadCall } from '../kernel/call'
import { approvedLeave } from '../time'

/** When people are on leave in the coming days, without its kind and reason: so that work can move before it stalls. */
export function awaySoon(call: ReadCall, days: number, people?: string[]) {
  const today = todayBd(call.now)
  const leaves = approvedLeave(call, today, addDays(today, days), people && { in: people })
  const byPerson = groupBy(leaves, ({ personId }) => personId)
  return (person: string) => (byPerson.get(person) ?? []).map(({ start, end }) => ({ from: start, to: end }))
}
