/*
 * Takes people off the directory and puts them back on. removePerson chooses between three paths:
 * somebody returning only has that return ended, somebody who never started is erased, and anybody
 * else keeps their record with a `removed` mark. bringBack undoes that mark with the status saved
 * in it. rehire works on records that are Left and carry no mark, so a leaver who was taken off
 * has to go through bringBack first.
 */
import { todayBd } from '../../../model/dates'
import type { RemovedPerson } from '../../../model/people/leaving'
import { hasStarted, isReturning, type Person } from '../../../model/people/person'
import { eraseFieldValues } from '../../fields'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keepErased } from '../../kernel/deletions'
import { erasePerson } from '../../kernel/erase-person'
import { forgetAddress } from '../../kernel/forget-address'
import { endPrivateKeysOf } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { checkMayDecideOn } from '../access/standing'
import { everyone } from '../everyone'
import { endReturn } from '../joining/take-on'
import { forgetPayoutChanges, stopPayoutChanges } from '../payouts/payouts'
import { People } from '../people'
import { passOnTeam } from './hand-over-team'

/** Erases who never started; takes who left, or never was real, off every list and keeps the record. */
export function removePerson(call: ChangeCall, id: string, notReal: boolean) {
  const person = call.records(People).need(id)
  checkMayDecideOn(call, person)
  if (person.role === 'owner') refuse(`${person.name} is an owner. Change their role first.`)
  if (person.removed) refuse(`${person.name} was taken off the Directory already.`)
  // Told before the branches, while the record is still there to be read; the erasing path takes
  // it away.
  if (!hasStarted(person)) call.tell('person.uninvited', { person: id })
  // Has to stand before the erasing branch: somebody who returns may count as not started yet, and
  // would then lose the record of their earlier work.
  if (isReturning(person)) return stopReturn(call, person)
  if (!hasStarted(person)) {
    keepErased(call, 'person', [id])
    return eraseJoiner(call, person)
  }
  if (notReal) checkNotReal(call, person)
  else if (person.status !== 'Left') refuse('They still work here. Run their leaving checklist first.')
  // The status is read before the change overwrites it with Left, because bringBack restores it
  // from the mark. A duplicate that was On leave, for example, is stored as Left with
  // `removed.status` On leave, and comes back as On leave.
  const { status } = person
  const removed = { status, notReal, by: call.me.id, at: call.now.toISOString() }
  call
    .records(People)
    .change(id, { status: 'Left', removed }, notReal ? 'A test or duplicate record' : 'Deleted from People')
  // Somebody who left stops here. A record that isn't real went straight from Active or On leave
  // to Left, so its team and open requests still have to be dealt with.
  if (!notReal) return
  passOnTeam(call, person)
  endRequests(call, id)
}

/** Nobody is to answer what somebody asked for who never was. */
function endRequests(call: ChangeCall, id: string) {
  stopPayoutChanges(call, id, 'A test or duplicate record')
  call.tell('person.left', { person: id })
}

function checkNotReal(call: ChangeCall, { status, signIn }: Person) {
  if (call.me.role !== 'owner') refuse('Only owners can take a test or duplicate record off.', 'forbidden')
  // Removing sets only `status` and `removed` and leaves `signIn` alone, so it has to be off
  // beforehand.
  if (signIn) refuse('Switch their sign-in off first, in Roles and access.')
  if (status !== 'Active' && status !== 'On leave')
    refuse('This is only for people who are listed as working here.')
}

/** They worked here before: what they earned and did then stays. */
function stopReturn(call: ChangeCall, joiner: Rec<Person>) {
  endPrivateKeysOf(call, 'join', joiner.id)
  endReturn(call, joiner)
}

/** They never started: everything about them goes. */
export function eraseJoiner(call: ChangeCall, joiner: Rec<Person>) {
  // The id and the email are taken out first because steps after erasePerson still use them. The
  // team is passed on before the erasure, so that nobody is left reporting to a record that is
  // gone. The email also serves as the key of the postponed forgetAddress job.
  const { id, email } = joiner
  passOnTeam(call, joiner)
  endPrivateKeysOf(call, 'join', id)
  forgetPayoutChanges(call, id)
  eraseFieldValues(call, 'person', id)
  erasePerson(call, id)
  call.later(forgetAddress, { email }, { key: email })
  call.tell('person.erased', { person: id })
}

/**
 * Forgotten people are left out; bringBack would refuse them anyway. A record that wasn't real
 * shows that as its reason even if a leaving reason exists, and a leaver without one shows an
 * empty text.
 */
export const removedPeople = (call: ReadCall): RemovedPerson[] =>
  [...everyone(call).byId.values()]
    .filter(({ removed, isForgotten }) => removed && !isForgotten)
    .map(({ id, name, jobTitle, lastDay, leaving, removed }) => ({
      id,
      name,
      title: jobTitle,
      lastDay,
      reason: removed?.notReal ? 'Test or duplicate record' : (leaving?.reason ?? ''),
    }))

const INVITE_ANEW = 'Their account was deleted. Invite them anew.'

/** Back on the directory as they were, also among those who left. Their sign-in stays off until somebody switches it on. */
export function bringBack(call: ChangeCall, id: string, reason: string) {
  const { removed, name, isForgotten } = call.records(People).need(id)
  if (isForgotten) refuse(INVITE_ANEW)
  if (!removed) return refuse(`${name} is on the Directory already.`)
  const { status } = removed
  // Clearing `removed` matters as much as the status: while it is set, removePerson and rehire
  // both refuse.
  call.records(People).change(id, { status, removed: undefined, signIn: false }, reason)
  // Somebody whose saved status is Left is only listed among the leavers again, so nobody is told
  // that they are back at work.
  if (status !== 'Left') call.tell('person.back', { person: id })
}

/** Takes somebody who left on again, in the same record. Before their last day has passed, they were never away. */
export function rehire(call: ChangeCall, id: string, reason: string) {
  const { status, removed, name, startDate, lastDay, formerStays, isForgotten } = call
    .records(People)
    .need(id)
  if (isForgotten) refuse(INVITE_ANEW)
  if (removed) refuse(`${name} was taken off the Directory. Bring them back first.`)
  if (status !== 'Left') refuse(`${name} hasn't left, so there is nobody to rehire.`)
  const today = todayBd(call.now)
  // With a last day of 2024-03-31 and today 2024-04-01, the old stay moves to `formerStays` and a
  // new one starts on 2024-04-01. On 2024-03-31 itself the comparison gives false, spreading it
  // below adds nothing, and the start date and probation stay as they were.
  const newStay = lastDay < today && {
    formerStays: [...formerStays, { from: startDate, to: lastDay }],
    startDate: today,
    probationEnd: '',
  }
  const back = { status: 'Active', signIn: false, lastDay: '', leaving: undefined, keptOn: today } as const
  call.records(People).change(id, { ...back, ...newStay }, reason)
  call.tell('person.back', { person: id })
}
