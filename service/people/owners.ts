import type { ChangeCall, ReadCall } from '../kernel/call'
import { notify } from '../notify'
import { everyone } from './everyone'

/** Of the company, not of a record. */
export const companyOwners = (call: ReadCall) =>
  everyone(call).list.flatMap(({ id, role }) => (role === 'owner' ? id : []))

/**
 * Of what could take the company from them: told before it is done, so that whoever is no owner any more hears of it as
 * well, and also to whoever did it, as that may have been somebody else at their computer.
 */
export const tellOwners = (call: ChangeCall, text: string, link = 'access') =>
  notify(call, { to: companyOwners(call), kind: 'security', event: 'people.owners', by: '', text, link })
