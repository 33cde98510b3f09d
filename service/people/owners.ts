import type { ReadCall } from '../kernel/call'
import { everyone } from './everyone'

/** Of the company, not of a record. */
export const companyOwners = (call: ReadCall) =>
  everyone(call).list.flatMap(({ id, role }) => (role === 'owner' ? id : []))
