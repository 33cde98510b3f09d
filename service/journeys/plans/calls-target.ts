import { todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { metricOf } from './metric'
import { stepsOf } from './plans'
import { runningPlan } from './start-plan'

export const callsOfDay = (call: ReadCall) =>
  call.modules.list.find(module => module.dailyCalls)?.dailyCalls?.(call)

/** The calls a day that somebody new grows into; nothing for whoever makes as many as all others. */
export function callsTarget(call: ReadCall, person: string) {
  const plan = runningPlan(call, person)
  if (plan?.role?.metric?.source !== 'leads') return undefined
  return metricOf(plan, stepsOf(call, plan.id), todayBd(call.now), callsOfDay(call))
}
