/*
 * Answers the kernel's questions about who belongs to a company, in its own Member shape instead
 * of the full person record. Lookups by id, by email and for the owner all end in memberOf, which
 * passes a missing person on as undefined. The other entries give plain lists, counts or ids.
 */
import type { AccessArea } from '../../model/access'
import { complianceOf } from '../../model/people/access-levels'
import { addressOf, hasStarted, isOnStaff, type Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import type { Members } from '../kernel/module'
import type { Rec } from '../kernel/store/kind'
import { rulesOf } from './access/rules'
import { everyone } from './everyone'
import { People } from './people'
import { seeing } from './scope'

export const members: Omit<Members, 'readAll'> = {
  get: (call, id) => memberOf(call, call.records(People).get(id)),
  byEmail(call, email) {
    const people = call.records(People)
    // A current address goes before one that is only noted as `newEmail`, so if two people match,
    // the one who has it now is found.
    return memberOf(call, people.first({ email }) ?? people.first({ newEmail: email }))
  },
  emails: call =>
    [...everyone(call).byId.values()].flatMap(person =>
      [addressOf(person), person.newEmail ?? ''].filter(Boolean),
    ),
  owner: call =>
    memberOf(
      call,
      everyone(call).list.find(({ role, signIn }) => role === 'owner' && signIn),
    ),
  joined: call => everyone(call).list.filter(hasStarted).length,
  seeing: (call, people, area) => seeing(call, people, area as AccessArea),
  // An id wins over a name and is returned even for somebody removed. By name, removed people are
  // left out and namesakes all come back, so callers must expect none, one or several ids.
  named(call, idOrName) {
    if (call.records(People).get(idOrName)) return [idOrName]
    return call
      .records(People)
      .find({ name: idOrName })
      .filter(({ removed }) => !removed)
      .map(({ id }) => id)
  },
}

export function memberOf(call: ReadCall, person?: Readonly<Rec<Person>>): Member | undefined {
  if (!person) return undefined
  const { id, name, signIn, role, status, joining } = person
  // The conditional spreads leave a key out instead of setting it to false. `switchedOff` needs
  // somebody who has started and `joining` somebody who hasn't, so the two don't occur together.
  return {
    id,
    name,
    email: addressOf(person),
    signIn,
    role,
    access: rulesOf(call, person),
    permissions: complianceOf(person),
    ...(person.isEmailUnproven && { isUnproven: true }),
    ...(!signIn && hasStarted(person) && isOnStaff(person) && { switchedOff: true }),
    ...(!hasStarted(person) &&
      !joining.calledOff && { joining: status === 'Submitted' ? 'waiting' : 'invited' }),
  }
}
