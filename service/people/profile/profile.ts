/*
 * Builds the profile that one caller may see of one person. profileOf finds the record, asks
 * scopeOf how far the caller's view goes, and adds more parts the wider that scope is. textsOf
 * turns the record into the texts forms use and drops the fields outside the scope, rightsOver
 * says which actions to offer, and trailOf adds how the person joined.
 */
import { addressOf, hasStarted, isOnStaff, isReturning, type Person } from '../../../model/people/person'
import type { PersonProfile, ProfileRights } from '../../../model/people/profile'
import {
  CONTACT_FIELDS,
  isSeen,
  PERSONAL_FIELDS,
  type ProfileKey,
  type Scope,
  WORK_FIELDS,
} from '../../../model/people/profile-fields'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { mayDecideOn } from '../access/standing'
import { departmentNames } from '../departments'
import { type Everyone, everyone } from '../everyone'
import { sealedDetails } from '../locked-file'
import { People } from '../people'
import { scopeOf } from '../scope'

/** One person, cut to what the caller may see. */
export function profileOf(call: ReadCall, id: string): PersonProfile {
  const person = needKnown(call, id)
  const scope = scopeOf(call, id)
  const { nameOf } = everyone(call)
  const { name, status, role, emergency, newEmail, leads } = person
  // The modules are asked last, only when Leads is on and the caller may see that field.
  const awaitsLeads =
    leads !== 'Off' &&
    isSeen('worksLeads', scope) &&
    call.modules.list.some(module => module.waitsForLeads?.(call, id))
  const profile = {
    ...{ id, name, scope, status, ...textsOf(call, person, scope, nameOf) },
    ...(awaitsLeads && { leadsWaiting: true as const }),
  }
  const can = rightsOver(call, person, scope)
  // The views widen step by step. "directory" ends with the filtered texts, "manager" adds
  // emergency contacts and rights, and "self" and "all" go on to the rest. A new part placed above
  // this line would reach everybody.
  if (scope === 'directory') return profile
  if (scope === 'manager') return { ...profile, emergency, can }
  return {
    ...profile,
    role,
    emergency,
    can,
    ...(newEmail && { newEmail }),
    sensitive: sealedDetails(call, id),
    ...trailOf(person, scope, nameOf),
    ...(isReturning(person) && { returns: true }),
    ...(person.isForgotten && isOnStaff(person) && !person.leaving && { isForgotten: true }),
  }
}

export function needKnown(call: ReadCall, id: string) {
  const person = call.records(People).need(id)
  // Both marks are needed to refuse. Somebody forgotten but not removed still opens, and can be
  // given a name again.
  if (person.isForgotten && person.removed)
    refuse('They deleted their account, and their details with it.', 'notfound')
  return person
}

/** Every field as forms and lists write it: people and departments by name. */
export function textsOf(
  call: ReadCall,
  person: Rec<Person>,
  scope: Scope,
  nameOf: Everyone['nameOf'],
): Partial<Record<ProfileKey, string>> {
  const departments = departmentNames(call)
  const texts = {
    ...person,
    email: addressOf(person),
    department: person.departmentIds.map(id => departments.get(id)).join(', '),
    reportsTo: nameOf(person.managerId),
    alsoReportsTo: person.otherManagerIds.map(nameOf).join(', '),
    worksLeads: person.leads === 'Off' ? 'No' : 'Yes',
  }
  // `texts` starts from the whole record, so this filter is what keeps every other field out of
  // the answer.
  const seen = [...WORK_FIELDS, ...CONTACT_FIELDS, ...PERSONAL_FIELDS].filter(({ key }) => isSeen(key, scope))
  return Object.fromEntries(seen.map(({ key }) => [key, texts[key]]))
}

function rightsOver(call: ReadCall, person: Rec<Person>, scope: Scope): ProfileRights {
  const whole = scope === 'all'
  // Says what to offer, and doesn't replace the checks of the methods: people.rename and
  // people.reveal ask for an admin themselves. A manager gets `letter` alone.
  return {
    rename: whole,
    reveal: whole,
    offboard: whole && hasStarted(person) && mayDecideOn(call, person),
    reopen:
      Boolean(person.staysAfterAll) &&
      !person.signIn &&
      isOnStaff(person) &&
      whole &&
      mayDecideOn(call, person),
    letter: whole || scope === 'manager',
  }
}

function trailOf(
  { joining, references }: Person,
  scope: Scope,
  nameOf: Everyone['nameOf'],
): Partial<PersonProfile> {
  // submittedAt is taken out by name only so that it isn't spread with the rest of `trail`. People
  // reading their own profile get the note they were sent back with, but not who invited or
  // approved them, nor their references.
  const { sentBack, invitedBy, approvedBy, submittedAt: _submittedAt, ...trail } = joining
  return {
    ...(sentBack && { sentBack: { by: nameOf(sentBack.by), note: sentBack.note } }),
    ...(scope === 'all' && {
      ...trail,
      invitedBy: nameOf(invitedBy),
      approvedBy: nameOf(approvedBy),
      references,
    }),
  }
}
