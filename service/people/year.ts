/*
 * Counts the stays on the staff that began within a period, for those who may act as members.
 */
import { hasWorkedHere } from '../../model/people/person'
import { LONG_AGO, staffStays } from '../../model/people/staff-stays'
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
  const stays = [...everyone(call).byId.values()]
    .filter(hasWorkedHere)
    .flatMap(person => staffStays(person, LONG_AGO))
  // Dates are compared as texts, both ends included: from 2026-01-01 to 2026-12-20, a stay that
  // began on either day counts.
  return { company: { joined: stays.filter(stay => from <= stay.from && stay.from <= to).length } }
}
