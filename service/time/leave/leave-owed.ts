import { todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { LeaveBalance } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { keptForEach } from '../kept-for-each'
import { seesTimeOf } from '../rights'
import { balancesOf, leaveOfThese } from './balances'
import { leaveTypes } from './leave-types'
import { savedOwed } from './saved-owed'

/** Years of everybody's leave would fill the memory, and one query for each of thousands takes seconds. */
const AT_ONCE = 500
const keptOwed = keptForEach<number>({ saved: savedOwed })

/** Days of leave that people still have and would take into the next year, or be paid for. */
export function leaveOwed(call: ReadCall, people: string[]) {
  return carriedTypes(call).length ? sumOf(owedToEach(call).daysOf(people)) : null
}

/** The same person by person, with those who were counted today. */
export function owedToEach(call: ReadCall) {
  const types = carriedTypes(call)
  const known = keptOwed(call, todayBd(call.now))
  function daysOf(people: string[]) {
    const missing = people.filter(person => !known.has(person))
    for (let from = 0; from < missing.length; from += AT_ONCE) {
      const some = missing.slice(from, from + AT_ONCE)
      const leaveOf = leaveOfThese(call, some)
      for (const person of some)
        known.set(person, sumOf(balancesOf(call, person, { types, ...leaveOf(person) }).map(owedOf)))
    }
    return people.map(person => known.get(person) ?? 0)
  }
  return { known, daysOf }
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

/** A request that nobody has approved costs no days yet. */
const owedOf = ({ left, pending }: LeaveBalance) => (left === null ? 0 : Math.max(0, left + pending))
