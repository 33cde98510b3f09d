/*
 * Applies what a manager or People admin changes on a plan, and ends plans. `changePlan` checks
 * the rights first, then applies each field that is given, and refreshes the plan last so that the
 * refresh works on all the changes together. `stopPlan` does the ending itself, while `endPlan`
 * puts the checks in front of it. The helpers below refuse a wrong state, person or reason by
 * throwing.
 */
import { todayBd } from '../../../model/dates'
import type { PlanChange } from '../../../model/journeys/methods'
import { isFinished } from '../../../model/journeys/plan'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone, updatePerson } from '../../people'
import { countScoresAnew, letGoOfCourses } from '../../training'
import { reopenStep, skipStep } from './finish-step'
import { PlanSteps, Plans, plansBefore, type StoredPlan, stepsOf } from './plans'
import { coursesIn, refreshPlan } from './refresh-plan'
import { answersFor, isRunBy } from './sight'
import { runningPlan } from './start-plan'
import { tellBuddy } from './tell'
import { canHelp } from './who-does'

/** One change to a running plan, by whoever answers for the joiner. */
export function changePlan(call: ChangeCall, id: string, change: PlanChange) {
  // Opening a step again is the one change that a plan with status 'Done' accepts, since its last
  // step may be the one in question.
  const plan = change.reopen === undefined ? running(call, id) : runningOrJustDone(call, id)
  if (!answersFor(call, plan)) refuse('Only their manager and People admins change this plan.', 'forbidden')
  const { skip, reopen, reason = '', manager, reviewer, buddy, workingHours, ramp } = change
  if ((manager !== undefined || reviewer !== undefined) && !isRunBy(call, plan))
    refuse('Only People admins choose the manager and the reviewer.', 'forbidden')
  const plans = call.records(Plans)
  if (skip !== undefined) skipStep(call, plan, skip, needReason(reason))
  if (reopen !== undefined) {
    reopenStep(call, plan, reopen, needReason(reason))
    // Needed for a plan that was 'Done': it must be running again before the refresh below. For
    // one that is still running this changes nothing.
    plans.change(id, { status: 'Active', endedOn: '' })
  }
  if (manager !== undefined) updatePerson(call, plan.person, { reportsTo: manager })
  // Undefined leaves the reviewer as it is, while an empty string takes them off the plan. The
  // buddy below works the same way.
  if (reviewer !== undefined) plans.change(id, { reviewer: colleague(call, plan, reviewer) })
  if (buddy !== undefined) {
    const changed = plans.change(id, { buddy: colleague(call, plan, buddy) })
    // `plan` still holds the buddy from before the change, so naming the same one again, or
    // nobody, sends no notice.
    if (buddy && buddy !== plan.buddy) tellBuddy(call, changed)
  }
  if (reviewer !== undefined || buddy !== undefined) countScoresAnew(call)
  // Switching the hours off removes them altogether. Switching them on starts from empty texts, so
  // fields left out now lose what they held before.
  if (workingHours)
    plans.change(id, {
      workingHours: workingHours.on
        ? { on: true, from: '', to: '', days: '', note: '', ...defined(workingHours) }
        : undefined,
    })
  // Null lifts the hold, while 0 is a real hold that brings the target to 0. A hold of 0.5 on a
  // base of 40 gives 20 a day once the ramp has started, whatever the week. Only a hold needs a
  // reason.
  if (ramp)
    plans.change(id, {
      hold: ramp.hold === null ? undefined : { pct: ramp.hold, reason: needReason(ramp.reason) },
    })
  return refreshPlan(call, id)
}

/**
 * Drops the undefined fields before they are spread over defaults: `{ on: true, to: undefined }`
 * becomes `{ on: true }`, as otherwise the undefined would replace the empty text.
 */
const defined = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as {
    [Name in keyof Fields]: NonNullable<Fields[Name]>
  }

/** Stops it: no more steps, reminders or reviews. What was done stays readable. */
export function endPlan(call: ChangeCall, id: string, reason: string) {
  if (!isRunBy(call, running(call, id))) refuse('Only People admins end a plan.', 'forbidden')
  return stopPlan(call, id, needReason(reason))
}

/**
 * Checks neither rights nor status, so a caller has to do that first.
 */
export function stopPlan(call: ChangeCall, id: string, endReason: string) {
  // Unfinished steps keep their status and lose only doer and judge. Courses are let go of for
  // these steps alone; the ones behind finished steps are not touched.
  const open = stepsOf(call, id).filter(step => !isFinished(step))
  for (const step of open) call.records(PlanSteps).change(step.id, { doer: '', judge: '' })
  letGoOfCourses(call, call.records(Plans).need(id).person, coursesIn(open))
  countScoresAnew(call)
  return call
    .records(Plans)
    .change(id, { status: 'Ended', endReason, endedOn: todayBd(call.now), closedUntil: '' })
}

function running(call: ChangeCall, id: string): Rec<StoredPlan> {
  const plan = call.seen(Plans).need(id)
  if (plan.status !== 'Active') refuse('This plan is over. Open it again to see how it ended.', 'stale')
  return plan
}

/** The last step may have been finished by mistake as well, and the plan with it. */
function runningOrJustDone(call: ChangeCall, id: string) {
  // An 'Ended' plan goes on to `running` and is refused there. A 'Done' one opens again if it is
  // the person's latest, no other is running and they haven't left.
  const plan = call.seen(Plans).need(id)
  if (plan.status !== 'Done') return running(call, id)
  const { person } = plan
  const isLast = plansBefore(call, person, todayBd(call.now)).at(-1)?.id === id
  if (!isLast || runningPlan(call, person) || everyone(call).byId.get(person)?.status === 'Left')
    refuse('This plan ended too long ago to open again, or another one came after it.', 'stale')
  return plan
}

function colleague(call: ChangeCall, { person }: StoredPlan, id: string) {
  // An empty id means nobody and needs no check, which is how a buddy or reviewer is removed.
  if (!id) return ''
  if (id === person) refuse('Nobody is their own buddy or reviewer.')
  if (!canHelp(call, id))
    refuse(
      `${everyone(call).nameOf(id) || 'This person'} can't open onboarding, so no step would reach them.`,
    )
  return id
}

/**
 * Counts characters after trimming: "ok" or three spaces are refused, and so is a missing reason,
 * which becomes an empty text.
 */
function needReason(reason = '') {
  const given = reason.trim()
  return given.length >= 3 ? given : refuse('Say in a few words why.')
}
