import { complianceOf } from '../../model/people/access-levels'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { everyone, hasCompliance } from '../people'

/** For whoever opens or changes anything about pay. */
export function checkSeesSalaries(call: ReadCall) {
  if (!hasCompliance(call, 'payroll')) refuse('Ask an owner for “Salary” in Roles and access.', 'forbidden')
}

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

/** Ids of everybody who sees them. */
export const withSalaries = (call: ReadCall) =>
  everyone(call)
    .list.filter(person => person.signIn && complianceOf(person).includes('payroll'))
    .map(({ id }) => id)
