import { addDays, dayOfMoment, laterOf } from '../../../model/dates'
import type { DueAnchor, JourneyStep } from '../../../model/journeys/journey'
import { isFinished, type RiskSignal, timesLogged } from '../../../model/journeys/plan'
import { ownerLabel, planStages } from '../../../model/journeys/vocabulary'
import { type Works, workdayAfter } from '../../../model/time/leave'
import { plural } from '../../../model/words'
import type { Standing, StoredPlan, StoredPlanStep } from './plans'
import { workingDaysBetween } from './workdays'

export type RunningPlan = Pick<
  StoredPlan,
  'stages' | 'approvedOn' | 'startDate' | 'probationEnd' | 'signed'
> & { standing?: Pick<Standing, 'stage' | 'since'> | undefined }

export type RunningStep = Pick<StoredPlanStep, 'step' | 'status' | 'due' | 'sentAt' | 'doneAt' | 'evidence'>

export interface Moment {
  now: string
  today: string
  isWorkday: Works
  /** on leave */
  isAway: Works
  /** the score with which whoever does a step passed its course; nothing while they haven't */
  passed(step: RunningStep): { course: string; score: number | null } | undefined
}

/**
 * Moves a plan on to a day: steps get their days, open once what they wait for is finished, and end by themselves where
 * nobody has to do anything. It ends with its last step that isn't optional.
 */
export function advance<Step extends RunningStep>(plan: RunningPlan, before: Step[], moment: Moment) {
  let steps = before.map(step => withDue(step, dueDay(step.step, plan, before, moment)))
  // what ends by itself opens others
  for (let open = opened(plan, steps, moment); open; open = opened(plan, steps, moment)) steps = open
  const isDone = steps.length > 0 && steps.every(one => isFinished(one) || one.step.optional)
  if (isDone)
    steps = steps.map(one => (isFinished(one) ? one : { ...one, status: 'Skipped', doneAt: moment.now }))
  return { steps, isDone, ...standingOf(plan, steps, moment) }
}

const withDue = <Step extends RunningStep>(step: Step, due: string): Step =>
  isFinished(step) || step.due === due ? step : { ...step, due }

/**
 * The day by which a step is to be done; empty where nothing says one, or a checkpoint isn't signed yet. None lies before
 * the plan: whoever is approved shortly before their first day, or on it, would be late from the start.
 */
export function dueDay(
  step: Pick<JourneyStep, 'anchor' | 'due' | 'unit'>,
  plan: RunningPlan,
  steps: Pick<RunningStep, 'step' | 'status'>[],
  moment: Pick<Moment, 'isWorkday' | 'isAway'>,
) {
  const day = countedDay(step, plan, steps, moment)
  return day && laterOf(day, plan.approvedOn)
}

function countedDay(
  { anchor, due, unit }: Pick<JourneyStep, 'anchor' | 'due' | 'unit'>,
  plan: RunningPlan,
  steps: Pick<RunningStep, 'step' | 'status'>[],
  { isWorkday, isAway }: Pick<Moment, 'isWorkday' | 'isAway'>,
) {
  if (!anchor) return due ? dayBack(addDays(plan.approvedOn, due), isAway) : ''
  const from = anchorDay(anchor, plan, steps)
  if (!from || !due) return from
  return unit === 'cal' ? dayBack(addDays(from, due), isAway) : workdayAfter(from, due, isWorkday)
}

const dayBack = (day: string, isAway: Works): string => (isAway(day) ? dayBack(addDays(day, 1), isAway) : day)

