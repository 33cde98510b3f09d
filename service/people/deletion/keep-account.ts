/*
 * Calls off a pending deletion once the company has somebody back. Ending it drops the queued
 * erasure and the mark on the person; then the request's row is closed, the company is told and
 * the person gets a mail. A second pass looks through everybody's history for returns that didn't
 * lead to this.
 */
import { hasStarted, isOnStaff, type Person } from '../../../model/people/person'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mailFromUs } from '../../kernel/mail-from-us'
import { notify } from '../../notify'
import { withRole } from '../access/with-role'
import { managersOf } from '../everyone'
import { companyOwners } from '../owners'
import { People } from '../people'
import { endDeletion } from './delete-account'
import { noteKept } from './deletion-requests'

/** Whoever comes back before their details are erased keeps their account, in whatever way the company has them back. */
export function keepAccount(call: ChangeCall, id: string) {
  // Taken before endDeletion clears it, since the request's id is still needed to close its row.
  const { deletion, ...person } = call.records(People).need(id)
  // With nothing pending, no message goes out, so a repeated call is harmless.
  if (!deletion) return
  endDeletion(call, id)
  call.later(noteKept, { id: deletion.id, at: call.now.toISOString() }, { key: deletion.id })
  notify(call, {
    to: [...companyOwners(call), ...withRole(call, 'admin', 'people'), ...managersOf(person)],
    kind: 'general',
    event: 'people.deleting',
    text: keptText(person),
    about: id,
    link: `people.profile?id=${id}`,
  })
  const company = companyDetails(call).name
  mailFromUs(call, person.email, {
    subject: 'Your VexoKX account isn’t deleted',
    lines: [
      `You asked us to delete your account at ${company}. ${company} has ${person.signIn ? 'let you back in' : 'taken you back'} since, so nothing is erased.`,
      `If you still want it deleted, ${person.signIn ? 'sign in and ask again under My account' : `ask again under My account once ${company} has opened your sign-in`}.`,
    ],
  })
}

function keptText({ name, signIn }: Pick<Person, 'name' | 'signIn'>) {
  // Being back and being able to sign in are separate: somebody can work here again while their
  // sign-in is still off.
  if (signIn) return `${name} can sign in again, so their account isn’t deleted.`
  return `${name} is back to working here, so their account isn’t deleted. Their sign-in stays off until an owner switches it on, under ⋯ on their page.`
}

/** For those who came back while that didn't keep their account yet. */
export function keepEarlierReturns(call: ChangeCall) {
  const people = call.records(People)
  for (const person of people.find()) {
    if (!person.deletion || !isOnStaff(person) || !hasStarted(person)) continue
    const past = people.past(person.id)
    // Only what came after the last change to the deletion counts: if that is entry 2 of five,
    // entries 3 and 4 are left. Without such an entry the index is -1, and the whole history is
    // looked at.
    const since = past.slice(past.findLastIndex(({ changes }) => changes.deletion) + 1)
    if (since.some(({ changes }) => ['Left', 'Leaving'].includes(changes.status?.[0] ?? '')))
      keepAccount(call, person.id)
  }
}
