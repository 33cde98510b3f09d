import { outranks } from '../../model/access'
import { ALL_COMPLIANCE } from '../../model/people/access-levels'
import { isOnStaff } from '../../model/people/person'
import type { BootPart } from '../../model/shell/boot'
import type { ReadCall } from '../kernel/call'
import { everyone } from './everyone'
import { People } from './people'
import { scopes } from './scope'

/** Who is signed in, and whom the search offers to those who lead others. */
export function boot(call: ReadCall): BootPart {
  const { id, email, name, jobTitle, role, leads, compliance } = call.records(People).need(call.me.id)
  const { areas, deny } = call.me.access
  const permissions = role === 'owner' ? ALL_COMPLIANCE : compliance
  return {
    me: {
      id,
      email,
      name,
      title: jobTitle,
      role,
      leads: role === 'owner' ? 'manager' : leads === 'Off' ? '' : leads.toLowerCase(),
      ...(permissions.length > 0 && { compliance: permissions }),
      tz: '',
      clock: '',
      rules: { blocked: deny, areas },
    },
    team: outranks(role, 'manager') ? team(call) : [],
  }
}

function team(call: ReadCall): BootPart['team'] {
  const scopeOf = scopes(call)
  return everyone(call)
    .list.filter(isOnStaff)
    .map(({ id, name, jobTitle, email }) => ({
      pid: id,
      name,
      title: jobTitle,
      email: scopeOf(id) === 'directory' ? '' : email,
    }))
}
