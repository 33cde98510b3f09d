import { todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { LeaveBalance } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { keptForEach } from '../kept-for-each'
import { seesTimeOf } from '../rights'
import { balancesOf, leaveOfThese } from './balances'
import { leaveTypes } from './leave-types'
import { savedOwed } from './saved-owed'

/** Years of everybody's leave would fill the memory, and one query for each of thousands takes seconds. */
const AT_ONCE = 500
const keptOwed = keptForEach<number>({
  saved: savedOwed,
  spanOf(asked) {
    const [from = '', to = ''] = asked.split(' ')
    return { from, to }
  },
})

/** Days of leave that people still have and would take into the next year, or be paid for. */
export function leaveOwed(call: ReadCall, people: string[]) {
  return carriedTypes(call).length ? sumOf(owedToEach(call).daysOf(people)) : null
}

/** The same person by person, with what is known by now, as it is kept. */
export function owedToEach(call: ReadCall) {
  const types = carriedTypes(call)
  const today = todayBd(call.now)
  const since = `${companyDetails(call).since.slice(0, 4)}-01-01`
  // holidays and hours to come change it for those alone who asked for leave by then
  const spans = { here: `${since} ${today}`, away: `${since} ${today.slice(0, 4)}-12-31 ${today}` }
  const [here, away] = [keptOwed(call, spans.here), keptOwed(call, spans.away)]
  const owedTo = (person: string) => here.get(person) ?? away.get(person)
  function daysOf(people: string[]) {
    const missing = people.filter(person => owedTo(person) === undefined)
    for (let from = 0; from < missing.length; from += AT_ONCE) {
      const some = missing.slice(from, from + AT_ONCE)
      const leaveOf = leaveOfThese(call, some)
      for (const person of some) {
        const leave = leaveOf(person)
        const alike = leave.requests.some(({ end }) => end > today) ? away : here
        alike.set(person, sumOf(balancesOf(call, person, { types, ...leave }).map(owedOf)))
      }
    }
    return people.map(person => owedTo(person) ?? 0)
  }
  const known = new Map([
    [spans.here, here],
    [spans.away, away],
  ])
  return { known, owedTo, daysOf }
}

export function leaveDues(call: ReadCall, person: string, lastDay: string) {
  if (!carriedTypes(call).length || !seesTimeOf(call, person)) return []
  const owed = unusedLeave(call, person, lastDay)
  return [owed ? `${daysText(owed)} of unused leave` : 'No unused leave']
}

/** Days of one who leaves, as they stand in the year in which they do. */
export function unusedLeave(call: ReadCall, person: string, lastDay: string) {
  const types = carriedTypes(call)
  const year = Number([lastDay, todayBd(call.now)].sort()[0]?.slice(0, 4))
  return types.length ? sumOf(balancesOf(call, person, { types, year }).map(owedOf)) : 0
}

const carriedTypes = (call: ReadCall) => leaveTypes(call).filter(({ carryMax }) => carryMax > 0)

/** A request that nobody has approved costs no days yet. */
const owedOf = ({ left, pending }: LeaveBalance) => (left === null ? 0 : Math.max(0, left + pending))
