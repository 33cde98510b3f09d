import type { ChangeCall } from '../../kernel/call'
import { everyone } from '../../people'
import { stopPlan } from './change-plan'
import { sendBack } from './finish-step'
import { isClosedTo } from './plan-view'
import { PlanSteps, Plans } from './plans'
import { refreshPlan } from './refresh-plan'
import { runningPlan } from './start-plan'

/** Their first day, the end of their probation or their manager is another one: what is still open follows. */
export function followPerson(call: ChangeCall, { person }: { person: string }) {
  const plan = runningPlan(call, person)
  if (plan) refreshPlan(call, plan.id)
}

/** What another role opened to them stays open, also once they are a plain member again. */
export function followRole(call: ChangeCall, { person }: { person: string }) {
  const plan = runningPlan(call, person)
  if (plan?.closedUntil && !isClosedTo(plan, everyone(call).byId.get(person)?.role))
    call.records(Plans).change(plan.id, { closedUntil: '' })
}

/** Their own plan ends with their access, and others do what was theirs in the plans of colleagues. */
export function followLeaver(call: ChangeCall, { person }: { person: string }) {
  const own = runningPlan(call, person)
  if (own) stopPlan(call, own.id, 'They left the company')
  const helped = call
    .records(Plans)
    .find({ any: [{ buddy: person }, { reviewer: person }], status: 'Active' })
  const led = peopleLedBy(call, person).flatMap(id => runningPlan(call, id) ?? [])
  for (const id of new Set([...helped, ...led].map(plan => plan.id))) refreshPlan(call, id)
}

const peopleLedBy = (call: ChangeCall, manager: string) => everyone(call).reports.get(manager) ?? []

/** Whoever does a step passed its course: the step is done. */
export function followCourse(call: ChangeCall, { person, course }: { person: string; course: string }) {
  const theirs = call
    .records(PlanSteps)
    .find({ doer: person, status: { in: ['To do', 'Sent back', 'Locked'] } })
  for (const plan of new Set(theirs.flatMap(({ step, plan }) => (step.course === course ? plan : []))))
    refreshPlan(call, plan)
}

/** They didn't pass it after all: whoever signs that they can work alone relies on it. */
export function followWithdrawal(
  call: ChangeCall,
  { person, course, note }: { person: string; course: string; note: string },
) {
  for (const one of call.records(PlanSteps).find({ doer: person, status: 'Done' })) {
    if (one.step.course !== course || call.records(Plans).need(one.plan).status !== 'Active') continue
    sendBack(call, one, note)
    refreshPlan(call, one.plan)
  }
}
