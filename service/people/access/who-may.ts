import { outranks, type Role } from '../../../model/access'
import type { MethodName } from '../../../model/rpc'
import { areaOf } from '../../kernel/method'
import { mayCall, roleIn } from '../../kernel/rights'
import { everyone } from '../everyone'
import { memberOf } from '../members'
import { keptWhileRoles } from './with-role'

/**
 * Ids of everybody who can take a step: whoever may call the method that takes it. Where that is open to more people than
 * are asked, `least` is the role that those have in its area.
 */
export const whoMay = keptWhileRoles((call, name: MethodName, least: Role = 'guest'): readonly string[] => {
  const method = call.modules.methods.get(name)
  const area = method && method.kind !== 'outer' ? areaOf(method) : undefined
  return everyone(call).list.flatMap(person => {
    const member = person.signIn && memberOf(call, person)
    return member && outranks(roleIn(member, area), least) && mayCall(call, member, name) ? person.id : []
  })
})
