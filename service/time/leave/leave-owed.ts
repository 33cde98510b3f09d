import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { balancesOf } from './balances'
import { leaveTypes } from './leave-types'

/** Days of leave that somebody still has and would take into the next year, or be paid for. */
export function leaveOwed(call: ReadCall, people: string[]) {
  const carried = new Set(leaveTypes(call).flatMap(({ id, carryMax }) => (carryMax > 0 ? [id] : [])))
  if (!carried.size) return null
  const owed = people.flatMap(person =>
    balancesOf(call, person)
      .filter(({ typeId }) => carried.has(typeId))
      .map(({ left }) => Math.max(0, left ?? 0)),
  )
  return sumOf(owed)
}
