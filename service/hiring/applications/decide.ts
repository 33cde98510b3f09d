/*
 * Takes the decisions on applications, one at a time through decide or many through turnDownMany.
 * Both ways of ending one, approve and turnDown, go through close, which writes the outcome,
 * reveals the applicant and hands back the meetings it stopped, for the mail that follows. Turning
 * down many works within the call up to a limit; beyond it the work is cut into shares for
 * turnDownShare, which looks at each application afresh.
 */
import { isUndecided } from '../../../model/hiring/application'
import type { DecideOptions, Decision } from '../../../model/hiring/application-methods'
import { EMPLOYED_AS } from '../../../model/hiring/job'
import { inShares } from '../../../model/in-shares'
import { FUNCTIONS } from '../../../model/people/choices'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { callOffJoining, checkDecision, takeOn } from '../../people'
import { mailStopped, stopMeetings } from '../calls/stop-meetings'
import { Jobs } from '../jobs/jobs'
import { leadersOf } from '../jobs/leaders'
import { listedJobs } from '../jobs/listed-jobs'
import { mailHired, mailInReview, mailTurnedDown } from './applicant-mails'
import { Applications, type StoredApplication } from './applications'
import { hiredBefore, lastOfferTo } from './offer'
import { noteEvent, withNote } from './trail'

type Applicant = Rec<StoredApplication>

/** The decisions on one application that was sent; only its job's hiring manager takes them. */
export function decide(call: ChangeCall, id: string, decision: Decision, options: DecideOptions) {
  // Whoever may not see the application learns here that there is none, before any rule on
  // deciding could tell them otherwise.
  const applicant = call.seen(Applications).need(id)
  // Checked ahead of the branches, so that each decision below can count on it.
  checkMayDecide(call, applicant, isUndecided(applicant.status))
  if (decision === 'approve') approve(call, applicant, options)
  else if (decision === 'reject') turnDown(call, applicant, options)
  else if (decision === 'next') moveToReview(call, applicant)
  else hold(call, applicant, options)
}

/** Once sent, an application stays as it is: nothing in it can have changed since it was read. */
function checkMayDecide(call: ChangeCall, applicant: Applicant, waits: boolean) {
  // The hiring manager is the one person named as able, so running hiring isn't enough to decide.
  const { managerId } = call.records(Jobs).need(applicant.job)
  // An applicant may be a member already; the check is then told whom the decision is about.
  const colleague = call.modules.members.byEmail(call, applicant.email)
  checkDecision(call, applicant, {
    ...{ waits, able: [managerId] },
    ...(colleague && { about: colleague.id }),
  })
}

function approve(
  call: ChangeCall,
  applicant: Applicant,
  { start, note, message, ...options }: DecideOptions,
) {
  // The options leave the start open because the other decisions don't need it, so it is checked
  // here before anything is written.
  if (!start) return refuse('Choose the day on which they start.')
  const { id, name, email, phone } = applicant
  const opening = call.records(Jobs).need(applicant.job)
  // An empty title falls back to the job's as well, not just a missing one.
  const title = options.title || opening.title
  // The first leader becomes the manager and the rest stand beside them; without leaders the
  // manager is empty.
  const [managerId = '', ...otherManagerIds] = leadersOf(call, opening)
  // an offer that an older build withdrew left no mark in People
  if (applicant.personId && !lastOfferTo(call, applicant.personId)) callOffJoining(call, applicant.personId)
  // Comes before close, which stores the id of the person. It refuses somebody who works here
  // already, and no mail has been asked for by then.
  const person = takeOn(call, {
    name,
    email,
    phone,
    jobTitle: title,
    startDate: start,
    managerId,
    otherManagerIds,
    earlier: hiredBefore(call, applicant),
    function: FUNCTIONS.includes(opening.fn) ? opening.fn : '',
    employmentType: EMPLOYED_AS[opening.workType] ?? '',
  })
  const stopped = close(call, applicant, { status: 'approved', personId: person.id })
  noteEvent(call, id, { kind: 'approved', text: withNote(`Approved as ${title}`, note) })
  mailHired(call, applicant, { title, start, message, stopped })
  call.tell('application.approved', { application: id, job: opening.id, person: person.id })
}

