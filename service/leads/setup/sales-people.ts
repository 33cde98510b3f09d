/*
 * Gives people their level in Leads and mails them how to sign in. Saving takes one of three ways:
 * a colleague found by address gets a level, an unknown address is listed as invited first, and a
 * known id has its details and level updated. The refusals come before the first write of each
 * way.
 */
import type { TeamChange } from '../../../model/leads/methods'
import { type LeadsLevel, leadsOf } from '../../../model/people/access-levels'
import { isInvited, isOnStaff, type Person } from '../../../model/people/person'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mail } from '../../kernel/mail'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import {
  changeAccess,
  everyone,
  INVITATION,
  leadsChange,
  listInvited,
  People,
  sendInvitation,
  updatePerson,
} from '../../people'

/** Somebody new is listed as invited; whoever is here already gets what was changed. */
export function saveSalesperson(call: ChangeCall, { id, name, role, email, access, isNew }: TeamChange) {
  if (isNew || !id) {
    // Looked up by address before anybody is invited, so that a colleague from another team isn't
    // listed twice.
    const colleague = everyone(call).list.find(person => person.email === email && isOnStaff(person))
    if (colleague) return letSell(call, colleague, access)
    const invitation = INVITATION.parse({ name, email, title: role, fn: 'Sales' })
    return changeAccess(call, listInvited(call, invitation), person => leadsChange(call, person, access))
  }
  if (id === call.me.id && access !== 'Manager') refuse('You can’t remove your own manager access.')
  const person = call.records(People).need(id)
  // Owners can't be set below Manager, whoever asks. The check above comes first, so owners who
  // lower themselves read the message about their own access.
  if (person.role === 'owner' && access !== 'Manager')
    refuse(`${person.name} is an owner, and manages Leads as well.`)
  // Passes on just what differs from the record; the level follows as a separate change.
  updatePerson(call, id, {
    ...(role !== person.jobTitle && { jobTitle: role }),
    ...(email !== person.email && { email }),
  })
  changeAccess(call, id, changed => leadsChange(call, changed, access))
}

/** Who works here in something else needs no second record. */
function letSell(call: ChangeCall, colleague: Rec<Person>, access: LeadsLevel) {
  // Adding is for people whose level is still "Off". Adding the same colleague a second time is
  // refused, so it can't overwrite the level they have.
  if (leadsOf(colleague) !== 'Off') refuse(`${colleague.name} is on the team already.`)
  changeAccess(call, colleague.id, person => leadsChange(call, person, access))
}

/** Answers the address to which it went. */
export function mailHowToSignIn(call: ChangeCall, id: string) {
  const person = call.records(People).need(id)
  const { name, email, signIn } = person
  // Comes before the check of signIn: invited people get their invitation again, whether or not
  // sign-in is on.
  if (isInvited(person)) return { to: sendInvitation(call, id).sentTo }
  if (!signIn) refuse(`Switch ${name}’s sign-in on first.`)
  const company = companyDetails(call).name
  mail(call, {
    to: email,
    subject: `Your leads of ${company} wait for you`,
    lines: [
      `${call.me.name} invites you to work with the leads of ${company} on VexoKX.`,
      `Sign in with ${email}: we mail you a code of 6 digits, and no password is needed.`,
    ],
    button: { label: 'Sign in', url: call.office.settings.origin },
  })
  return { to: email }
}
