/*
 * Lists who is joining and carries out the decision on each: a joiner who has sent their details
 * is let in or goes back to their steps. Both ways first check the joiner's state, then end the
 * open joining links, change the record and mail the joiner. Who had a hand in taking somebody on
 * is worked out in one place, approvalOf, and both the list and the approval go by it, so the list
 * shows the same wait that the approval checks.
 */
import { bdMoment, todayBd } from '../../../model/dates'
import { isSameName } from '../../../model/names'
import type { JoinerChecks, JoiningPerson } from '../../../model/people/joining'
import { hasStarted, isInvited, isReturning, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { isGuarded, mail } from '../../kernel/mail'
import { endPrivateKeysOf, makeOutsideLink } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { whoMay } from '../access/who-may'
import { addressLink } from '../address'
import { checkDecision, type Step, waitsForOthers } from '../deciding'
import { everyone, managersOf } from '../everyone'
import { checkFirstDay } from '../first-day'
import {
  changeLockedFile,
  hasNidPhotos,
  lockedFile,
  othersPaidInto,
  payoutAccountOf,
  unsealed,
} from '../locked-file'
import { People } from '../people'
import { isPeopleAdmin, scopes } from '../scope'
import { JOIN_LINK_NOTE } from './invite'
import { stepsDone } from './joiner'
import { beginOfStay, checkIsWanted } from './take-on'
import { welcomeLink } from './welcome-link'

/** Who is joining: everybody for People admins, and for managers whoever will report to them. */
export function joiningPeople(call: ReadCall): JoiningPerson[] {
  const { list, nameOf } = everyone(call)
  const scopeOf = scopes(call)
  // Removed people are gone from the list already. Of the others who haven't started, those whom
  // the caller reaches only as 'directory' are left out.
  const joiners = list.filter(person => !hasStarted(person) && scopeOf(person.id) !== 'directory')
  // Checks and waits are worked out for People admins only. A manager's rows lack these keys
  // altogether, because spreading false adds nothing.
  const approves = isPeopleAdmin(call)
  return joiners.map(person => {
    const { id, name, status, jobTitle, startDate, joining } = person
    // Moments are cut to their first ten characters, which leaves the day. Flags such as isHired
    // or returns are there only when they hold, so a missing key means no.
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
      startDate,
      ...(call.modules.hire?.(call, id)?.page && { isHired: true }),
      ...(joining.calledOff && { calledOff: joining.calledOff.slice(0, 10) }),
      ...(joining.sentBack && { sentBack: { note: joining.sentBack.note } }),
      rev: person.rev,
      ...(isReturning(person) && { returns: true }),
      ...(approves && { checks: checksOf(call, person) }),
      ...(approves && status === 'Submitted' && { waits: waitsForOthers(call, approvalOf(call, id)) }),
    }
  })
}

/**
 * What an approver looks at before deciding. It only reports: approveJoiner doesn't call it, so a
 * missing signature or a name that differs shows up here but stops nothing by itself.
 */
function checksOf(call: ReadCall, { id, joining, references }: Rec<Person>): JoinerChecks {
  const file = lockedFile(call, id)
  const legalName = unsealed(call, file.legalName)
  const payout = payoutAccountOf(call, id)
  const contract = call.modules.hire?.(call, id)?.contract
  // Without a legal name the payout name can't match, whatever isSameName answers for two empty
  // texts.
  return {
    ...(contract && { contract }),
    payoutSharedWith: payout ? othersPaidInto(call, payout, id) : '',
    nidPhotos: hasNidPhotos(file),
    payoutNameMatches: Boolean(legalName) && isSameName(payout?.accountName ?? '', legalName),
    signed: Boolean(joining.agreementSignedAt),
    references: references.length,
  }
}

/** Whether the caller is one of those whom a joiner waits for. */
export const mayApprove = (call: ReadCall, { id, joining }: Rec<Person>) =>
  !joining.calledOff && !waitsForOthers(call, approvalOf(call, id))

/** Lets a joiner in: from now on they sign in with their address. */
export function approveJoiner(call: ChangeCall, id: string, seen?: number, since?: string) {
  const joiner = call.records(People).need(id)
  const { email, joining, startDate } = joiner
  // These refusals, and the one about the first day below, stand before the links are ended and
  // the record changes, so a refused approval does neither.
  checkIsWanted(joiner)
  checkIsntCorrecting(joiner)
  const isHired = call.modules.hire?.(call, id)
  const { by, alone } = checkDecision(call, joiner, { ...waiting(joiner), seen, hands: approvalOf(call, id) })
  // without one, every day before today would count as worked or missed
  const firstDay = since || startDate || todayBd(call.now)
  // Checks the day that was settled on, not just the one passed in. With no since and a startDate
  // of 2025-03-01 that is 2025-03-01; with neither it is today, which may still fall within a
  // former stay and be refused.
  checkFirstDay(joiner, firstDay)
  // joinerOf turns away only 'Submitted'. With a link still open, an approved person could get
  // past it, and saving a step would set them back to 'Joining'.
  endPrivateKeysOf(call, 'join', id)
  if (hasNidPhotos(lockedFile(call, id))) changeLockedFile(call, id, { nidVerified: true })
  // sentBack is cleared because waiting() takes its author before the approver; left in, it would
  // name the wrong person as the one who decided.
  const letIn = call.records(People).change(id, {
    status: 'Active',
    signIn: true,
    startDate: firstDay,
    joining: {
      ...joining,
      sentBack: undefined,
      approvedBy: by,
      approvedAt: bdMoment(call.now),
      ...(alone && { approvedAlone: true }),
    },
  })
  // startDate was taken from the record before the change. Somebody without a planned day had an
  // empty one, so this is told for them too, with an empty before.
  if (letIn.startDate !== startDate) call.tell('person.dated', { person: id, before: startDate })
  call.tell('person.joined', { person: id })
  tellOfJoiner(call, joiner)
  const company = companyDetails(call).name
  mail(call, {
    to: email,
    subject: `You're approved. Welcome to ${company}`,
    lines: [
      `${company} has approved your details, and you can sign in to VexoKX.`,
      'Use this email address. We send you a code, so there is no password to remember. Your first steps wait for you there.',
      ...call.modules.list.flatMap(module => module.welcomes?.(call, id) ?? []),
    ],
    button: {
      label: 'Open VexoKX',
      url: openingLink(call, joiner, Boolean(isHired)),
    },
    ...(isHired?.signedFile && !isGuarded(call, email) && { file: isHired.signedFile }),
  })
}

