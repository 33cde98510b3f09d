import { complianceOf } from '../../model/people/access-levels'
import type { ReadCall } from '../kernel/call'
import { everyone } from '../people'

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

/** Ids of everybody who sees them. */
export const withSalaries = (call: ReadCall) =>
  everyone(call)
    .list.filter(person => person.signIn && complianceOf(person).includes('payroll'))
    .map(({ id }) => id)
