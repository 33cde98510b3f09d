import { hasWorkedHere } from '../../model/people/person'
import type { YearSummary } from '../../model/shell/year'
import type { ReadCall } from '../kernel/call'
import { actsAs } from '../kernel/rights'
import { everyone } from './everyone'

/** How many joined; somebody who left and came back did so twice. */
export function peopleYear(
  call: ReadCall,
  { from, to }: { from: string; to: string },
): Pick<YearSummary, 'company'> {
  if (!actsAs(call.me, 'member', 'people')) return {}
  const starts = [...everyone(call).byId.values()]
    .filter(person => hasWorkedHere(person) && person.role !== 'guest')
    .flatMap(({ startDate, formerStays }) => [startDate, ...formerStays.map(stay => stay.from)])
  return { company: { joined: starts.filter(day => from <= day && day <= to).length } }
}
