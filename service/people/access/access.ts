/*
 * Builds the list of what people may do and changes it: roles, compliance permissions, sign-in and
 * who is founder. Role, compliance and sign-in changes go through changeAccess, which looks the
 * person up, checks the caller's standing and only then runs a callback that returns the fields to
 * write. Messages to owners go out before the write, while the old role or sign-in is still at
 * hand; events are told after it.
 */
import { ROLE_LABELS, type Role } from '../../../model/access'
import { todayBd } from '../../../model/dates'
import {
  type CompliancePermission,
  complianceLevel,
  complianceOf,
  leadsOf,
} from '../../../model/people/access-levels'
import type { AccessPerson } from '../../../model/people/access-page'
import { addressOf, hasStarted, isOnStaff, isPastLastDay, type Person } from '../../../model/people/person'
import { normText } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { endPrivateKeysOf } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import { endSessionsOf } from '../../kernel/sessions'
import type { Rec } from '../../kernel/store/kind'
import { supportContact } from '../../kernel/support-contact'
import { departmentNames } from '../departments'
import { everyone } from '../everyone'
import { leftWith } from '../leaving/hand-over'
import { tellOwners } from '../owners'
import { People } from '../people'
import { keepsRemovedRole, levelsOnly, withoutRole } from './earlier-role'
import { leadsChange } from './leads'
import { checkMayDecideOn } from './standing'

/** What everybody may do, as owners set it. */
export function accessList(call: ReadCall): AccessPerson[] {
  const { list } = everyone(call)
  const departments = departmentNames(call)
  const today = todayBd(call.now)
  const reports = new Map<string, number>()
  // Counts people on staff under their manager and under their other managers, so one person with
  // a manager and two others adds 1 to three counts. Whoever isn't on staff adds nothing.
  for (const { managerId, otherManagerIds } of list.filter(isOnStaff))
    for (const id of [managerId, ...otherManagerIds]) reports.set(id, (reports.get(id) ?? 0) + 1)

  return list.map(person => {
    const { id, name, jobTitle, role, profileId, signIn, founder, status, access, deletion } = person
    // A department id without a name in the map gives an empty array, which flatMap drops, so the
    // joined text has no gaps.
    const depts = person.departmentIds.flatMap(department => departments.get(department) ?? [])
    return {
      id,
      name,
      email: addressOf(person),
      title: jobTitle,
      dept: depts.join(', '),
      depts,
      role,
      profileId,
      leads: leadsOf(person),
      compliance: role === 'owner' ? 'all' : complianceLevel(person.compliance),
      perms: complianceOf(person),
      ...((access.deny.length > 0 || Object.keys(access.areas).length > 0) && { rules: access }),
      ...(keepsRemovedRole(person) && { keepsRemovedRole: true as const }),
      signIn,
      ...(deletion && { deletion: deletion.due }),
      you: id === call.me.id,
      founder,
      hr: status,
      ...(isPastLastDay(person, today) && { isGone: true as const }),
      reports: reports.get(id) ?? 0,
    }
  })
}

/** Changes somebody's access, unless it's not the caller's to change. */
export function changeAccess(call: ChangeCall, id: string, change: (person: Rec<Person>) => Partial<Person>) {
  const person = call.records(People).need(id)
  checkMayDecideOn(call, person)
  // The callback runs before the write, so it sees the values from before, and a refusal inside it
  // leaves the record as it was.
  call.records(People).change(id, change(person))
}

/** Puts somebody on a built-in role; outside helpers have neither leads nor compliance. */
export function setRole(call: ChangeCall, id: string, role: Role) {
  changeAccess(call, id, person => {
    tellOfRole(call, person, role)
    // Starts from what is the person's own: what a company role gave is taken off, and profileId,
    // removedRole and levelsBefore are cleared.
    const own = withoutRole(call, person)
    // whoever has open leads goes on with those, until their next role
    if (own.leads === 'Off' && person.leads !== 'Off' && leftWith(call, id, 'leads')) {
      own.leads = 'Caller'
      // Marks the level as not their own: at the next role withoutRole finds leads equal to
      // removedRole.leads and, with no levelsBefore, falls back to the lower of 'Caller' and
      // 'Off'.
      own.removedRole = levelsOnly({ leads: 'Caller', compliance: 'off' })
    }
    // an owner works on leads without a level of their own, and may be left with none
    const leads = leadsOf({ role, leads: role === 'guest' ? 'Off' : own.leads })
    // Order counts here: the empty compliance list for guests has to come after own to replace its
    // list, and leadsChange comes last so that its fields win. It is called only when the level
    // worked out goes from something else to 'Off'.
    return {
      ...own,
      role,
      ...(role === 'guest' && { compliance: [] }),
      ...(leads === 'Off' && leadsOf(person) !== 'Off' && leadsChange(call, person, leads)),
    }
  })
  call.tell('person.ranked', { person: id })
}

