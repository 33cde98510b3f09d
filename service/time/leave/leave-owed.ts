import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { balancesOf } from './balances'
import { leaveTypes } from './leave-types'

/** Days of leave that somebody still has and would take into the next year, or be paid for. */
export function leaveOwed(call: ReadCall, people: string[]) {
  const carried = leaveTypes(call).filter(({ carryMax }) => carryMax > 0)
  if (!carried.length) return null
  const owed = people.flatMap(person =>
    balancesOf(call, person, { types: carried }).map(({ left }) => Math.max(0, left ?? 0)),
  )
  return sumOf(owed)
}
