import { isOnStaff } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import type { StoredJob } from './jobs'

/** Whom the hire reports to, their manager first; who left meanwhile leads nobody. */
export function leadersOf(
  call: ReadCall,
  { settings, managerId }: Pick<StoredJob, 'settings' | 'managerId'>,
) {
  const { byId } = everyone(call)
  const named = settings.reportsTo?.length ? settings.reportsTo : [managerId]
  return named.filter(id => {
    const person = byId.get(id)
    return person && isOnStaff(person)
  })
}
