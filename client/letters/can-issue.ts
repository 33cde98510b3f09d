import { outranks } from '../../model/access'
import type { Need } from '../core/client-module'

/** Owners, People admins, and managers to whom somebody reports. */
export const canIssueDocuments: Need = ({ role }, boot) =>
  outranks(role, 'admin') || (role === 'manager' && boot.time?.manages !== false)
