/*
 * Answers who may do what in the compliance area by putting its permissions into the terms of the
 * general rights. `may` answers yes or no, while the checks are called for their refusal and their
 * result isn't used.
 */
import { inCompliance } from '../../model/compliance/rights'
import { type CompliancePermission, complianceOf } from '../../model/people/access-levels'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { checkRight, hasRight, isOpenTo } from '../kernel/rights'
import { everyone } from '../people'

export const area = 'compliance'

export const may = (call: ReadCall, permission: CompliancePermission) =>
  hasRight(call, inCompliance(permission))

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

/** For what a method does only in some cases; the rest its `may` says. */
export const checkMay = (call: ReadCall, permission: CompliancePermission) =>
  checkRight(call, inCompliance(permission))

/** Who may own tasks. */
export const complianceStaff = (call: ReadCall) =>
  everyone(call).list.filter(person => isComplianceStaff(call, person))

export function isComplianceStaff(
  call: ReadCall,
  person: Pick<Person, 'signIn' | 'role' | 'compliance'> & { id: string },
) {
  // Comes first, as somebody without a sign-in or any compliance permission is out whatever else
  // holds. The member behind the person must also exist and have the area open for changes.
  if (!person.signIn || !complianceOf(person).length) return false
  const member = call.member(person.id)
  return Boolean(member && isOpenTo(member, area, 'change'))
}

export function checkOwner(call: ReadCall, owner: string) {
  // An empty owner passes: a task or obligation may belong to nobody.
  if (owner && !complianceStaff(call).some(({ id }) => id === owner))
    refuse('Only people with Compliance switched on can own a task. Switch it on in Roles and access.')
}
