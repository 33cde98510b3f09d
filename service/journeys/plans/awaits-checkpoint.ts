import { isFinished } from '../../../model/journeys/plan'
import type { CheckpointLetter } from '../../../model/journeys/vocabulary'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { Plans, stepsOf } from './plans'

/** Whoever has a running plan: each change of a lead asks this of the whole sales team. */
const joiners = keptWhile(
  [Plans],
  call =>
    new Set(
      call
        .records(Plans)
        .totals(['person'], { where: { status: 'Active' } })
        .map(({ person }) => person),
    ),
)

/** Whether something opens to somebody only once a checkpoint of their plan is signed. */
export function awaitsCheckpoint(call: ReadCall, person: string, letter: CheckpointLetter) {
  if (!joiners(call).has(person)) return false
  const plan = call.records(Plans).first({ person, status: 'Active' })
  return plan && !plan.keepsLeads
    ? !plan.signed[letter] && stepsOf(call, plan.id).some(one => one.step.gate === letter && !isFinished(one))
    : false
}

export const hasLeads = (call: ReadCall, person: string) =>
  call.modules.list.some(module => module.hasLeads?.(call, person))

/** Nobody gets leads while a checkpoint keeps them from some: whoever has any had them before, and they were taken away. */
export function giveBackLeads(call: ChangeCall) {
  const plans = call.records(Plans)
  for (const { id, person } of plans.find({ status: 'Active' }))
    if (awaitsCheckpoint(call, person, 'L') && hasLeads(call, person)) plans.change(id, { keepsLeads: true })
}
