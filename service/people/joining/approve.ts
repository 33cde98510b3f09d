import { bdMoment, todayBd } from '../../../model/dates'
import { isSameName, joinNames } from '../../../model/names'
import type { JoinerChecks, JoiningPerson } from '../../../model/people/joining'
import { hasStarted, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mail } from '../../kernel/mail'
import { endPrivateKeysOf } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../everyone'
import {
  changeLockedFile,
  hasNidPhotos,
  lockedFile,
  payoutAccountOf,
  payoutSharers,
  unsealed,
} from '../locked-file'
import { People } from '../people'
import { isPeopleAdmin, scopes } from '../scope'
import { joinLink } from './invite'
import { stepsDone } from './joiner'

/** Who is joining: everybody for People admins, and for managers whoever will report to them. */
export function joiningPeople(call: ReadCall): JoiningPerson[] {
  const { list, nameOf } = everyone(call)
  const scopeOf = scopes(call)
  const joiners = list.filter(person => !hasStarted(person) && scopeOf(person.id) !== 'directory')
  const sharers = isPeopleAdmin(call) && joiners.length ? payoutSharers(call) : undefined
  return joiners.map(person => {
    const { id, name, status, jobTitle, joining } = person
    return {
      id,
      name,
      status,
      title: jobTitle,
      fn: person.function,
      step: stepsDone(call, person),
      invitedAt: joining.invitedAt ?? '',
      invitedBy: nameOf(joining.invitedBy),
      submittedAt: joining.submittedAt?.slice(0, 10) ?? '',
      ...(joining.sentBack && { sentBack: { note: joining.sentBack.note } }),
      ...(sharers && { checks: checksOf(call, person, sharers) }),
    }
  })
}

function checksOf(
  call: ReadCall,
  { id, joining, references }: Rec<Person>,
  sharers: ReturnType<typeof payoutSharers>,
): JoinerChecks {
  const file = lockedFile(call, id)
  const legalName = unsealed(call, file.legalName)
  const payout = payoutAccountOf(call, id)
  return {
    payoutSharedWith: payout
      ? joinNames(
          sharers(payout)
            .filter(other => other !== id)
            .map(everyone(call).nameOf),
        )
      : '',
    nidPhotos: hasNidPhotos(file),
    payoutNameMatches: Boolean(legalName) && isSameName(payout?.accountName ?? '', legalName),
    signed: Boolean(joining.agreementSignedAt),
    references: references.length,
  }
}

/** Lets a joiner in: from now on they sign in with their address. */
export function approveJoiner(call: ChangeCall, id: string) {
  const { name, email, joining, startDate } = submitted(call, id)
  // or a People admin alone could put somebody on the payroll who doesn't exist
  if (joining.invitedBy === call.me.id && call.me.role !== 'owner')
    refuse(
      `You invited ${name} yourself, so somebody else approves them: an owner or another People admin.`,
      'forbidden',
    )
  endPrivateKeysOf(call, 'join', id)
  if (hasNidPhotos(lockedFile(call, id))) changeLockedFile(call, id, { nidVerified: true })
  call.records(People).change(id, {
    status: 'Active',
    signIn: true,
    // without one, every day before today would count as worked or missed
    startDate: startDate || todayBd(call.now),
    joining: { ...joining, sentBack: undefined, approvedBy: call.me.id, approvedAt: bdMoment(call.now) },
  })
  call.tell('person.joined', { person: id })
  const company = companyDetails(call).name
  mail(call, {
    to: email,
    subject: `Welcome to ${company}`,
    lines: [
      `${company} has approved your details, and you can sign in to VexoKX.`,
      'Use this email address. We send you a code, so there is no password to remember. Your first steps wait for you there.',
    ],
    button: { label: 'Open VexoKX', url: call.office.settings.origin },
  })
}

/** Asks a joiner to put something right, with a new link to their steps. */
export function sendBack(call: ChangeCall, id: string, topics: string[], note: string) {
  const { email, joining } = submitted(call, id)
  endPrivateKeysOf(call, 'join', id)
  const { agreementSignedAt: _at, agreementSignedAs: _as, submittedAt: _sent, ...trail } = joining
  call.records(People).change(id, {
    status: 'Joining',
    joining: { ...trail, sentBack: { by: call.me.id, topics, note } },
  })
  const company = companyDetails(call).name
  mail(call, {
    to: email,
    subject: `${company} asks you to correct your joining details`,
    lines: [
      topics.length ? `Please look again at: ${topics.join(', ')}.` : 'Please look at your details again.',
      note,
    ],
    button: { label: 'Correct my details', url: joinLink(call, id) },
    foot: 'The link is only for you and works for 72 hours.',
  })
}

function submitted(call: ChangeCall, id: string) {
  const person = call.records(People).need(id)
  if (person.status !== 'Submitted')
    refuse(`${person.name} hasn't sent their details, or somebody has decided on them already.`, 'stale')
  return person
}
