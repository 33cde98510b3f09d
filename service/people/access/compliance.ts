import type { CompliancePermission } from '../../../model/people/access-levels'
import type { ReadCall } from '../../kernel/call'

/** Whether the caller may do this in compliance. */
export const hasCompliance = (call: ReadCall, permission: CompliancePermission) =>
  call.me.permissions.includes(permission)
