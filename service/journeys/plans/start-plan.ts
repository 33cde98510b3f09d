import { todayBd } from '../../../model/dates'
import { EVERYONE_TRACK, type JourneyData, type JourneyStep } from '../../../model/journeys/journey'
import { isFinished } from '../../../model/journeys/plan'
import type { Person } from '../../../model/people/person'
import { Jobs, lastOfferTo, type StoredJob } from '../../hiring'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Courses, giveToOne } from '../../training'
import { Journeys, journeySettings, type StoredJourney } from '../design/journeys'
import { hasLeads } from './awaits-checkpoint'
import { keepPlansMoving } from './each-day'
import { PlanSteps, Plans, type Standing, type StoredPlan, type StoredPlanStep, stepsOf } from './plans'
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
  const before = isApproval ? NOTHING_DONE : doneBefore(call, person)
  const dated = { ...about, ...datesOf(call, about), stages: data.stages, signed: before.signed }
  const plan = call.records(Plans).add({
    ...{ ...dated, journey, track: role?.id ?? EVERYONE_TRACK, status: 'Active', endedOn: '', endReason: '' },
    reviewer: '',
    buddy: '',
    closedUntil: isApproval && access && person.role === 'member' ? access.t || 'the first checkpoint' : '',
    keepsLeads: !isApproval && hasLeads(call, person.id),
    standing: { ...NOT_COUNTED, since: approvedOn },
  })
  for (const [place, step] of steps.entries())
    call.records(PlanSteps).add({
      ...{ plan: plan.id, person: person.id, place, step, status: 'Locked', due: '', doer: '', judge: '' },
      ...{ sentAt: '', doneAt: '', note: '', evidence: [] },
      ...before.steps.get(sameStep(step)),
    })
  const started = refreshPlan(call, plan.id)
  giveCourses(call, plan.id)
  keepPlansMoving(call)
  return started
}

interface Done {
  signed: StoredPlan['signed']
  steps: ReadonlyMap<string, Pick<StoredPlanStep, 'evidence'> & Partial<StoredPlanStep>>
}
const NOTHING_DONE: Done = { signed: {}, steps: new Map() }

/** What somebody did on plans that were ended early counts on the next: they may have been on the wrong journey. */
function doneBefore(call: ReadCall, { id: person, formerStays }: Readonly<Rec<Person>>): Done {
  const cameBack = formerStays.at(-1)?.to ?? ''
  const plans = call
    .records(Plans)
    .find({ person })
    .filter(({ approvedOn }) => approvedOn > cameBack)
    .sort((one, other) => one.seq - other.seq)
  const stopped = plans.slice(plans.findLastIndex(({ status }) => status === 'Done') + 1)
  return {
    signed: Object.assign({}, ...stopped.map(({ signed }) => signed)),
    steps: new Map(
      stopped
        .flatMap(({ id }) => stepsOf(call, id))
        .filter(isBegun)
        .map(one => [sameStep(one.step), doneOf(one)]),
    ),
  }
}

/** Keys alone count up in each journey. */
const sameStep = ({ from, key, t }: JourneyStep) => from || `${key} ${t}`

/** Whether a course is passed is asked anew: its certificate may have been withdrawn. */
const isBegun = ({ step, status, evidence }: StoredPlanStep) =>
  status === 'Skipped' || (!step.course && (status === 'Done' || evidence.length > 0))

/** A checkpoint that isn't signed waits anew for what this journey asks before it. */
function doneOf(one: StoredPlanStep) {
  const { step, status, doer, sentAt, doneAt, note, evidence } = one
  const isSent = status === 'Pending review' || status === 'Sent back'
  return isFinished(one) || (isSent && !step.gate)
    ? { status, doer, sentAt, doneAt, note, evidence }
    : { evidence }
}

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
