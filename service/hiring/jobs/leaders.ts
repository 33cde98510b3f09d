import { isOnStaff } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import type { StoredJob } from './jobs'

/** Whom the hire reports to, their manager first: who left meanwhile leads nobody, and the hiring manager stands in. */
export function leadersOf(
  call: ReadCall,
  { settings, managerId }: Pick<StoredJob, 'settings' | 'managerId'>,
) {
  const { byId } = everyone(call)
  const here = (ids: string[]) =>
    ids.filter(id => {
      const person = byId.get(id)
      return person && isOnStaff(person)
    })
  const named = here(settings.reportsTo ?? [])
  return named.length ? named : here([managerId])
}
