/*
 * Moves single steps of a plan between their states: finished by the doer, answered by a reviewer,
 * skipped or opened again. The checks come before the first write, so a refusal changes nothing
 * here. `finishStep` and `reviewStep` refresh the plan themselves; `skipStep` and `reopenStep`
 * leave that to their caller, which may have more to change. A checkpoint that is approved or
 * skipped is also noted in the plan's `signed`, which outlasts the step's own status.
 */
import { todayBd } from '../../../model/dates'
import { isFinished, opensAgain, type StepEvidence } from '../../../model/journeys/plan'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { checkIsNotOneself } from '../../people'
import { Courses, giveToOne, letGoOfCourses } from '../../training'
import { isPractised } from './advance'
import { PlanSteps, Plans, type StoredPlan, type StoredPlanStep, stepsOf } from './plans'
import { coursesIn, isChecked, refreshPlan } from './refresh-plan'
import { isRunBy, isToDoBy } from './sight'
import { tellOfReview, tellWatchers } from './tell'
import { ownParts } from './who-does'

const STILL_OPEN = ['To do', 'Sent back']

/** Whoever a step is for says that it's done, or notes one more time of what is practised. */
export function finishStep(
  call: ChangeCall,
  id: string,
  { note, ...said }: { note: string; with: string; outcome: string },
) {
  const { step, plan } = ownStep(call, id)
  if (step.step.course) refuse('This step is done once its course is passed. Open the course from here.')
  const isCounted = step.step.count > 1
  const entry: StepEvidence = {
    at: call.now.toISOString(),
    e: {
      ...(isCounted && { log: true as const, ...said }),
      ...(note && { note }),
    },
  }
  const evidence = [...step.evidence, entry]
  // While more times are needed, just the evidence grows. The status stays, nobody is told and the
  // plan isn't refreshed, because nothing can move on yet.
  if (isCounted && !isPractised(step, evidence)) {
    call.records(PlanSteps).change(id, { evidence })
    return plan
  }
  const at = call.now.toISOString()
  // `doneAt` is set even if the step still goes to review, so a later approval keeps the day on
  // which the work was done. `sentAt` lets the review notice that something newer was sent.
  const finished = call.records(PlanSteps).change(id, {
    ...{ evidence, doneAt: at },
    ...(isChecked(step) ? { status: 'Pending review', sentAt: at } : { status: 'Done' }),
  })
  if (finished.status === 'Done') tellWatchers(call, finished)
  return refreshPlan(call, plan.id)
}

/** The course behind a step, which they get now if they don't have it yet. */
export function openCourseOf(call: ChangeCall, id: string) {
  const { step } = ownStep(call, id)
  const course = call.records(Courses).get(step.step.course)
  if (!course)
    refuse('The course of this step is gone. Ask whoever looks after your onboarding for another one.')
  if (course.status !== 'Published')
    refuse(`${course.title || 'This course'} isn't published yet. You hear of it once it can be opened.`)
  const person = call.me.id
  // Called with the step's own due day, and the assignment it returns is used whether or not the
  // course was theirs before.
  const own = giveToOne(call, person, { course: course.id, by: '', due: step.due, fromPlan: true })
  return { courseId: course.id, assignmentId: own.id }
}

function ownStep(call: ReadCall, id: string) {
  const step = call.seen(PlanSteps).need(id)
  const plan = running(call, step)
  if (!isToDoBy(call, plan, step)) refuse('This step is for somebody else to do.', 'forbidden')
  // A checkpoint is refused here whatever its status: it is answered in `reviewStep` or skipped,
  // not finished by its doer.
  if (!STILL_OPEN.includes(step.status) || step.step.gate)
    refuse('There is nothing to do for this step now. Open the plan again to see how it stands.', 'stale')
  return { step, plan }
}

