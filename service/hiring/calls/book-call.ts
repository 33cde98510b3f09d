/*
 * Books, moves and cancels live calls, and notes who came. Each change first checks what the
 * caller may do and whether the call is still ahead, then writes the call, and only then settles
 * the panels' access, notes the event on the applications and sends the mails, which read the call
 * as it was just stored. Booking and moving share the same details and the same reset of answers.
 */
import { isUndecided } from '../../../model/hiring/application'
import type { CallSaveRequest } from '../../../model/hiring/call-methods'
import { addMinutesDhaka, dhakaMs, isCallOver } from '../../../model/hiring/call-times'
import { presentPanel } from '../../../model/hiring/present-panel'
import { isCallStep } from '../../../model/hiring/steps'
import type { ChangeCall } from '../../kernel/call'
import { publicId } from '../../kernel/ids'
import { endPrivateKeysOf } from '../../kernel/private-keys'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Applications } from '../applications/applications'
import { noteEvent } from '../applications/trail'
import { mayHire } from '../jobs/job-view'
import { Jobs, type StoredJob } from '../jobs/jobs'
import { callOff, inviteToCall, tellPanel } from './call-mails'
import { Calls, type StoredCall } from './calls'
import { keepPanels, openToPanel } from './panels'

/** Books a call of one or several applicants of a job, and invites everybody who is to be there. */
export function bookCall(call: ChangeCall, { applicationIds, ...wanted }: CallSaveRequest) {
  const job = call.seen(Jobs).need(wanted.jobId)
  // Ticking somebody twice still gives one entry: the ids go through a set before each application
  // is looked up.
  const applicants = [...new Set(applicationIds)].map(id => call.seen(Applications).need(id))
  if (!applicants.length) refuse('Pick who is to be called.')
  if (applicants.some(one => one.job !== job.id))
    refuse('These candidates applied for different jobs. Tick candidates from one job to call them together.')
  // One applicant who is already decided on stops the whole booking, unlike a move, which quietly
  // leaves such people out.
  if (!applicants.every(({ status }) => isUndecided(status)))
    refuse('One of them isn’t waiting for a decision any more. Open the page again to see who is.')
  const booked = call.records(Calls).add({
    id: publicId(call.company.number),
    ...detailsOf(call, job, wanted),
    ...invited(applicants.map(({ id }) => id)),
    ...{ job: job.id, status: 'scheduled', by: call.me.id, at: call.now.toISOString() },
  })
  keepPanels(call, booked.applications)
  openToPanel(call, booked)
  noteForAll(call, booked, `Invited to “${booked.stepTitle}”`)
  inviteToCall(call, booked, 'booked')
  call.tell('interview.changed', { interview: booked.id })
  return booked
}

/** Another time, place or panel: everybody hears of it, and its applicants answer anew. */
export function moveCall(call: ChangeCall, id: string, wanted: CallSaveRequest) {
  // Refuses a call that is cancelled or over, and a caller who doesn't see its job, before
  // anything is touched.
  const before = manageable(call, id)
  // whoever withdrew or was decided on meanwhile isn't asked again
  const still = before.applications.filter(one => isUndecided(call.records(Applications).need(one).status))
  if (!still.length) refuse('Nobody in this call waits for a decision any more. Cancel it instead.')
  // Has to come before the new invitations: the keys hang on the call's id, so ending them later
  // would also end the ones just mailed.
  endPrivateKeysOf(call, 'interview', id)
  // The job is taken from the stored call, not from the request, so a move can't carry a call over
  // to another job. Answers go back to pending.
  const moved = call.records(Calls).change(id, {
    ...detailsOf(call, call.records(Jobs).need(before.job), wanted, before),
    ...invited(still),
  })
  // Goes over the applicants from before the move, so that those who have just dropped out of the
  // call are covered too.
  keepPanels(call, before.applications)
  openToPanel(call, moved)
  noteForAll(call, moved, `“${moved.stepTitle}” moved`)
  inviteToCall(call, moved, 'moved')
  call.tell('interview.changed', { interview: id })
  // who needn't come any more knows the call by its old time
  const old = { ...before, rev: moved.rev }
  // A panel of A and B that becomes B and C leaves A excused here; B and C already heard of the
  // move with the invitations.
  const excused = {
    panel: before.panel.filter(one => !moved.panel.includes(one)),
    extraEmails: before.extraEmails.filter(one => !moved.extraEmails.includes(one)),
  }
  tellPanel(call, old, excused, 'excused')
  return moved
}

