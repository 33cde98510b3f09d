import { todayBd } from '../../../model/dates'
import { EVERYONE_TRACK, type JourneyData, type JourneyStep } from '../../../model/journeys/journey'
import type { Person } from '../../../model/people/person'
import { Jobs, lastOfferTo, type StoredJob } from '../../hiring'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Courses, giveToOne } from '../../training'
import { Journeys, journeySettings, type StoredJourney } from '../design/journeys'
import { keptLeads } from './awaits-checkpoint'
import { keepPlansMoving } from './each-day'
import {
  PlanSteps,
  Plans,
  plansBefore,
  type Standing,
  type StoredPlan,
  type StoredPlanStep,
  stepsOf,
} from './plans'
import { datesOf, refreshPlan } from './refresh-plan'
import { roleFor } from './role-for'
import { answersFor } from './sight'

/** People approved somebody: they follow the journey of their job, or the company's own, if it has steps for them. */
export function startOnApproval(call: ChangeCall, { person: id }: { person: string }) {
  const person = everyone(call).byId.get(id)
  const hired = lastOfferTo(call, id)
  const journey = journeyOf(call, hired && call.records(Jobs).get(hired.job))
  if (!person || !journey || runningPlan(call, id)) return
  startPlan(call, person, journey, roleFor(journey.data.roles, person)?.id, { isApproval: true })
}

/** Of a job, or the company's own where it gives none. */
export const journeyOf = (call: ReadCall, job: StoredJob | undefined) =>
  [job?.settings.onboarding?.planId, journeySettings.get(call).defaultId]
    .map(id => (id ? call.records(Journeys).get(id) : undefined))
    .find(journey => journey && !journey.archived)

/** Somebody who answers for them starts it. */
export function startByHand(
  call: ChangeCall,
  id: string,
  chosen: { templateId: string; track?: string | undefined },
) {
  const person = everyone(call).byId.get(id) ?? refuse('There is no such person in your company.', 'notfound')
  if (!answersFor(call, { person: id }))
    refuse(`Only ${person.name}'s manager and People admins start this plan.`, 'forbidden')
  if (runningPlan(call, id)) refuse(`${person.name} is on a plan already. End that one first.`, 'stale')
  const journey = call.records(Journeys).need(chosen.templateId)
  if (journey.archived) refuse('This journey is archived. Restore it, or choose another one.')
  const track = chosen.track ?? roleFor(journey.data.roles, person)?.id
  if (!stepsFor(journey.data, track).length)
    refuse('This journey has no steps for them yet. Add some in its builder first.')
  const plan = startPlan(call, person, journey, track, { isApproval: false })
  if (plan?.status === 'Done')
    refuse(`${person.name} has done all of “${journey.name}” already. Choose another journey.`)
  notify(call, {
    ...{ to: id, kind: 'assigned', event: 'journey.started', link: 'training.home' },
    text: 'Your onboarding plan is ready: see what comes first',
  })
  return plan
}

export const runningPlan = (call: ReadCall, person: string) =>
  call.records(Plans).first({ person, status: 'Active' })

function startPlan(
  call: ChangeCall,
  person: Readonly<Rec<Person>>,
  { id: journey, data }: Rec<StoredJourney>,
  track: string | undefined,
  { isApproval }: { isApproval: boolean },
) {
  const steps = stepsFor(data, track)
  if (!steps.length) return undefined
  const role = data.roles.find(({ id }) => id === track)
  const approvedOn = todayBd(call.now)
  const about = {
    ...{ person: person.id, approvedOn },
    role: role
      ? { t: role.t, mistakes: role.mistakes, metric: role.metric, probation: role.probation }
      : null,
  }
  const access = steps.find(({ gate }) => gate === 'W')
  const before = doneBefore(call, person.id, isApproval ? [] : steps)
  const dated = { ...about, ...datesOf(call, about), stages: data.stages, signed: before.signed }
  const plan = call.records(Plans).add({
    ...{ ...dated, journey, track: role?.id ?? EVERYONE_TRACK, status: 'Active', endedOn: '', endReason: '' },
    reviewer: '',
    buddy: '',
    closedUntil: isApproval && access && person.role === 'member' ? access.t || 'the first checkpoint' : '',
    keeps: isApproval ? [] : keptLeads(call, person.id, approvedOn),
    standing: { ...NOT_COUNTED, since: approvedOn },
  })
  for (const [place, step] of steps.entries())
    call.records(PlanSteps).add({
      ...{ plan: plan.id, person: person.id, place, step, status: 'Locked', due: '', doer: '', judge: '' },
      ...{ sentAt: '', doneAt: '', note: '', evidence: [] },
      ...before.done.get(step),
    })
  const started = refreshPlan(call, plan.id)
  giveCourses(call, plan.id)
  keepPlansMoving(call)
  return started
}

/**
 * What somebody finished on plans that were ended early counts where the next one asks the very same: they may have been on
 * the wrong journey. Whether a course is passed is asked anew, as its certificate may have been withdrawn, and what was
 * skipped was judged for the other journey.
 */
function doneBefore(call: ReadCall, person: string, steps: JourneyStep[]) {
  const plans = plansBefore(call, person, todayBd(call.now))
  const stopped = plans.slice(plans.findLastIndex(({ status }) => status === 'Done') + 1)
  const newest = new Map<string, { plan: Rec<StoredPlan>; one: StoredPlanStep }>()
  for (const plan of stopped)
    for (const one of stepsOf(call, plan.id)) {
      const twin = newest.get(taskOf(one.step))
      // of two alike in one plan, the open one decides
      if (twin?.plan !== plan || twin.one.status === 'Done') newest.set(taskOf(one.step), { plan, one })
    }
  const signed: StoredPlan['signed'] = {}
  const done = new Map<JourneyStep, Partial<StoredPlanStep>>()
  for (const step of steps) {
    const before = newest.get(taskOf(step))
    if (before?.one.status !== 'Done' || step.course) continue
    const { status, doer, sentAt, doneAt, note, evidence } = before.one
    done.set(step, { status, doer, sentAt, doneAt, note, evidence })
    if (step.gate) signed[step.gate] = before.plan.signed[step.gate]
  }
  return { signed, done }
}

/** What a step asks, and of whom. Keys count up in each journey, and a copy keeps where it came from. */
const taskOf = ({ from = '', t, owner, type, gate, unlocks, course, count, checklist }: JourneyStep) =>
  JSON.stringify([from, t, owner, type, gate, unlocks, course, count, checklist])

/** Until the plan is looked over, in the same breath. */
const NOT_COUNTED: Standing = {
  ...{ stage: '', since: '', pct: 0, done: 0, total: 0, pending: 0, sentBack: 0, late: 0 },
  ...{ risk: { level: 'green', signals: [] }, scores: { quiz: null, pitch: null } },
  ...{ leadsGate: '', gateTasks: [], daysToLive: null },
}

/** Those for everybody and those of one role, in their order. */
export function stepsFor({ tasks }: JourneyData, track = EVERYONE_TRACK) {
  const own = tasks.filter(step => step.track === EVERYONE_TRACK || step.track === track)
  const keys = new Set(own.map(({ key }) => key))
  return own.map(step => ({ ...step, deps: step.deps.filter(key => keys.has(key)) }))
}

/** What the joiner is to learn stands in their learning from the first day. */
function giveCourses(call: ChangeCall, plan: string) {
  for (const { person, step, due } of stepsOf(call, plan))
    if (step.owner === 'J' && call.records(Courses).get(step.course)?.status === 'Published')
      giveToOne(call, person, { course: step.course, by: '', due, fromPlan: true })
}
