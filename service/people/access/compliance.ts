import { type CompliancePermission, complianceOf } from '../../../model/people/access-levels'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../everyone'

/** Whether the caller may do this in compliance. */
export function hasCompliance(call: ReadCall, permission: CompliancePermission) {
  const me = everyone(call).byId.get(call.me.id)
  return Boolean(me && complianceOf(me).includes(permission))
}
