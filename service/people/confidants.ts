import type { Confidant } from '../../model/people/profile'
import type { ReadCall } from '../kernel/call'
import { withRole } from './access/with-role'
import { everyone, managersOf } from './everyone'

/** Whom people can tell what they can't tell whoever leads them: those who answer for everybody, but for their own managers. */
export function confidants(call: ReadCall): Confidant[] {
  const { byId, nameOf } = everyone(call)
  const managers = managersOf(byId.get(call.me.id))
  return withRole(call, 'admin', 'people').flatMap(id => {
    if (id === call.me.id || managers.includes(id)) return []
    return { id, name: nameOf(id), jobTitle: byId.get(id)?.jobTitle ?? '' }
  })
}