function tellOfRole(call: ChangeCall, { name, role: before }: Person, role: Role) {
  // Guest to owner is told, and so is owner to guest; owner to owner isn't.
  if (before === role || ![before, role].includes('owner')) return
  tellOwners(
    call,
    role === 'owner'
      ? `${call.me.name} made ${name} an owner, who can open and change everything.`
      : `${call.me.name} changed the role of ${name} from Owner to ${ROLE_LABELS[role]}.`,
  )
}

export function setCompliance(
  call: ChangeCall,
  id: string,
  change: (now: CompliancePermission[]) => CompliancePermission[],
) {
  changeAccess(call, id, ({ role, compliance }) => {
    // The function passed in gets the current permissions and returns the whole new list. An empty
    // one passes for guests, so theirs can still be cleared.
    const permissions = change(compliance)
    if (role === 'guest' && permissions.length)
      refuse("Guests can't work in Compliance. Change their role first.")
    return { compliance: permissions }
  })
}

export function openSignIn(call: ChangeCall, id: string) {
  changeAccess(call, id, person => {
    if (!mayReopen(call, person)) refuse('Only an owner can do this.', 'forbidden')
    if (!isOnStaff(person)) refuse("They've left. Bring them back in People to switch it on.")
    if (!hasStarted(person)) refuse('Approve their details first: that switches their sign-in on.')
    if (person.isForgotten)
      refuse(
        'They deleted their account. Give them their name and email again on their page, then switch it on.',
      )
    if (!addressOf(person)) refuse('They have no email. Give them one on their page, then switch it on.')
    // Clears the flag that lets somebody other than an owner pass mayReopen, so that it doesn't
    // carry over to a later closing.
    return { signIn: true, staysAfterAll: undefined }
  })
  call.tell('person.returned', { person: id })
}

/** What owners closed only they open; People admins let back in who never asked that their account be deleted. */
const mayReopen = ({ me }: ReadCall, { staysAfterAll }: Person) =>
  me.role === 'owner' || Boolean(staysAfterAll)

export function closeSignIn(call: ChangeCall, id: string) {
  changeAccess(call, id, ({ name, role, signIn }) => {
    // Owners hear of it only if the sign-in was on, so closing it twice tells them once.
    if (role === 'owner' && signIn)
      tellOwners(call, `${call.me.name} switched off the sign-in of ${name}, who is an owner.`)
    return { signIn: false, staysAfterAll: undefined }
  })
  endAccess(call, id)
}

/** Signs somebody out everywhere but in a `spared` session; links that were on their way to them no longer let them in. */
export function endAccess(call: ChangeCall, id: string, spared?: string) {
  endSessionsOf(call, id, spared)
  endPrivateKeysOf(call, 'sign-in', id)
  call.tell('person.signedOut', { person: id })
}

export function handOverFoundership(call: ChangeCall, id: string, typedName: string) {
  const people = call.records(People)
  const next = people.need(id)
  if (!people.need(call.me.id).founder) refuse('Only the founder can hand that role on.', 'forbidden')
  if (next.id === call.me.id || next.role !== 'owner' || !next.signIn)
    refuse('Choose another owner who can sign in.')
  if (normText(typedName) !== normText(next.name)) refuse(`Type ${next.name} to confirm.`)
  makeFounder(call, next)
}

/** In the place of the caller. */
export function makeFounder(call: ChangeCall, next: Pick<Rec<Person>, 'id' | 'name'>) {
  tellOwners(
    call,
    `${call.me.name} made ${next.name} the founder, whom no other owner can demote or switch off. If that isn’t right, write to ${supportContact(call.office.settings)}.`,
  )
  const people = call.records(People)
  // The caller gives up the flag before next gets it: were both the same person, the later write
  // would leave them founder instead of nobody.
  people.change(call.me.id, { founder: false })
  people.change(next.id, { founder: true })
}
