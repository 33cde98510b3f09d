/*
 * Gathers what the screen needs at the start: the caller's own record, levels and rules, and a
 * list of colleagues. That list is empty unless the caller is at least a manager and may read the
 * people area.
 */
import { outranks } from '../../model/access'
import { complianceOf, leadsOf } from '../../model/people/access-levels'
import { addressOf, isOnStaff } from '../../model/people/person'
import type { BootPart } from '../../model/shell/boot'
import type { ReadCall } from '../kernel/call'
import { isOpenTo } from '../kernel/rights'
import { everyone } from './everyone'
import { People } from './people'
import { scopes } from './scope'

/** Who is signed in, and whom the search offers to those who lead others. */
export function boot(call: ReadCall): BootPart {
  const person = call.records(People).need(call.me.id)
  const { id, email, name, preferredName, jobTitle, role } = person
  const { areas, deny } = call.me.access
  const leads = leadsOf(person)
  const compliance = complianceOf(person)
  // A leads level of 'Off' becomes an empty string and 'Caller' becomes 'caller'; compliance is
  // left out altogether when there is none.
  return {
    me: {
      id,
      email,
      name,
      preferredName,
      title: jobTitle,
      role,
      leads: leads === 'Off' ? '' : leads.toLowerCase(),
      ...(compliance.length > 0 && { compliance }),
      rules: { blocked: deny, areas },
    },
    team: outranks(role, 'manager') && isOpenTo(call.me, 'people', 'read') ? team(call) : [],
  }
}

/**
 * Somebody whom the caller sees only as in a directory is still listed, but with an empty email.
 */
function team(call: ReadCall): BootPart['team'] {
  const scopeOf = scopes(call)
  return everyone(call)
    .list.filter(isOnStaff)
    .map(person => ({
      pid: person.id,
      name: person.name,
      title: person.jobTitle,
      email: scopeOf(person.id) === 'directory' ? '' : addressOf(person),
    }))
}
