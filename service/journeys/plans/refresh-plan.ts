/*
 * Keeps a running plan in step with the calendar, with what People know and with passed courses.
 * `refreshPlan` gathers the facts in `momentOf`, lets `advance` work out steps and standing, and
 * saves the steps that differ before the plan itself. Only then are reviewers told, and the end of
 * the plan dealt with. It can be called after any change, as a plan that isn't active comes back
 * untouched.
 */
import { laterOf, monthsAfter, todayBd } from '../../../model/dates'
import { isFinished } from '../../../model/journeys/plan'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Assignments, Courses, countScoresAnew, letGoOfCourses, moveCourse } from '../../training'
import { advance, type Moment, type RunningStep } from './advance'
import { PlanSteps, Plans, type StoredPlan, type StoredPlanStep, stepsOf } from './plans'
import { tellOfEnd, tellReviewers } from './tell'
import { rolesIn } from './who-does'
import { companyWorkdays, leaveOf } from './workdays'

/** Brings a running plan up to this moment: days, people, what opens now, and how it stands. */
export function refreshPlan(call: ChangeCall, id: string) {
  const plans = call.records(Plans)
  const plan = plans.need(id)
  if (plan.status !== 'Active') return plan
  // Read before anything is saved and in the order of `place`: the new steps are compared with
  // these by position, so `advance` has to keep their number and order.
  const before = stepsOf(call, id)
  const today = todayBd(call.now)
  const dated = { ...plan, ...datesOf(call, plan) }
  const { steps, isDone, standing } = advance(dated, before, momentOf(call, plan))
  const roleOf = rolesIn(call, plan)
  const changed = steps.flatMap((step, place) => {
    // A finished step keeps whoever did it, even if the buddy or manager changes later, while an
    // open one follows the role. A judge stands there only while a review is pending.
    const now = {
      ...step,
      doer: isFinished(step) ? step.doer : roleOf(step.step.owner),
      judge: step.status === 'Pending review' ? roleOf(step.step.reviewer) : '',
    }
    return isSame(now, before[place]) ? [] : { now, was: before[place] }
  })
  for (const { now, was } of changed) {
    call.records(PlanSteps).save(now)
    if (now.due !== was?.due)
      for (const course of coursesIn([now])) moveCourse(call, plan.person, { course, due: now.due })
  }
  const saved = plans.change(id, {
    ...{ startDate: dated.startDate, probationEnd: dated.probationEnd },
    standing: { ...standing, scores: scoresOf(call, plan, before) },
    ...(isDone && { status: 'Done', endedOn: today, closedUntil: '' }),
  })
  // Only a judge who is new to a step is told, so refreshing again while the step waits sends
  // nothing more.
  tellReviewers(
    call,
    plan,
    changed.flatMap(({ now, was }) => (now.judge && now.judge !== was?.judge ? now : [])),
  )
  if (isDone) {
    // what was optional
    letGoOfCourses(call, plan.person, coursesIn(steps.filter(({ status }) => status === 'Skipped')))
    tellOfEnd(call, saved)
    countScoresAnew(call)
  }
  return saved
}

/** Those that the joiner is to take. */
export const coursesIn = (steps: Pick<RunningStep, 'step'>[]) =>
  steps.flatMap(({ step }) => (step.owner === 'J' && step.course ? step.course : []))

/**
 * Arrays compare by identity, so a new `evidence` array counts as a change. A field that isn't
 * listed, such as `note`, doesn't lead to a save by itself.
 */
const isSame = (one: StoredPlanStep, other?: StoredPlanStep) =>
  other !== undefined &&
  (['status', 'due', 'doer', 'judge', 'sentAt', 'doneAt', 'evidence'] as const).every(
    field => one[field] === other[field],
  )

/** A joiner's own step, unless a course decides on it, and every checkpoint. */
export const isChecked = ({ step }: Pick<RunningStep, 'step'>) =>
  Boolean(step.gate) || (step.owner === 'J' && step.review && !step.course)

/** What People say now; a role's months count only where they name no end of probation. */
export function datesOf(
  call: ReadCall,
  { person, role, approvedOn }: Pick<StoredPlan, 'person' | 'role' | 'approvedOn'>,
) {
  // Empty days fall through to the next choice. With a start on 2026-11-15, approval on 2026-11-12
  // and no end or months named, three months count from 15 November, the later day.
  const known = everyone(call).byId.get(person)
  const startDate = known?.startDate || approvedOn
  return {
    startDate,
    probationEnd:
      known?.probationEnd || monthsAfter(laterOf(startDate, approvedOn), role?.probation?.months ?? 3),
  }
}

function momentOf(call: ReadCall, plan: StoredPlan): Moment {
  const roleOf = rolesIn(call, plan)
  const isWorkday = companyWorkdays(call)
  const isAway = leaveOf(call, plan.person, plan.approvedOn)
  return {
    now: call.now.toISOString(),
    today: todayBd(call.now),
    // Leave makes a day no workday for this joiner, even when the company works.
    isWorkday: day => isWorkday(day) && !isAway(day),
    isAway,
    // Asks about whoever holds the step's role now, so a buddy's step needs the buddy's own pass.
    // A void pass counts as none.
    passed({ step }) {
      const person = roleOf(step.owner)
      const { course } = step
      const passed = call.records(Assignments).first({ person, course, status: 'Passed', removedAt: '' })
      if (!passed || passed.isVoid) return undefined
      return { course: call.records(Courses).get(course)?.title ?? '', score: passed.score }
    },
  }
}

/** Means of the courses and of the evaluations that the plan gave and that are scored. */
function scoresOf(
  call: ReadCall,
  { person }: StoredPlan,
  steps: Rec<StoredPlanStep>[],
): StoredPlan['standing']['scores'] {
  const linked = coursesIn(steps)
  const scores = { quiz: [] as number[], pitch: [] as number[] }
  if (linked.length)
    for (const { course, score } of call
      .records(Assignments)
      .find({ person, course: { in: linked }, removedAt: '' }))
      if (score !== null) scores[isEvaluation(call, course) ? 'pitch' : 'quiz'].push(score)
  return { quiz: meanOf(scores.quiz), pitch: meanOf(scores.pitch) }
}

const isEvaluation = (call: ReadCall, course: string) =>
  call.records(Courses).get(course)?.kind === 'evaluation'

/**
 * Scores of 80, 85 and 91 give 85. No scores give null rather than 0, which would read as a failed
 * result.
 */
const meanOf = (scores: number[]) =>
  scores.length ? Math.round(scores.reduce((sum, one) => sum + one, 0) / scores.length) : null
