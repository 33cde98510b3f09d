import { NO_RULES } from '../../../model/access'
import { bdMoment } from '../../../model/dates'
import { hasStarted, hasWorkedHere, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { areCalledAlike } from '../../kernel/called-alike'
import { endPrivateKeysOf } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { addPerson } from '../add-person'
import { takeAddress } from '../address'
import { People } from '../people'
import { tidiedName } from '../tidy-name'

interface Hire
  extends Pick<
    Person,
    | 'name'
    | 'email'
    | 'phone'
    | 'jobTitle'
    | 'function'
    | 'employmentType'
    | 'startDate'
    | 'managerId'
    | 'otherManagerIds'
  > {
  /** their record since they were hired before, where they may have another address by now */
  earlier: string
}

/**
 * Lists somebody who was hired among those who are joining. Whoever left comes back into their own record, with a new
 * stay, and goes through the joining steps again.
 */
export function takeOn(call: ChangeCall, { earlier, ...hire }: Hire): Rec<Person> {
  const people = call.records(People)
  const known =
    people.first({ email: hire.email }) ?? people.first({ newEmail: hire.email }) ?? people.get(earlier)
  const joining = { invitedBy: call.me.id, invitedAt: bdMoment(call.now) }
  const leads = hire.function === 'Sales' ? 'Caller' : 'Off'
  if (!known)
    return addPerson(call, {
      ...{ ...hire, name: tidiedName(hire.name) },
      ...{ joining, leads, role: 'member', status: 'Invited', signIn: false },
    })
  // an address that was only written down for somebody may be anybody's
  const isSure = known.email === hire.email || known.id === earlier
  const isBack = isSure && known.status === 'Left'
  // without their name: whoever hires may not know yet who it is
  if (!isBack && hasStarted(known)) refuse('They work here already, so there is nobody to hire.', 'known')
  if (!isBack && !(isSure && known.joining.calledOff))
    refuse('They are joining already: see People › Joining. Turn this application down, or hold it.', 'known')
  if (known.id !== earlier && !isCalledLike(known, hire.name))
    refuse(
      'In People, this email address belongs to somebody with another name. If it is the same person, have a People admin correct the name there, then approve again. If it is somebody else, ask them to apply again with an address of their own.',
      'known',
    )
  const { name: _name, email, ...position } = hire
  const invited = people.change(known.id, {
    ...{ ...position, joining, status: 'Invited', signIn: false },
    ...(known.email !== email && takeAddress(call, known, email)),
    ...(isBack && { ...endedStay(known), ...AFRESH, leads }),
    removed: undefined,
  })
  call.tell('person.invited', { person: known.id })
  return invited
}

/** Families share mailboxes. */
const isCalledLike = ({ name, nameBangla }: Person, other: string) =>
  [name, nameBangla].some(own => own && areCalledAlike(own, other))

/** Whoever hires them may not have what they could once open and decide: owners give that anew. */
const AFRESH: Partial<Person> = {
  ...{ lastDay: '', probationEnd: '', leaving: undefined },
  ...{ role: 'member', profileId: '', access: NO_RULES, abilities: [], compliance: [] },
  ...{ removedRole: undefined, levelsBefore: undefined },
}

/** What they were until they left stays as it was. */
const endedStay = (person: Person) =>
  hasWorkedHere(person) && {
    formerStays: [...person.formerStays, { from: person.startDate, to: person.lastDay }],
  }

/** How the stay began that somebody is in, or is to begin: when they were taken on or back last, and by whom. */
export const beginOfStay = (call: ReadCall, id: string) =>
  call
    .records(People)
    .past(id)
    .findLast(
      ({ changes: { status, formerStays, joining } }) =>
        status?.[1] === 'Invited' || formerStays || (joining?.[0]?.calledOff && !joining[1]?.calledOff),
    )

/** They don't join after all: nobody lets them in, and no link leads them on, until somebody takes them on again. */
export function callOffJoining(call: ChangeCall, id: string) {
  const people = call.records(People)
  const joiner = people.get(id)
  endPrivateKeysOf(call, 'join', id)
  if (joiner && !hasStarted(joiner))
    people.change(id, { joining: { ...joiner.joining, calledOff: bdMoment(call.now) } })
}

/** Nothing leads somebody on whose offer was withdrawn. */
export function checkIsWanted({ joining }: Person) {
  if (joining.calledOff)
    refuse('Their offer was withdrawn. Hire them again in Hiring, or remove them from Joining.')
}

/** Somebody who was to come back and doesn't: they left when they left. */
export function endReturn(call: ChangeCall, { id, formerStays }: Rec<Person>) {
  const { from = '', to = '' } = formerStays.at(-1) ?? {}
  call.records(People).change(id, {
    ...{ status: 'Left', startDate: from, lastDay: to, formerStays: formerStays.slice(0, -1) },
    ...{ joining: {}, signIn: false },
  })
}