function anchorDay(
  anchor: DueAnchor,
  { approvedOn, startDate, probationEnd, signed }: RunningPlan,
  steps: Pick<RunningStep, 'step' | 'status'>[],
) {
  const begin = beginOf({ approvedOn, startDate })
  if (anchor === 'start') return begin
  if (anchor === 'probation_end') return probationEnd
  if (anchor === 'approved' || anchor === 'offer') return approvedOn
  const letter = anchor === 'gate_L' ? 'L' : 'H'
  // where no checkpoint will ever be signed, the first day stands for it, or the plan had no end
  const isAwaited = steps.some(one => one.step.gate === letter && !one.step.optional && !isFinished(one))
  const signedOn = signed[letter]
  // it may have been signed on an earlier plan
  return signedOn ? laterOf(signedOn, approvedOn) : isAwaited ? '' : begin
}

/** Whoever gets a plan later than their first day isn't late from the start. */
export const beginOf = ({ startDate, approvedOn }: Pick<StoredPlan, 'startDate' | 'approvedOn'>) =>
  laterOf(startDate, approvedOn)

/** All steps with those that open now; nothing where none does. */
function opened<Step extends RunningStep>(
  plan: RunningPlan,
  steps: Step[],
  moment: Moment,
): Step[] | undefined {
  const stages = planStages({ stages: plan.stages, tasks: steps.map(({ step }) => step) }).map(({ id }) => id)
  const at = stages.indexOf(currentStage(stages, steps))
  const byKey = new Map(steps.map(one => [one.step.key, one]))
  const holdsUp = (key: string) => {
    const dep = byKey.get(key)
    return dep && !isFinished(dep) && !dep.step.optional
  }
  const next = steps.map((one): Step => {
    const { step, status, due } = one
    const passed = !isFinished(one) && step.course ? moment.passed(one) : undefined
    if (passed) return { ...one, ...doneBy(moment), evidence: [...one.evidence, passedWith(passed, moment)] }
    if (status !== 'Locked' || step.deps.some(holdsUp)) return one
    const hasDay = due !== '' && due <= moment.today
    const awaitsGate = !due && (step.anchor === 'gate_L' || step.anchor === 'gate_H')
    // one that waits for nothing else is signed on its day, not as soon as its stage begins
    const isEarly = step.gate && !step.deps.length && due !== ''
    const isReached = !awaitsGate && !isEarly && stages.indexOf(step.stage) <= at
    if (!hasDay && !isReached) return one
    return begun(one, moment)
  })
  if (next.some((one, place) => one !== steps[place])) return next
  const stuck = stuckStep(steps, stages[at], moment)
  return stuck && steps.map(one => (one === stuck ? begun(one, moment) : one))
}

/**
 * A journey may let a stage wait for a later one, or a step for a checkpoint that waits for it. Where neither a person nor a
 * day would ever end that, this is the step to begin with: without it the plan had no end.
 */
function stuckStep<Step extends RunningStep>(steps: Step[], stage: string | undefined, { today }: Moment) {
  const left = steps.filter(one => !isFinished(one) && !one.step.optional)
  const awaitedBy = ({ step }: Step) =>
    left.filter(other => step.deps.includes(other.step.key) || step.anchor === `gate_${other.step.gate}`)
  const isFree = ({ step }: Step) => !left.some(other => step.deps.includes(other.step.key))
  const awaited = new Set(left.filter(({ step }) => step.stage === stage))
  // grows while it is walked
  for (const one of awaited) for (const other of awaitedBy(one)) awaited.add(other)
  const all = [...awaited]
  const goesOn = all.some(one => one.status !== 'Locked' || (one.due > today && isFree(one)))
  return goesOn ? undefined : all.findLast(isFree)
}

function begun<Step extends RunningStep>(one: Step, moment: Moment): Step {
  if (one.step.gate) return { ...one, status: 'Pending review', sentAt: moment.now }
  return one.step.owner === 'Sys' ? { ...one, ...doneBy(moment) } : { ...one, status: 'To do' }
}

const doneBy = ({ now }: Moment) => ({ status: 'Done', doneAt: now }) as const

const passedWith = ({ course, score }: { course: string; score: number | null }, { now }: Moment) => ({
  at: now,
  e: { auto: course, ...(score !== null && { score }) },
})

