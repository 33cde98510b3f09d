/*
 * Puts invited people on record and mails them their joining link. An invitation is checked and
 * added first, which gives the id that sending needs. Sending then notes who invites, ends older
 * links and mails a new one. The mail is written from the record read afresh, so whatever it
 * should show must be saved before. Mailing a link by itself, through mailJoinLink, leaves older
 * ones open.
 */
import { z } from 'zod'
import { bdMoment } from '../../../model/dates'
import { OUTSIDE_LINKS } from '../../../model/outside-links'
import { EMPLOYMENT_TYPES, FUNCTIONS, PAY_BASES } from '../../../model/people/choices'
import { isInvited } from '../../../model/people/person'
import { DAY, EMAIL, mailedLine, PERSONAL_PHONE } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mail } from '../../kernel/mail'
import { endPrivateKeysOf, makeOutsideLink } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import { addPerson, type NewPerson } from '../add-person'
import { checkAddressIsFree } from '../address'
import { departmentIdsOf } from '../departments'
import { everyone } from '../everyone'
import { checkNamesake } from '../namesakes'
import { People } from '../people'
import { managersNamed } from '../profile/update-person'
import { isPeopleAdmin } from '../scope'
import { checkIsWanted } from './take-on'

/**
 * Trimmed before it is measured, so spaces around it don't count towards the 200.
 */
const optionalText = z.string().trim().max(200).default('')
/**
 * Empty text stands for "not given" throughout, so the code below tests these fields by whether
 * they are empty.
 */
export const INVITATION = z.object({
  name: z.string(),
  email: EMAIL,
  phone: PERSONAL_PHONE.default(''),
  fn: z.enum(FUNCTIONS),
  title: mailedLine(200, 'job title').default(''),
  type: z.enum(['', ...EMPLOYMENT_TYPES]).default(''),
  start: z.union([z.literal(''), DAY]).default(''),
  basis: z.enum(['', ...PAY_BASES]).default(''),
  reportsTo: optionalText,
  dept: optionalText,
  isMeant: z.boolean().optional(),
})

/** Lists somebody as invited and mails them the link to their joining steps. */
export const invite = (call: ChangeCall, invitation: z.infer<typeof INVITATION>) =>
  sendInvitation(call, listInvited(call, invitation))

/** Answers the id of whoever is to be invited. */
export function listInvited(call: ChangeCall, invitation: z.infer<typeof INVITATION>) {
  const { name, email, title, type, basis, reportsTo, dept, isMeant } = invitation
  // Refuses any value here, not just an unusual one; only when both are left empty may somebody
  // other than an owner go on.
  if ((type || basis) && call.me.role !== 'owner')
    refuse('Only owners set the employment type and the pay basis.', 'forbidden')
  checkAddressIsFree(call, email)
  checkNamesake(call, name, { isMeant })
  // Tells the job title but not the name. Without a title it reads "Somebody new is invited to
  // join."
  const text = `Somebody new is invited to join${title && ` as ${title}`}.`
  call.tell('channels.told', { kind: 'team', text, link: 'people.joining' })
  // For People admins only the first manager found for reportsTo counts, and none is fine. From
  // anybody else reportsTo isn't read at all.
  return addInvited(call, {
    ...invitation,
    departmentIds: departmentIdsOf(call, dept),
    // whoever a manager invites works for them
    managerId: (isPeopleAdmin(call) ? managersNamed(call, reportsTo)[0] : call.me.id) ?? '',
  }).id
}

/**
 * Departments and manager are ids by now, no longer the names that were typed, and isMeant is gone
 * because the namesake check has used it. An id or joining is handed on only if given.
 */
type Invited = Pick<
  z.infer<typeof INVITATION>,
  'name' | 'email' | 'phone' | 'fn' | 'title' | 'type' | 'start' | 'basis'
> &
  Pick<NewPerson, 'id' | 'departmentIds' | 'managerId' | 'joining'>

/** Somebody whose invitation was checked. */
export const addInvited = (
  call: ChangeCall,
  { id, name, email, phone, fn, title, type, start, basis, departmentIds, managerId, joining }: Invited,
) =>
  addPerson(call, {
    ...{ ...(id && { id }), name, email, phone, departmentIds, managerId },
    ...(joining && { joining }),
    function: fn,
    jobTitle: title,
    employmentType: type,
    payBasis: basis,
    startDate: start,
    role: 'member',
    status: 'Invited',
    signIn: false,
    leads: fn === 'Sales' ? 'Caller' : 'Off',
  })

/** Invites again whoever hasn't sent their details yet. */
export function sendInvitation(call: ChangeCall, id: string) {
  const person = call.records(People).need(id)
  const { name, email, joining } = person
  if (!isInvited(person)) refuse(`${name} needs no link: their details are in.`)
  checkIsWanted(person)
  // Saved before the mail is written: mailJoinLink reads the record again and takes the inviter's
  // name from it.
  call.records(People).change(id, { joining: { ...joining, invitedBy: call.me.id } })
  inviteAnew(call, id)
  return { sentTo: email }
}

/** An invitation follows a corrected address: whoever got the first can't open it any more. */
export function inviteAtNewAddress(call: ChangeCall, id: string) {
  const person = call.records(People).need(id)
  // Unlike sendInvitation this passes silently over those who have sent their details or were
  // called off, and invitedBy stays with whoever invited them first or last.
  if (isInvited(person) && !person.joining.calledOff) inviteAnew(call, id)
}

function inviteAnew(call: ChangeCall, id: string) {
  // In this order, because ending the links after the mail would also end the one just sent.
  endPrivateKeysOf(call, 'join', id)
  mailJoinLink(call, id)
}

/** Older links go on working: anybody can have one sent, also while the joiner is in the middle of their steps. */
export function mailJoinLink(call: ChangeCall, id: string) {
  const { email, jobTitle, joining } = call.records(People).need(id)
  const company = companyDetails(call).name
  // byId also holds people taken off the list, so an inviter who has left is still named. With no
  // inviter on record the company's name stands in the mail instead.
  const inviter = everyone(call).byId.get(joining.invitedBy ?? '')
  mail(call, {
    to: email,
    subject: `Join ${company} on VexoKX`,
    lines: [
      `${inviter?.name ?? company} invites you to join ${company}${jobTitle && ` as ${jobTitle}`}.`,
      'Fill in four short steps on your phone. It takes about ten minutes, and you can stop and come back.',
      'Have your NID card and your bKash, Nagad or bank account number with you.',
    ],
    button: { label: 'Start joining', url: makeOutsideLink(call, 'join', id) },
    foot: JOIN_LINK_NOTE,
    writer: inviter,
  })
  // Set anew with each link that is mailed, so the list of joiners shows the latest one, not the
  // first.
  call.records(People).change(id, { joining: { ...joining, invitedAt: bdMoment(call.now) } })
}

/**
 * askAgain puts it under its mail as well, since that carries the same kind of link.
 */
export const JOIN_LINK_NOTE = `The link is only for you and works for ${OUTSIDE_LINKS.join.hours} hours.`
