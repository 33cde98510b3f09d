import { earlierOf, todayBd } from '../../../model/dates'
import { hasStarted, isOnStaff, isPastLastDay, isReturning, type Person } from '../../../model/people/person'
import { eraseFieldValues } from '../../fields'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { eraseRecord } from '../../kernel/erase-person'
import { dropFile } from '../../kernel/files/keep-file'
import { Files } from '../../kernel/files/stored-file'
import { forgetAddress } from '../../kernel/forget-address'
import { job } from '../../kernel/job'
import { forgetMails } from '../../kernel/mail'
import { endAllPrivateKeysOf } from '../../kernel/private-keys'
import { staffIds } from '../../kernel/staff-ids'
import type { Rec } from '../../kernel/store/kind'
import { endAccess } from '../access/access'
import { BLANK } from '../add-person'
import { endReturn } from '../joining/take-on'
import { passOnWork } from '../leaving/hand-over'
import { passOnTeam } from '../leaving/hand-over-team'
import { eraseJoiner } from '../leaving/removal'
import { LockedFiles } from '../locked-file'
import { memberOf } from '../members'
import { forgetPayoutChanges, PayoutChanges } from '../payouts/payouts'
import { People } from '../people'

/** Erases what tells who somebody is. What they did and earned stays with the company, and so does their job if they have one. */
export function forgetPerson(from: ChangeCall, id: string) {
  const person = from.records(People).get(id)
  if (!person || person.isForgotten) return
  // it is their own decision, whoever carries it out
  const call = from.inNameOf(memberOf(from, person) as Member)
  passOnWork(call, person)
  forgetMails(call, person)
  if (isReturning(person)) endReturn(call, person)
  else if (!hasStarted(person)) return eraseJoiner(call, person)

  // whoever was about to come back has left when they left
  const now = call.records(People).need(id)
  const isOnChecklist = Boolean(now.leaving) && isPastLastDay(now, todayBd(call.now))
  const isStaying = isOnChecklist || worksOn(call, now)
  passOnTeam(call, now)
  if (isOnChecklist) tellEarly(call, now)
  else if (!isStaying) endStay(call, now)
  endAccess(call, id)
  const called = pseudonymOf(call, id, isStaying)
  const known = { traces: [id, person.name, person.phone, person.email], since: '' }
  call.tell('person.forgetting', { person: id, called, known })
  dropFiles(call, [person.photo])
  eraseFieldValues(call, 'person', id)
  forgetPayoutChanges(call, id)
  for (const change of call.records(PayoutChanges).find({ person: id }))
    eraseRecord(call, PayoutChanges, change.id)
  blank(call, id, called, isStaying)
  forgetNumbers(call, id)
  endAllPrivateKeysOf(call, id)
  for (const email of [person.email, person.newEmail]) {
    if (!email) continue
    endAllPrivateKeysOf(call, email)
    call.later(forgetAddress, { email }, { key: email })
  }
}

/** Many on a factory's floor want no app: their job goes on until the company ends it. */
export const worksOn = (call: ReadCall, person: Person) =>
  hasStarted(person) &&
  isOnStaff(person) &&
  person.role !== 'guest' &&
  !isPastLastDay(person, todayBd(call.now))

/** Told from others in all that they did; whoever pays people finds their name by the number. */
const pseudonymOf = (call: ReadCall, id: string, isStaying: boolean) =>
  [isStaying ? 'Colleague' : 'Former colleague', staffIds(call).get(id)].filter(Boolean).join(' ')

/** They stay listed until their checklist is finished, with the final pay on it; other tools know them only by now. */
function tellEarly(call: ChangeCall, { id, leaving }: Rec<Person>) {
  call.records(People).change(id, { leaving: leaving && { ...leaving, isTold: true } })
  call.tell('person.left', { person: id })
}

function endStay(call: ChangeCall, { id, status, lastDay }: Rec<Person>) {
  if (status === 'Left') return
  const today = todayBd(call.now)
  call
    .records(People)
    .change(id, { status: 'Left', signIn: false, lastDay: earlierOf(lastDay || today, today) })
  call.tell('person.left', { person: id })
}

/** Salaries, attendance and rules of the past still ask where somebody worked and when, not who they were. */
function blank(call: ChangeCall, id: string, name: string, isStaying: boolean) {
  const people = call.records(People)
  // what they are from today on, so that it is noted what they were until then
  const { rev, seq, formerPositions, ...person } = people.change(id, { jobTitle: '', role: 'member' })
  const { departmentIds, team, employmentType, managerId, otherManagerIds, payBasis, workingHours } = person
  const { startDate, probationEnd, lastDay, formerStays, withoutAccount } = person
  const { status, leaving, keptOn, noticePeriod, equipment } = person
  people.save({
    ...BLANK,
    ...{ id, rev, seq, name, role: 'member', status, signIn: false },
    // no two people may have the same one
    email: id,
    ...{ departmentIds, function: person.function, team, employmentType, managerId, otherManagerIds },
    ...{ payBasis, workingHours, startDate, probationEnd, lastDay, formerStays, withoutAccount },
    ...(formerPositions && { formerPositions: formerPositions.map(one => ({ ...one, jobTitle: '' })) }),
    ...(isStaying
      ? { leaving, keptOn, noticePeriod, equipment }
      : { removed: { status, notReal: false, by: id, at: call.now.toISOString() } }),
    isForgotten: true,
  })
  people.forgetPast(id)
}

/** Where they are paid, and under which tax number, stays until they have all that is theirs. */
function forgetNumbers(call: ChangeCall, person: string) {
  const files = call.records(LockedFiles)
  const file = files.get(person)
  if (file) dropFiles(call, [file.nidFront, file.nidBack])
  if (isStillPaid(call, person)) {
    if (file) {
      const { id, rev, seq, payout, tin } = file
      files.save({ id, rev, seq, ...(payout && { payout }), ...(tin && { tin }) })
      files.forgetPast(person)
    }
    return settleLater(call, person)
  }
  if (file) eraseRecord(call, LockedFiles, person)
  call.tell('person.settled', { person })
}

const WEEK = 7 * 86_400_000

export const settle = job<{ person: string }>('account.settle', {
  always: true,
  run(call, { person }) {
    const forgotten = call.records(People).need(person)
    // whoever has their name back has given these anew
    if (!forgotten.isForgotten) return
    // what came to them since
    passOnWork(call, forgotten)
    if (isStillPaid(call, person)) settleLater(call, person)
    else forgetNumbers(call, person)
  },
})

const settleLater = (call: ChangeCall, person: string) =>
  call.later(settle, { person }, { at: new Date(call.now.getTime() + WEEK), key: person })

const isStillPaid = (call: ReadCall, person: string) =>
  isOnStaff(call.records(People).need(person)) || call.modules.list.some(({ owes }) => owes?.(call, person))

function dropFiles(call: ChangeCall, files: (string | undefined)[]) {
  for (const id of files) if (id && call.records(Files).get(id)) dropFile(call, id)
}
