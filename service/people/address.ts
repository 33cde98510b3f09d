import { OUTSIDE_LINKS } from '../../model/outside-links'
import { addressOf, hasStarted, isInvited, isOnStaff, type Person } from '../../model/people/person'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { forgetAddress } from '../kernel/forget-address'
import { job } from '../kernel/job'
import { mail } from '../kernel/mail'
import { endAllPrivateKeysOf, endPrivateKeysOf, hasPrivateKey, makeOutsideLink } from '../kernel/private-keys'
import { refuse } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { endAccess } from './access/access'
import { checkMayDecideOn } from './access/standing'
import { tellOwners } from './owners'
import { People } from './people'
import { isPeopleAdmin } from './scope'

/**
 * A new address takes the place of the old one once somebody opens the link that was mailed to it, or signs in with it.
 * Until then it leads nowhere, whoever wrote it down: a company's owner could name anybody's. It is forgotten when the link ends.
 */
export function changeEmail(call: ChangeCall, person: Rec<Person>, email: string): Partial<Person> {
  if (person.founder && call.me.id !== person.id)
    refuse(`${person.name} is the founder. Only they can change the address they sign in with.`, 'forbidden')
  checkAddressIsFree(call, email, person.id)
  if (person.newEmail) withdrawNewAddress(call, person.id, person.newEmail)
  if (email === person.email) return { newEmail: undefined }
  // the invitation goes to the new address, and they sign their papers with a code that comes there
  if (isInvited(person)) {
    call.listAddress(email)
    forget(call, person.email)
    return { email, newEmail: undefined, isEmailUnproven: undefined }
  }
  // nobody has signed in with the one before, if there is any
  if (!addressOf(person) || person.isEmailUnproven || !hasStarted(person)) {
    if (person.signIn) offerAddress(call, person, email)
    return { ...takeAddress(call, person, email), isEmailUnproven: true }
  }
  offerAddress(call, person, email)
  mail(call, {
    to: person.email,
    subject: 'The address you sign in with is to change',
    lines: [
      `${call.me.name} asked that you sign in to ${companyDetails(call).name} with ${email} from now on.`,
      `This address works until somebody signs in with the new one, and stays if nobody does within ${HOURS} hours. If you know nothing of this, tell another owner now.`,
    ],
  })
  return { newEmail: email }
}

/** To whoever was given an account again: where the address is also used for another company, a code leads there. */
export function offerWrittenAddress(call: ChangeCall, id: string) {
  const person = call.records(People).need(id)
  if (person.isEmailUnproven) offerAddress(call, person, person.email)
}

function offerAddress(call: ChangeCall, { id, name }: Rec<Person>, email: string) {
  endPrivateKeysOf(call, 'sign-in', id)
  call.listAddress(email)
  call.later(endNewAddress, { id, email }, { at: new Date(call.now.getTime() + HOURS * 3_600_000), key: id })
  const company = companyDetails(call).name
  mail(call, {
    to: email,
    subject: `Sign in to ${company} with this address`,
    lines: [
      `From now on, ${name} is to sign in to ${company} with this address.`,
      'It counts once you have signed in with it. If you also use it for another company, sign in with this link.',
    ],
    button: { label: 'Sign in', url: addressLink(call, id, email) },
    foot: `The link works once, within ${HOURS} hours. If you are not this person, ignore this email: nothing changes.`,
  })
}

/** Signs in, and proves whose address it is. */
export const addressLink = (call: ChangeCall, id: string, email: string) =>
  makeOutsideLink(call, 'sign-in', id, { data: email })

const HOURS = OUTSIDE_LINKS['sign-in'].hours

/** Whoever it belongs to may never have heard of the company, and was told that nothing changes. */
export const endNewAddress = job<{ id: string; email: string }>('people.newAddress', {
  always: true,
  run(call, { id, email }) {
    const person = call.records(People).get(id)
    if (person?.newEmail === email) dropNewAddress(call, id)
    else if (person?.email === email && person.isEmailUnproven && person.signIn) closeUnused(call, person)
  },
})

/** Whoever has the address by mistake could come in as them for ever. */
function closeUnused(call: ChangeCall, { id, name, email }: Rec<Person>) {
  call.records(People).change(id, { signIn: false })
  endAccess(call, id)
  tellOwners(
    call,
    `Nobody has signed in as ${name} with ${email} within ${HOURS} hours, so their sign-in is off again. Check the address on their page, then switch it on under ⋯: that mails them a new link.`,
    `people.profile?id=${id}`,
  )
}

function dropNewAddress(call: ChangeCall, id: string) {
  const { newEmail } = call.records(People).need(id)
  if (!newEmail) return
  withdrawNewAddress(call, id, newEmail)
  call.records(People).change(id, { newEmail: undefined })
}

