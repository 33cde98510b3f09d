import { todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { LeaveBalance } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { keptForEach } from '../kept-for-each'
import { seesTimeOf } from '../rights'
import { balancesOf, leaveOfThese } from './balances'
import { leaveTypes } from './leave-types'

/** Years of everybody's leave would fill the memory, and one query for each of thousands takes seconds. */
const AT_ONCE = 500
const keptOwed = keptForEach<number[]>()

/** Days of leave that somebody still has and would take into the next year, or be paid for. */
export function leaveOwed(call: ReadCall, people: string[]) {
  const carried = carriedTypes(call)
  if (!carried.length) return null
  const known = keptOwed(call, todayBd(call.now))
  const missing = people.filter(person => !known.has(person))
  for (let from = 0; from < missing.length; from += AT_ONCE) {
    const some = missing.slice(from, from + AT_ONCE)
    const leaveOf = leaveOfThese(call, some)
    for (const person of some)
      known.set(person, balancesOf(call, person, { types: carried, ...leaveOf(person) }).map(owedOf))
  }
  return sumOf(people.flatMap(person => known.get(person) ?? []))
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