/** What was said of a joiner's step, or of a checkpoint. */
export function reviewStep(
  call: ChangeCall,
  id: string,
  decision: 'approve' | 'send back',
  note: string,
  since = '',
) {
  const step = call.seen(PlanSteps).need(id)
  const plan = running(call, step)
  // Stands before the check of rights, so that being a judge or a People admin doesn't let anybody
  // answer for their own step.
  checkIsNotOneself(call, step.person)
  if (!ownParts(call).includes(step.judge) && !isRunBy(call, plan))
    refuse('Somebody else checks this step.', 'forbidden')
  if (step.status !== 'Pending review')
    refuse('This doesn’t wait for an answer any more. Open your reviews again.', 'stale')
  // `since` is the `sentAt` that the reviewer had in front of them. If the step was sent back and
  // sent again meanwhile, the two differ and the answer is refused. Without `since` nothing is
  // compared.
  if (since && since !== step.sentAt)
    refuse('They have sent something newer. Look at it first: it is in your reviews.', 'stale')
  const isFine = decision === 'approve'
  if (!isFine && note.length < 3) refuse('Say what to fix.')
  // a checkpoint stays with its signer: nobody else could bring it back
  const status = isFine ? 'Done' : step.step.gate ? 'Pending review' : 'Sent back'
  const changed = call.records(PlanSteps).change(id, {
    ...{ status, note },
    ...(isFine && { doneAt: step.doneAt || call.now.toISOString() }),
  })
  // Comes before the refresh, which reads the plan by its id and so finds the new signature.
  if (isFine) noteSigned(call, plan, step)
  tellOfReview(call, changed, note)
  refreshPlan(call, plan.id)
}

/** It doesn't apply to them: what waits for it moves on, and a checkpoint opens what it guards. */
export function skipStep(call: ChangeCall, plan: Rec<StoredPlan>, id: string, reason: string) {
  const step = call.records(PlanSteps).need(id)
  if (step.plan !== plan.id) refuse('This step belongs to another plan.')
  if (isFinished(step)) refuse('This step is finished already. Open the plan again.', 'stale')
  if (step.step.gate && !isRunBy(call, plan))
    refuse('Only People admins skip a checkpoint. Ask one of them.', 'forbidden')
  call.records(PlanSteps).change(id, { status: 'Skipped', note: reason, doneAt: call.now.toISOString() })
  // Read after the step became 'Skipped', so it no longer counts itself. If another unfinished
  // step asks for the same course, the person keeps it; otherwise it is let go of.
  const stillAsked = coursesIn(stepsOf(call, plan.id).filter(one => !isFinished(one)))
  letGoOfCourses(
    call,
    plan.person,
    coursesIn([step]).filter(course => !stillAsked.includes(course)),
  )
  // A skipped checkpoint gets a date in `signed` like an approved one, so whatever looks there
  // finds it open.
  noteSigned(call, plan, step)
}

/** It was finished by mistake; what opened since stays open. */
export function reopenStep(call: ChangeCall, plan: Rec<StoredPlan>, id: string, note: string) {
  const one = call.records(PlanSteps).need(id)
  if (one.plan !== plan.id) refuse('This step belongs to another plan.')
  const { step, status, evidence } = one
  if (!opensAgain(plan, { ...step, status, courseId: step.course }))
    refuse('This step doesn’t open again. Open the plan again to see how it stands.', 'stale')
  // A skipped step had no work to send back, so it returns to 'Locked', and neither evidence nor
  // notices are touched.
  if (status === 'Skipped') {
    // opens with the plan, unless it still waits for another one
    call.records(PlanSteps).change(id, { status: 'Locked', note, doneAt: '' })
    return
  }
  const changed = sendBack(call, one, note)
  // Takes away the entry that completed the count: of three notes two stay, and the step has to be
  // done once more.
  if (step.count > 1) call.records(PlanSteps).change(id, { evidence: evidence.slice(0, -1) })
  if (step.owner === 'J') tellOfReview(call, changed, note)
}

/**
 * Clearing `doneAt` matters: `reviewStep` keeps a day that is already there, so an old one would
 * otherwise survive into the next approval.
 */
export const sendBack = (call: ChangeCall, { id }: Rec<StoredPlanStep>, note: string) =>
  call.records(PlanSteps).change(id, { status: 'Sent back', note, doneAt: '' })

/**
 * Steps without a gate leave the plan alone. The first date for a letter stays: signed on the 3rd
 * and again on the 9th, it still says the 3rd. The letter 'W' also clears `closedUntil`.
 */
function noteSigned(call: ChangeCall, { id, signed }: Rec<StoredPlan>, { step }: StoredPlanStep) {
  if (!step.gate) return
  call.records(Plans).change(id, {
    signed: { ...signed, [step.gate]: signed[step.gate] ?? todayBd(call.now) },
    ...(step.gate === 'W' && { closedUntil: '' }),
  })
}

/**
 * Steps of a plan that is over can't be finished or reviewed, even if their own status still says
 * 'To do'.
 */
function running(call: ReadCall, { plan: id }: StoredPlanStep) {
  const plan = call.records(Plans).need(id)
  if (plan.status !== 'Active') refuse('This plan is over. Open it again to see how it ended.', 'stale')
  return plan
}
