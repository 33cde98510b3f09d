import { type CompliancePermission, complianceOf, permissionLabel } from '../../model/people/access-levels'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { isOpenTo } from '../kernel/rights'
import { everyone } from '../people'

export const area = 'compliance'

/** What the caller may do in Compliance; nothing for who has no access to it. */
export function permissions(call: ReadCall): CompliancePermission[] {
  const me = everyone(call).byId.get(call.me.id)
  return me ? complianceOf(me) : []
}

export const may = (call: ReadCall, permission: CompliancePermission) =>
  permissions(call).includes(permission)

/** Of the company, not of a task. */
export const companyOwners = (call: ReadCall) =>
  everyone(call).list.flatMap(({ id, role }) => (role === 'owner' ? id : []))

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

export function checkMay(call: ReadCall, permission: CompliancePermission) {
  if (may(call, permission)) return
  refuse(`This needs “${permissionLabel(permission)}”. Ask an owner for it in Roles and access.`, 'forbidden')
}

/** For methods that everybody with any access may call. */
export function checkHasCompliance(call: ReadCall) {
  if (!permissions(call).length)
    refuse('You don’t have access to Compliance. Ask an owner to switch it on for you.', 'forbidden')
}

/** Who may own tasks. */
export const complianceStaff = (call: ReadCall) =>
  everyone(call).list.filter(person => isComplianceStaff(call, person))

export function isComplianceStaff(
  call: ReadCall,
  person: Pick<Person, 'signIn' | 'role' | 'compliance'> & { id: string },
) {
  if (!person.signIn || !complianceOf(person).length) return false
  const member = call.member(person.id)
  return Boolean(member && isOpenTo(member, area, 'change'))
}

export function checkOwner(call: ReadCall, owner: string) {
  if (owner && !complianceStaff(call).some(({ id }) => id === owner))
    refuse('Only people with Compliance switched on can own a task. Switch it on in Roles and access.')
}
