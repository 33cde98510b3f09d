import { outranks } from '../../model/access'
import type { Boot, BootUser } from '../../model/shell/boot'

/** Owners, People admins, and managers to whom somebody reports. */
export const canIssueDocuments = ({ role }: BootUser, boot: Boot) =>
  outranks(role, 'admin') || (role === 'manager' && boot.time?.manages !== false)