/** The first with something left to do that isn't optional. */
function currentStage(stages: string[], steps: RunningStep[]) {
  const left = new Set(steps.flatMap(one => (isFinished(one) || one.step.optional ? [] : one.step.stage)))
  return stages.find(id => left.has(id)) ?? stages.at(-1) ?? ''
}

function standingOf(plan: RunningPlan, steps: RunningStep[], moment: Moment) {
  const { today, isWorkday } = moment
  const stages = planStages({ stages: plan.stages, tasks: steps.map(({ step }) => step) }).map(({ id }) => id)
  const stage = currentStage(stages, steps)
  const finished = steps.filter(isFinished).length
  const count = (status: string) => steps.filter(one => one.status === status).length
  const leads = steps.find(one => one.step.gate === 'L')
  return {
    standing: {
      stage,
      since: plan.standing?.stage === stage ? plan.standing.since : today,
      pct: steps.length ? Math.round((100 * finished) / steps.length) : 0,
      done: finished,
      total: steps.length,
      pending: count('Pending review'),
      sentBack: count('Sent back'),
      late: steps.filter(one => isLate(one, today)).length,
      risk: riskOf(steps, moment),
      leadsGate: leads?.step.key ?? '',
      gateTasks: steps.flatMap(({ step: { key, t }, status }) =>
        leads?.step.deps.includes(key) ? { key, title: t, status } : [],
      ),
      daysToLive: plan.signed.L ? workingDaysBetween(plan.startDate, plan.signed.L, isWorkday) : null,
    } satisfies Omit<Standing, 'scores'>,
  }
}

/** Past its day, and somebody could do it. */
export const isLate = ({ status, due }: Pick<RunningStep, 'status' | 'due'>, today: string) =>
  due !== '' && due < today && (status === 'To do' || status === 'Sent back')

const LATE = { amber: 1, red: 5 }
const WAITED = { amber: 3, red: 5 }
const MOST_SIGNALS = 5

/** What holds somebody up, with whoever it lies with; the worst first. */
function riskOf(steps: RunningStep[], { today, isWorkday }: Moment): Standing['risk'] {
  const signals = steps
    .flatMap(one => {
      const { step, status, due, sentAt } = one
      if (step.optional) return []
      const name = `“${step.t || 'Untitled'}”`
      if (status === 'Pending review') {
        const days = workingDaysBetween(dayOfMoment(sentAt), today, isWorkday)
        const why = step.gate
          ? `${name} has waited ${plural(days, 'working day')} for a signature.`
          : `${name} has waited ${plural(days, 'working day')} for a review.`
        return signalOf(days, WAITED, why, 'company')
      }
      if (!isLate(one, today)) return []
      const days = workingDaysBetween(due, today, isWorkday)
      const isTheirs = step.owner === 'J'
      const whose = isTheirs ? '' : ` (${ownerLabel(step.owner)})`
      return signalOf(
        days,
        LATE,
        `${name}${whose} is ${plural(days, 'working day')} late.`,
        isTheirs ? 'joiner' : 'company',
      )
    })
    .sort((one, other) => other.days - one.days)
  const level = signals.some(one => one.level === 'red') ? 'red' : signals.length ? 'amber' : 'green'
  const worstFirst = [
    ...signals.filter(one => one.level === 'red'),
    ...signals.filter(one => one.level !== 'red'),
  ]
  return { level, signals: worstFirst.slice(0, MOST_SIGNALS).map(({ days: _, ...signal }) => signal) }
}

function signalOf(
  days: number,
  limits: typeof LATE,
  why: string,
  on: RiskSignal['on'],
): (RiskSignal & { days: number }) | [] {
  if (days < limits.amber) return []
  return { level: days < limits.red ? 'amber' : 'red', why, on, days }
}

/** Whether what is practised was done often enough. */
export const isPractised = (step: RunningStep, evidence = step.evidence) =>
  timesLogged({ evidence }) >= step.step.count
