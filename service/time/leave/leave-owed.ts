import { todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { keptForEach } from '../kept-for-each'
import { balancesOf } from './balances'
import { leaveTypes } from './leave-types'

const keptOwed = keptForEach<number[]>()

/** Days of leave that somebody still has and would take into the next year, or be paid for. */
export function leaveOwed(call: ReadCall, people: string[]) {
  const carried = leaveTypes(call).filter(({ carryMax }) => carryMax > 0)
  if (!carried.length) return null
  const known = keptOwed(call, todayBd(call.now))
  const owed = people.flatMap(person => {
    const days =
      known.get(person) ??
      balancesOf(call, person, { types: carried }).map(({ left }) => Math.max(0, left ?? 0))
    known.set(person, days)
    return days
  })
  return sumOf(owed)
}
