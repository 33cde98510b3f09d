/*
 * Turns a stored plan and its steps into what the app shows, fitted to what the caller may see and
 * do. `joinerPlan` chooses the plan and says whether a new one can be started, `planView` builds
 * the whole of it, and `stepView` each step inside. Nothing is written here: stage, counts and
 * risk are those that the last refresh stored in `standing`, while lateness and the days in a
 * stage are worked out for today at each reading.
 */
import { todayBd } from '../../../model/dates'
import type { JoinerPlan, OnboardingPlan, PlanStep } from '../../../model/journeys/plan'
import { LEADS_JOINERS } from '../../../model/journeys/rights'
import { planStages, stageTitleOf } from '../../../model/journeys/vocabulary'
import type { ReadCall } from '../../kernel/call'
import { refuseUnseen } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { watchersOf } from '../../notify'
import { everyone } from '../../people'
import { Journeys, journeySettings } from '../design/journeys'
import { isLate } from './advance'
import { callsOfDay } from './calls-target'
import { metricOf } from './metric'
import { Plans, type StoredPlan, type StoredPlanStep, stepsOf } from './plans'
import { isChecked } from './refresh-plan'
import { answersFor, isToDoBy, scopeFor } from './sight'
import { nameBehind } from './who-does'
import { companyWorkdays, workingDaysBetween } from './workdays'

/** Somebody's latest plan with what the caller may do about it. */
export function joinerPlan(call: ReadCall, person: string): JoinerPlan {
  const scope = scopeFor(call, person)
  const latest = latestPlan(call, person)
  // A running plan rules out another one, just as `startByHand` refuses it. This holds because
  // `latestPlan` prefers an active plan to any newer one that has ended.
  const canStart =
    answersFor(call, { person }) && hasRight(call, LEADS_JOINERS) && latest?.status !== 'Active'
  // Somebody with no say over this person still gets through if `seen` finds them a plan, as it
  // does for its buddy or reviewer.
  if (scope === 'other' && !latest) refuseUnseen()
  return {
    plan: latest ? planView(call, latest) : null,
    canStart,
    watching: watchersOf(call, person).includes(call.me.id),
    ...(canStart && { journeys: journeyChoices(call) }),
  }
}

const latestPlan = (call: ReadCall, person: string) =>
  call.seen(Plans).first({ person, status: 'Active' }) ??
  call
    .seen(Plans)
    .find({ person })
    .sort((one, other) => other.seq - one.seq)[0]

function journeyChoices(call: ReadCall) {
  const { defaultId } = journeySettings.get(call)
  return call
    .records(Journeys)
    .find({ archived: false }, { by: 'name' })
    .map(({ id, name, data }) => ({
      ...{ id, name, isDefault: id === defaultId },
      roles: data.roles.map(({ id, t }) => ({ id, t })),
    }))
}

/**
 * Leaves the question of who may see the plan to its callers: `joinerPlan` reads through `seen`,
 * and `ownPlan` takes the caller's own.
 */
export function planView(call: ReadCall, plan: Rec<StoredPlan>): OnboardingPlan {
  const { person, standing, status, signed, buddy, reviewer } = plan
  const { byId, nameOf } = everyone(call)
  // `stage` is taken out here because `...counts` is spread after the stage is set below, and
  // would put the stored one in place of `done`.
  const { stage, since, ...counts } = standing
  const steps = stepsOf(call, plan.id)
  const scope = scopeFor(call, person)
  const stages = planStages({ stages: plan.stages, tasks: steps.map(({ step }) => step) })
  const today = todayBd(call.now)
  const managerId = byId.get(person)?.managerId ?? ''
  const metric = metricOf(plan, steps, today, callsOfDay(call))
  const isOver = status !== 'Active'
  // Order matters: `risk` has to follow `...counts`, or the stored risk would reach the joiner.
  // The days in a stage stop at `endedOn`, so a plan that ended in March shows the same number in
  // June.
  return {
    ...{ id: plan.id, name: nameOf(person), startDate: plan.startDate, status, endReason: plan.endReason },
    role: plan.role && { t: plan.role.t, mistakes: plan.role.mistakes },
    ...(status === 'Done' ? { stage: 'done' } : { stage }),
    stageTitle: stageTitleOf(stages, status === 'Done' ? 'done' : stage),
    daysInStage: workingDaysBetween(since, plan.endedOn || today, companyWorkdays(call)),
    ...counts,
    // what holds somebody up is for those who can help, not for them to read about themselves
    risk: scope === 'self' ? { level: 'green', signals: [] } : counts.risk,
    ...{ scope, managerId, reviewerId: reviewer, buddyId: buddy },
    ...{ manager: nameOf(managerId), reviewer: nameOf(reviewer), buddy: nameOf(buddy) },
    ...(plan.workingHours && { workingHours: plan.workingHours }),
    ...(metric && { metric }),
    stages,
    tasks: steps.map(step => stepView(call, plan, step, { today, isOver })),
    ...{ gateL: signed.L ?? '', locked: isClosedTo(plan, byId.get(person)?.role) },
    accessKey: steps.find(({ step }) => step.gate === 'W')?.step.key ?? '',
  }
}

function stepView(
  call: ReadCall,
  plan: Rec<StoredPlan>,
  one: Rec<StoredPlanStep>,
  { today = todayBd(call.now), isOver = false } = {},
): PlanStep {
  const { id, step, status, due, doer, note, evidence } = one
  const {
    key,
    t: title,
    type,
    stage,
    owner,
    gate,
    unlocks = '',
    deps,
    optional,
    course,
    count,
    reviewer,
  } = step
  // In a plan that is over, nothing is the caller's to do and nothing is late, whatever status a
  // step was left in. A checkpoint isn't marked as theirs either, since `gate` rules it out. The
  // joiner's own steps carry no owner's name; others show who does them, or else the label from
  // the journey.
  return {
    ...{ id, key, title, type, stage, status, owner, gate, unlocks, deps, due, optional, count, reviewer },
    ownerName: owner === 'J' ? '' : nameBehind(call, doer) || (step.ownerLabel ?? ''),
    isMine: !isOver && !gate && isToDoBy(call, plan, one),
    late: !isOver && isLate(one, today),
    courseId: course,
    ...{ evidence, review: isChecked(one), note, why: step.why ?? '', checklist: step.checklist ?? [] },
  }
}

/** Only plain members are held to their first pages: whoever leads others needs the rest from the first day. */
export const isClosedTo = ({ closedUntil }: Pick<StoredPlan, 'closedUntil'>, role = '') =>
  closedUntil !== '' && role === 'member'