/** An address that was corrected after they sent their details is only theirs once they have signed in with it. */
function openingLink(call: ChangeCall, joiner: Rec<Person>, isHired: boolean) {
  // Comes before the question of hiring: somebody hired whose address is unproven also gets the
  // link that proves it, not the welcome link.
  if (joiner.isEmailUnproven) return addressLink(call, joiner.id, joiner.email)
  return isHired ? welcomeLink(call, joiner) : call.office.settings.origin
}

function tellOfJoiner(call: ChangeCall, joiner: Rec<Person>) {
  const { id, name, jobTitle } = joiner
  const { reports } = everyone(call)
  const managers = managersOf(joiner)
  // The managers and whoever reports directly to them. The joiner is among those reports already:
  // for manager M with A and the joiner J this gives M, A and J, which is why J is filtered out
  // below.
  const team = [...managers, ...managers.flatMap(manager => reports.get(manager) ?? [])]
  const as = jobTitle && ` as ${jobTitle}`
  const news = { kind: 'team', link: `people.profile?id=${id}` } as const
  notify(call, {
    ...news,
    to: team.filter(person => person !== id),
    event: 'people.joined',
    about: id,
    text: `${name} joins your team${as}.`,
  })
  // Goes out besides the notices to the team, and names the company where those say "your team".
  call.tell('channels.told', { ...news, text: `${name} joins ${companyDetails(call).name}${as}.` })
}

/**
 * Whoever takes somebody on, or says where their link goes, doesn't also let them in, or could put somebody on the payroll
 * who doesn't exist. Who did so for an earlier stay has no hand in this one.
 */
function approvalOf(call: ReadCall, id: string): Step {
  const began = beginOfStay(call, id)
  // Takes whoever changed the email at or after the begin of this stay. If no begin is found, the
  // empty text sorts before every moment, so all earlier changes of the address count.
  const addressed = call
    .records(People)
    .past(id)
    .flatMap(({ by, at, changes }) => (changes.email && at >= (began?.at ?? '') ? by : []))
  return {
    taken: [began?.by, ...addressed],
    // A function, so that who may approve is looked up only when somebody asks for it.
    able: () => whoMay(call, 'people.approve'),
    concerned: { id, agrees: true },
  }
}

/** Asks a joiner to put something right. */
export const sendBack = (call: ChangeCall, id: string, topics: string[], note: string) =>
  askAgain(
    call,
    id,
    { topics, note },
    {
      subject: `${companyDetails(call).name} asks you to correct your joining details`,
      lines: [
        topics.length ? `Please look again at: ${topics.join(', ')}.` : 'Please look at your details again.',
        note,
      ],
      button: 'Correct my details',
    },
  )

/** A joiner who waits for approval goes back to their steps, with a new link to them. */
export function askAgain(
  call: ChangeCall,
  id: string,
  what: { topics: string[]; note: string },
  { subject, lines, button }: { subject: string; lines: string[]; button: string },
) {
  const joiner = call.records(People).need(id)
  const { email, joining } = joiner
  checkIsWanted(joiner)
  checkIsntCorrecting(joiner)
  // Unlike approveJoiner this passes no hands, so the check isn't told here who took the joiner
  // on.
  const { by } = checkDecision(call, joiner, waiting(joiner))
  // Must come before makeOutsideLink below, or the new link would be ended along with the old
  // ones.
  endPrivateKeysOf(call, 'join', id)
  // Without the signature the last step is open again: stepsDone falls from 4 to 3 when all else
  // is filled in, so they have to sign anew. The rest, such as the time of consent, stays.
  const { agreementSignedAt: _at, agreementSignedAs: _as, submittedAt: _sent, ...trail } = joining
  // The status has to leave 'Submitted', since joinerOf refuses the link to anybody who has it.
  call.records(People).change(id, { status: 'Joining', joining: { ...trail, sentBack: { by, ...what } } })
  mail(call, {
    ...{ to: email, subject, lines, foot: JOIN_LINK_NOTE },
    button: { label: button, url: makeOutsideLink(call, 'join', id) },
  })
}

function checkIsntCorrecting({ name, status, joining }: Person) {
  // Needs both: a request to correct, and a status that says they are still filling in. It runs
  // before checkDecision, so whoever decides twice reads this message first.
  if (joining.sentBack && isInvited({ status }))
    refuse(
      `${name} was asked to correct their details. Once they have sent them again, they wait for you here.`,
      'stale',
    )
}

/**
 * An approval clears sentBack, so a request to correct that is still there is the later decision
 * and goes first.
 */
const waiting = ({ status, joining }: Person) => ({
  waits: status === 'Submitted',
  decidedBy: joining.sentBack?.by ?? joining.approvedBy,
})
