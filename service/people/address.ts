import { isInvited, type Person } from '../../model/people/person'
import type { ChangeCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { forgetAddress } from '../kernel/forget-address'
import { mail } from '../kernel/mail'
import { refuse } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { endAccess } from './access/access'
import { People } from './people'

/**
 * A new address takes the place of the old one once somebody signs in with a code that was mailed to it. Until then it
 * leads nowhere, whoever wrote it down: a company's owner could name anybody's.
 */
export function changeEmail(call: ChangeCall, person: Rec<Person>, email: string): Partial<Person> {
  if (person.founder && call.me.id !== person.id)
    refuse(`${person.name} is the founder. Only they can change the address they sign in with.`, 'forbidden')
  checkAddressIsFree(call, email, person.id)
  if (email === person.email) return { newEmail: undefined }
  call.listAddress(email)
  // the invitation goes to the new address, and they sign their papers with a code that comes there
  if (isInvited(person)) return { email }

  const company = companyDetails(call).name
  mail(call, {
    to: email,
    subject: `Sign in to ${company} with this address`,
    lines: [
      `${call.me.name} changed the address with which ${person.name} signs in to ${company} to this one.`,
      'It counts from the first time you sign in with it.',
    ],
    button: { label: 'Open VexoKX', url: call.office.settings.origin },
    foot: 'If you are not this person, ignore this email: nothing changes.',
  })
  mail(call, {
    to: person.email,
    subject: 'The address you sign in with is to change',
    lines: [
      `${call.me.name} asked that you sign in to ${company} with ${email} from now on.`,
      'This address works until somebody signs in with the new one. If you know nothing of this, tell another owner now.',
    ],
  })
  return { newEmail: email }
}

/** Somebody signed in with a code that was mailed to the new address: from now on it's theirs, and the old one isn't. */
export function proveAddress(call: ChangeCall, id: string) {
  const { email: before, newEmail } = call.records(People).need(id)
  if (!newEmail) return
  call
    .records(People)
    .change(id, { email: newEmail, newEmail: undefined, emailSince: call.now.toISOString() })
  endAccess(call, id)
  call.later(forgetAddress, { email: before }, { key: before })
  mail(call, {
    to: before,
    subject: 'You sign in with another address now',
    lines: [
      `Somebody signed in to ${companyDetails(call).name} as you with ${newEmail}, which takes the place of this address. You were signed out everywhere else.`,
      'If that was not you, tell an owner at once.',
    ],
  })
}

export function checkAddressIsFree(call: ChangeCall, email: string, forWhom?: string) {
  const people = call.records(People)
  const holder = people.first({ email }) ?? people.first({ newEmail: email })
  if (!holder || holder.id === forWhom) return
  if (holder.removed)
    refuse(`${holder.name}, who was taken off the Directory, has this address. Bring them back instead.`)
  if (holder.status === 'Left')
    refuse(`${holder.name} worked here before. Rehire them from their profile instead.`)
  refuse(`${holder.name} already has this address.`)
}