export function cancelCall(call: ChangeCall, id: string, line: string) {
  manageable(call, id)
  const cancelled = call.records(Calls).change(id, { status: 'cancelled' })
  keepPanels(call, cancelled.applications)
  noteForAll(call, cancelled, `“${cancelled.stepTitle}” cancelled`)
  // The call goes in twice: once as what is off, once as the list of people to tell, which here is
  // everybody in it.
  callOff(call, cancelled, cancelled, line)
  call.tell('interview.changed', { interview: id })
  return cancelled
}

/** Whoever met them says who came. */
export function noteAttendance(call: ChangeCall, id: string, application: string, attended: boolean) {
  // Asks for a call that the caller sees, not for one they manage, so that a panel member can say
  // who came.
  const { people, applications, status, ...times } = call.seen(Calls).need(id)
  if (status === 'cancelled' || !isCallOver(times, call.now)) refuse('Say who came once the call is over.')
  if (!applications.includes(application)) refuse('They weren’t invited to this call.')
  // Spreads the old entry, so their answer and any note stay beside the attendance.
  return call.records(Calls).change(id, {
    people: people.map(person => (person.applicationId === application ? { ...person, attended } : person)),
  })
}

/**
 * Both lists come from the same ids, so they name the same people in the same order; change them
 * together.
 */
const invited = (applications: string[]): Pick<StoredCall, 'people' | 'applications'> => ({
  people: applications.map(applicationId => ({ applicationId, rsvp: 'pending' })),
  applications,
})

/** Whoever is only to be there moves nothing. */
function manageable(call: ChangeCall, id: string) {
  // Two checks on purpose: a panel member finds the call, but doesn't see its job and is stopped
  // at the next step.
  const found = call.seen(Calls).need(id)
  if (!call.seen(Jobs).get(found.job))
    refuse('Only those who manage or review this job can move or cancel its calls.', 'forbidden')
  if (found.status === 'cancelled') refuse('This call was cancelled already.', 'stale')
  if (isCallOver(found, call.now)) refuse('This call is over.', 'stale')
  return found
}

/**
 * Works out what booking and moving store alike. `before` is given for a move only, and lets the
 * call keep the title of a step that the job has dropped since.
 */
function detailsOf(
  call: ChangeCall,
  { steps, managerId }: Rec<StoredJob>,
  {
    stepId,
    startsAt,
    minutes,
    mode,
    link,
    place,
    groupName,
    panel,
    extraEmails,
  }: Omit<CallSaveRequest, 'applicationIds'>,
  before?: StoredCall,
) {
  // Only steps that are calls count, so the id of another kind of step is refused like an unknown
  // one.
  const step = steps.filter(isCallStep).find(({ id }) => id === stepId)
  // a call outlives its step
  const stepTitle = step?.t ?? (before?.stepId === stepId ? before.stepTitle : undefined)
  if (stepTitle === undefined) return refuse('This job has no such call any more. Open it again.', 'stale')
  // A start at this very moment is refused too.
  if (dhakaMs(startsAt) <= call.now.getTime()) refuse('This time has passed. Pick a later one.')
  return {
    ...{ stepId, stepTitle, startsAt, minutes, mode, place, groupName, extraEmails },
    endsAt: addMinutesDhaka(startsAt, minutes),
    link: mode === 'video' ? link : '',
    panel: presentPanel(panel, { team: mayHire(call), managerId, me: call.me.id }),
  }
}

function noteForAll(call: ChangeCall, { applications }: StoredCall, text: string) {
  for (const application of applications) noteEvent(call, application, { kind: 'call', text })
}
