/*
 * Words the gratuity due at a last day as a list of at most one line, which is empty where nothing
 * is due or the caller may not see it.
 */
import { addDays } from '../../model/dates'
import { gratuityBy } from '../../model/grades/linked-pay'
import { formatTaka } from '../../model/money-text'
import { DOES_SALARIES } from '../../model/payroll/rights'
import { plural } from '../../model/words'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import { People } from '../people'
import { benefitsOf } from './history/benefits-of'
import { paidOn } from './history/paid-on'
import { gradeRights } from './rights'

/** What somebody who leaves has earned as gratuity, for whoever sees their pay. */
export function gratuityDues(call: ReadCall, person: string, lastDay: string) {
  if (!gradeRights(call, person).pay && !hasRight(call, DOES_SALARIES)) return []
  const { pay } = paidOn(call)(person, lastDay)
  // Only an explicit false rules it out: benefitsOf gives an empty object for whoever has no
  // grade.
  if (!pay || benefitsOf(call)(person).gratuity === false) return []
  const { startDate } = call.records(People).need(person)
  // The last day is itself served: from 5 January 2020 to 4 January 2025 is measured up to 5
  // January.
  const { years, total } = gratuityBy(addDays(lastDay, 1), startDate, pay.basic)
  return years && total ? [`${formatTaka(total)} of gratuity for ${plural(years, 'full year')}`] : []
}