/** For whoever lost a device: nobody who had it comes back in, by an address that they had written down for this either. */
export function signOutOthers(call: ChangeCall, id: string, spared?: string) {
  dropNewAddress(call, id)
  endAccess(call, id, spared)
}

/** Of those that an earlier version let wait for ever. Who is still joining has signed in with none, so theirs counts at once. */
export function endEarlierNewAddresses(call: ChangeCall) {
  const people = call.records(People)
  for (const person of people.find()) {
    const { id, newEmail: email } = person
    if (!email) continue
    if (!hasStarted(person)) {
      people.change(id, { ...takeAddress(call, person, email), isEmailUnproven: true })
      continue
    }
    const hours = hasPrivateKey(call, 'sign-in', id) ? HOURS : 0
    call.later(
      endNewAddress,
      { id, email },
      { at: new Date(call.now.getTime() + hours * 3_600_000), key: id },
    )
  }
}

function withdrawNewAddress(call: ChangeCall, id: string, newEmail: string) {
  endPrivateKeysOf(call, 'sign-in', id)
  forget(call, newEmail)
}

const forget = (call: ChangeCall, email: string) => call.later(forgetAddress, { email }, { key: email })

/** Somebody reads what is mailed to the new address: from now on it's theirs, and the old one isn't. */
export function proveAddress(call: ChangeCall, id: string) {
  const person = call.records(People).need(id)
  const { email: before, newEmail } = person
  if (!newEmail) return void call.records(People).change(id, { isEmailUnproven: undefined })
  // before it changes, as they are no stranger there
  mail(call, {
    to: before,
    subject: 'You sign in with another address now',
    lines: [
      `Somebody signed in to ${companyDetails(call).name} as you with ${newEmail}, which takes the place of this address. You were signed out everywhere else.`,
      'If that was not you, tell an owner at once.',
    ],
  })
  call.records(People).change(id, takeAddress(call, person, newEmail))
  endAccess(call, id)
}

/** One that somebody has proven to be theirs takes the place of the one they had. */
export function takeAddress(call: ChangeCall, person: Rec<Person>, email: string): Partial<Person> {
  call.listAddress(email)
  if (person.newEmail) withdrawNewAddress(call, person.id, person.newEmail)
  forget(call, person.email)
  return { email, newEmail: undefined, isEmailUnproven: undefined, emailSince: call.now.toISOString() }
}

export function checkAddressIsFree(call: ReadCall, email: string, forWhom?: string) {
  const people = call.records(People)
  const holder = people.first({ email }) ?? people.first({ newEmail: email })
  if (!holder || holder.id === forWhom) return
  const { name, removed } = holder
  if (!isOfNobodyHere(holder)) refuse(`${name} already has this address.`)
  const isAdmin = isPeopleAdmin(call)
  refuse(
    `${name} had this address when they worked here. If it’s them, ${removed ? 'bring them back' : 'rehire them from their profile'} instead. If somebody else has it now, ${isAdmin ? 'say so when you invite them with it' : 'ask a People admin to invite them with it'}: ${name} keeps all but the address.`,
    isAdmin ? 'former' : undefined,
  )
}

/** Nobody signs in with it any more, nor hears there of an account that they delete. */
const isOfNobodyHere = (holder: Rec<Person>) => !isOnStaff(holder) && !holder.signIn && !holder.deletion

/** Mailboxes such as accounts@ go to whoever comes next. Whoever had it keeps all else, and nothing more of theirs goes there. */
export function releaseAddress(call: ChangeCall, email: string) {
  const holder = call.records(People).first({ email })
  // given on already, maybe by somebody else just now
  if (!holder) return
  if (!isOfNobodyHere(holder)) refuse(`${holder.name} already has this address.`)
  checkMayDecideOn(call, holder)
  for (const subject of [holder.id, email]) endAllPrivateKeysOf(call, subject)
  call.records(People).change(holder.id, { email: holder.id, newEmail: undefined })
  forget(call, email)
}

/**
 * A written address used to count at once. Where another company knows it as well, it may be somebody else's: the one
 * before counts again, until this one is proven.
 */
export function doubtWrittenAddresses(call: ChangeCall) {
  const people = call.records(People)
  for (const person of people.find()) {
    const { id, email, newEmail, emailSince } = person
    if (newEmail || emailSince || !hasStarted(person)) continue
    if (call.office.accounts.companiesOf(email).length < 2) continue
    const before = people.past(id).findLast(({ changes }) => changes.email?.[1] === email)?.changes.email?.[0]
    if (!before || people.first({ email: before })) continue
    people.change(id, { email: before, newEmail: email })
    call.listAddress(before)
    offerAddress(call, person, email)
  }
}
