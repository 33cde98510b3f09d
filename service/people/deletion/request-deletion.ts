/*
 * Starts the deletion of the caller's own account, and tells beforehand what it would do. A
 * request closes the sign-in at once but only queues the erasure for the due day, so it can be
 * called off until then. On the way the founder's place is passed on if it has to be, and the
 * company and the person are told. Requests from before periods without an account were noted are
 * filled in at the end.
 */
import { addDays, bdMoment, dayBegins, todayBd } from '../../../model/dates'
import { letterDate } from '../../../model/letters/letter-texts'
import {
  DELETE_WORD,
  type DeletionInfo,
  type DeletionRequest,
  isDeleteWord,
} from '../../../model/people/account-deletion'
import type { Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { randomText } from '../../kernel/ids'
import { mailFromUs } from '../../kernel/mail-from-us'
import { endAllPrivateKeysOf } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { supportContact } from '../../kernel/support-contact'
import { notify } from '../../notify'
import { endAccess, makeFounder } from '../access/access'
import { withRole } from '../access/with-role'
import { everyone, managersOf } from '../everyone'
import { openWith } from '../leaving/hand-over'
import { companyOwners } from '../owners'
import { People } from '../people'
import { deleteAccount } from './delete-account'
import { COOLING_OFF, listDeletion } from './deletion-requests'
import { worksOn } from './forget-person'

/**
 * Reads the same facts that requestDeletion acts on, and changes nothing. Heirs are given only to
 * a founder with other owners to choose from, which is just when a request must name one;
 * soleOwner goes by the role instead.
 */
export function deletionInfo(call: ReadCall): DeletionInfo {
  const person = call.records(People).need(call.me.id)
  const { email, deletion, founder } = person
  const others = otherOwners(call)
  return {
    ...{ email, days: COOLING_OFF, pending: deletion?.due ?? '' },
    soleOwner: call.me.role === 'owner' && !others.length,
    ...(founder && others.length && { heirs: others.map(({ id, name }) => ({ id, name })) }),
    worksOn: worksOn(call, person),
    ...(call.company.state !== 'active' && { writeTo: supportContact(call.office.settings) }),
  }
}

/**
 * An owner whose sign-in is closed doesn't count, so one whose own deletion is pending can't be
 * made founder.
 */
const otherOwners = (call: ReadCall) =>
  everyone(call).list.filter(({ id, role, signIn }) => role === 'owner' && signIn && id !== call.me.id)

/** Closes the caller's own sign-in at once; what tells of them is erased once they had time to say it wasn't them. */
export function requestDeletion(call: ChangeCall, { confirm, reason, founder: next }: DeletionRequest) {
  if (!isDeleteWord(confirm)) refuse(`Type ${DELETE_WORD} to confirm.`)
  const person = call.records(People).need(call.me.id)
  const { id, name, email, role, deletion, founder } = person
  // Asking again gives the day already set: it neither puts the erasure off nor sends the mails
  // twice.
  if (deletion) return { due: deletion.due }
  // else nobody could ever be the founder again, and the faster of two owners would have the company
  const heirs = founder ? otherOwners(call) : []
  // A founder without another owner goes on without naming anybody, and whatever was named is
  // ignored.
  if (heirs.length)
    makeFounder(call, heirs.find(({ id }) => id === next) ?? refuse('Choose who is the founder after you.'))

  // Asked on 1 March, it is due on 31 March, and the erasure is queued for the moment that day
  // begins.
  const due = addDays(todayBd(call.now), COOLING_OFF)
  const request = { id: randomText(), due }
  call.records(People).change(id, { signIn: false, deletion: request })
  call.later(deleteAccount, { person: id }, { at: new Date(dayBegins(due)), key: id })
  // The reason goes into the listing alone; the person's record keeps just the request's id and
  // due day.
  const asked = { person: id, name, email, role, reason, requested_at: call.now.toISOString() }
  call.later(listDeletion, { ...request, ...asked }, { key: request.id })
  tellCompany(call, person, due)
  mailFromUs(call, email, receiptOf(call, person, due))
  endAccess(call, id)
  endAllPrivateKeysOf(call, id)
  return { due }
}

function tellCompany(call: ChangeCall, person: Rec<Person>, due: string) {
  const open = openWith(call, person.id)
  const left = open.length ? ` Still open: ${open.join(' · ')}.` : ''
  // Whoever has a leaving checklist already is left out, as this text asks for one to be started.
  const goesOn =
    worksOn(call, person) && !person.leaving
      ? ' They go on working here, without checking in: write down when they are away. If they are leaving, start their leaving checklist.'
      : ''
  notify(call, {
    to: [...companyOwners(call), ...withRole(call, 'admin', 'people'), ...managersOf(person)],
    kind: 'general',
    event: 'people.deleting',
    text: `${person.name} is deleting their account. Their sign-in is closed, and their details are erased on ${letterDate(due)}: hand over their work before then.${left}${goesOn}`,
    about: call.me.id,
    link: `people.profile?id=${call.me.id}`,
  })
}

/**
 * The line about job and pay is only for those who work on; the others would be promised something
 * they don't have.
 */
function receiptOf(call: ReadCall, person: Rec<Person>, due: string) {
  return {
    subject: 'Your VexoKX account is being deleted',
    lines: [
      `You asked us to delete your account at ${companyDetails(call).name}. Your sign-in is closed on every device.`,
      `Your personal details will be erased by ${letterDate(due)}. We'll email you again when it's done.`,
      ...(worksOn(call, person) ? ['Your job and your pay go on as before.'] : []),
    ],
    foot: `If you never asked for this, tell ${supportContact(call.office.settings)} before then, and nothing is erased.`,
  }
}

/** For whom it began before that was noted; of those who are forgotten already, nothing tells since when. */
export function noteEarlierRequests(call: ChangeCall) {
  const people = call.records(People)
  for (const person of people.find()) {
    const { id, deletion, isForgotten, signIn, withoutAccount } = person
    // Whoever has periods noted is passed over, so running this twice adds nothing.
    if (!(deletion || isForgotten) || signIn || withoutAccount || !worksOn(call, person)) continue
    // A pending request is dated back from its due day: due on 31 March, it began on 1 March. The
    // period gets no end here; noteWithoutAccount adds one when they have an account again.
    const from = deletion ? new Date(dayBegins(addDays(deletion.due, -COOLING_OFF))) : call.now
    people.change(id, { withoutAccount: [{ from: bdMoment(from) }] })
  }
}