/** Also of somebody who is still applying, which only happens to several at once. */
export function turnDown(
  call: ChangeCall,
  applicant: Applicant,
  { note, message, silent }: Pick<DecideOptions, 'note' | 'message' | 'silent'>,
) {
  // Closed first, as either mail below has to know which meetings were stopped.
  const stopped = close(call, applicant, { status: 'rejected' })
  noteEvent(call, applicant.id, { kind: 'rejected', text: withNote('Turned down', note) })
  // nobody is to wait in an interview of which only they never heard that it's off
  if (silent) mailStopped(call, applicant, stopped)
  else mailTurnedDown(call, applicant, { message, stopped })
}

/** From now on everybody who sees it knows who it is from. */
function close(call: ChangeCall, { id }: Applicant, how: Partial<StoredApplication>) {
  // A call without an actor leaves nobody named.
  const decidedBy = call.actor?.id ?? ''
  // What the caller of close passes is spread last, so it would win over the common fields.
  call.records(Applications).change(id, {
    ...{ held: false, isBlind: false, decidedBy, decidedAt: call.now.toISOString() },
    ...how,
  })
  // Told for each outcome; approve tells its own event on top, with the person.
  call.tell('application.decided', { application: id })
  return stopMeetings(call, id)
}

function moveToReview(call: ChangeCall, applicant: Applicant) {
  // An application in review is still undecided and so passes the check before; this keeps a
  // second click from noting and mailing it again.
  if (applicant.status === 'in_review') refuse('This application is in review already.', 'stale')
  call.records(Applications).change(applicant.id, { status: 'in_review' })
  noteEvent(call, applicant.id, { kind: 'in_review', text: 'Moved to review' })
  mailInReview(call, applicant)
}

/** Nobody is told: they only stand aside. */
function hold(call: ChangeCall, applicant: Applicant, { held = !applicant.held }: DecideOptions) {
  // Without a wish in the options, held flips what is stored. An explicit wish that is met already
  // is refused: asking for true on one that is held writes nothing.
  const { id } = applicant
  if (held === applicant.held) refuse(`This application is ${held ? 'on' : 'off'} hold already.`, 'stale')
  // The status stays, so whoever is on hold can still be decided on.
  call.records(Applications).change(id, { held })
  noteEvent(call, id, { kind: 'held', text: held ? 'Put on hold' : 'Taken off hold' })
}

/**
 * How many are turned down within the call itself, and also the number by which larger lots are
 * shared out.
 */
const AT_ONCE = 25

/** Leaves out what was decided already, and what others decide. */
export function turnDownMany(call: ChangeCall, ids: string[], note: string, message: string) {
  // Reading through what the caller sees means that ids hidden from them count neither as rejected
  // nor as somebody else's.
  const waiting = call
    .seen(Applications)
    .find({ id: { in: ids }, status: { in: ['started', 'submitted', 'in_review'] }, purgedAt: '' })
  // Gathered once as a set, so that no job is looked up again for each applicant.
  const managed = new Set(
    listedJobs(call).flatMap(({ id, managerId }) => (managerId === call.me.id ? id : [])),
  )
  const mine = waiting.filter(applicant => managed.has(applicant.job))
  const by = call.me.id
  if (mine.length <= AT_ONCE) for (const applicant of mine) turnDown(call, applicant, { note, message })
  else
    call.inSteps(
      turnDownShare,
      inShares(mine, AT_ONCE).map(share => ({ ids: share.map(({ id }) => id), by, note, message })),
      { key: randomText() },
    )
  // Counts what was picked, not what came of it: in a large lot the shares run later, and somebody
  // may be hired before theirs does.
  return { rejected: mine.length, notYours: waiting.length - mine.length }
}

/**
 * A share carries ids and words rather than records, because what it would carry could be outdated
 * by the time it runs.
 */
export const turnDownShare = job<{ ids: string[]; by: string; note: string; message: string }>(
  'hiring.turnDown',
  {
    run(call, { ids, by, ...words }) {
      // The share runs apart from the call that asked for it, so whoever asked is looked up again
      // to act in their name.
      const member = call.member(by) ?? refuse('Whoever turned them down was erased.')
      // Read and checked anew: whoever was decided on since then is passed over, and so a share
      // that runs twice turns nobody down twice.
      for (const applicant of call.records(Applications).find({ id: { in: ids } }))
        if (applicant.status === 'started' || isUndecided(applicant.status))
          turnDown(call.inNameOf(member), applicant, words)
    },
  },
)
