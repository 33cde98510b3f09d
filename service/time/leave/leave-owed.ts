import { todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { LeaveBalance } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { keptForEach } from '../kept-for-each'
import { seesTimeOf } from '../rights'
import { balancesOf } from './balances'
import { leaveTypes } from './leave-types'

const keptOwed = keptForEach<number[]>()

/** Days of leave that somebody still has and would take into the next year, or be paid for. */
export function leaveOwed(call: ReadCall, people: string[]) {
  const carried = carriedTypes(call)
  if (!carried.length) return null
  const known = keptOwed(call, todayBd(call.now))
  const owed = people.flatMap(person => {
    const days = known.get(person) ?? balancesOf(call, person, { types: carried }).map(owedOf)
    known.set(person, days)
    return days
  })
  return sumOf(owed)
}

/** Of one who leaves, as it stands in the year in which they do. */
export function leaveDues(call: ReadCall, person: string, lastDay: string) {
  const types = carriedTypes(call)
  if (!types.length || !seesTimeOf(call, person)) return []
  const year = Number([lastDay, todayBd(call.now)].sort()[0]?.slice(0, 4))
  const owed = sumOf(balancesOf(call, person, { types, year }).map(owedOf))
  return [owed ? `${daysText(owed)} of unused leave` : 'No unused leave']
}

const carriedTypes = (call: ReadCall) => leaveTypes(call).filter(({ carryMax }) => carryMax > 0)

const owedOf = ({ left }: LeaveBalance) => Math.max(0, left ?? 0)
