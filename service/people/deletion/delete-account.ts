import { hasStarted, isOnStaff, type Person } from '../../../model/people/person'
import type { ChangeCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { companyDetails } from '../../kernel/company-details'
import { noteErased } from '../../kernel/deletions'
import { job } from '../../kernel/job'
import { mailFromUs } from '../../kernel/mail-from-us'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { mayDecideOn } from '../access/standing'
import { whoMay } from '../access/who-may'
import { People } from '../people'
import { forgetPerson } from './forget-person'

/** When the cooling-off is over; whoever is about to join again has until then, and keeps their account once they do. */
export const deleteAccount = job<{ person: string }>('account.delete', {
  always: true,
  run(call, { person: id }) {
    const person = call.records(People).get(id)
    if (person && !hasStarted(person) && !person.joining.calledOff)
      call.later(deleteAccount, { person: id }, { at: new Date(call.now.getTime() + DAY), key: id })
    else eraseAccount(call, id)
  },
})

const DAY = 86_400_000

/** The last mail holds their address until it has left. */
export function eraseAccount(call: ChangeCall, id: string) {
  const { email, isForgotten } = call.records(People).need(id)
  if (isForgotten) return
  call.forget(deleteAccount, id)
  mailFromUs(call, email, {
    subject: 'Your VexoKX account is deleted',
    lines: [
      `Your account at ${companyDetails(call).name} is deleted, and your personal details are erased.`,
      'Records that the company keeps, such as payroll, attendance and documents, stay with it. Ask the company about those.',
    ],
  })
  forgetPerson(call, id)
  call.later(noteDeleted, { person: id, at: call.now.toISOString() }, { key: id })
}

/** Once it is saved, nothing outside the company tells of them any more. */
export const noteDeleted = job<{ person: string; at: string }>('account.deleted', {
  always: true,
  run(call, { person, at }) {
    noteErased(call, { who: 'person', ids: [person] }, at)
    call.office.accounts.forgetPerson(call.company.number, person, { at })
  },
})

/** Where an older copy brought them back, from before the day that it is done in the name of. */
export function eraseAccountAgain(call: ChangeCall, id: string) {
  // whoever works on may have got their name back since
  const { emailSince = '', namedSince = emailSince } = call.records(People).get(id) ?? {}
  if (namedSince >= call.now.toISOString()) return
  forgetPerson(call, id)
  call.office.accounts.forgetPerson(call.company.number, id, { at: call.now.toISOString() })
}

/** For whoever never asked. Their sign-in stays closed until the company opens it, unless nobody there could. */
export function stopDeletion(call: ChangeCall, id: string) {
  const person = endDeletion(call, id)
  if (person.signIn || !isOnStaff(person)) return
  const deciding = whoMay(call, 'legacy:apiTeamLink').filter(id =>
    mayDecideOn(call.inNameOf(call.member(id) as Member), person),
  )
  if (deciding.length) {
    call.records(People).change(id, { staysAfterAll: true })
    askToReopen(call, person, deciding)
  } else {
    call.records(People).change(id, { signIn: true })
    call.tell('person.returned', { person: id })
  }
}

export function endDeletion(call: ChangeCall, id: string) {
  call.forget(deleteAccount, id)
  return call.records(People).change(id, { deletion: undefined })
}

const askToReopen = (call: ChangeCall, { id, name }: Rec<Person>, to: string[]) =>
  notify(call, {
    ...{ to, by: '', kind: 'general', event: 'people.deleting', about: id, link: `people.profile?id=${id}` },
    text: `${name} isn’t deleting their account after all. Their sign-in stays closed until you switch it on, under ⋯ on their page.`,
  })
