import { isFinished } from '../../../model/journeys/plan'
import type { CheckpointLetter } from '../../../model/journeys/vocabulary'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { cameBackAfter, Plans, plansBefore, type StoredPlan, stepsOf } from './plans'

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
  return plan !== undefined && isClosedBy(call, plan, letter)
}

const isClosedBy = (call: ReadCall, { id, keeps, signed }: Rec<StoredPlan>, letter: CheckpointLetter) =>
  !keeps?.includes(letter) &&
  !signed[letter] &&
  stepsOf(call, id).some(one => one.step.gate === letter && !isFinished(one))

const OF_LEADS = ['L', 'H'] as const

/** Whoever worked with leads before a plan began goes on with them, but for those that an earlier one still kept from them. */
export function keptLeads(call: ReadCall, person: string, day: string): CheckpointLetter[] {
  const days = { from: cameBackAfter(call, person), to: day }
  if (!call.modules.list.some(module => module.workedLeads?.(call, person, days))) return []
  const earlier = plansBefore(call, person, day)
  return OF_LEADS.filter(letter => {
    const last = earlier.findLast(({ id }) => stepsOf(call, id).some(({ step }) => step.gate === letter))
    // one of earlier versions took leads away from whoever had them
    return !last?.keeps || !isClosedBy(call, last, letter)
  })
}

/** Earlier versions took them away with each plan that somebody began by hand. */
export function giveBackLeads(call: ChangeCall) {
  const { byId } = everyone(call)
  const plans = call.records(Plans)
  for (const { id, person, approvedOn, signed } of plans.find({ status: 'Active' })) {
    const isNew = byId.get(person)?.joining.approvedAt?.startsWith(approvedOn)
    // whoever was found ready for leads on it began with them there
    plans.change(id, { keeps: isNew || signed.L ? [] : keptLeads(call, person, approvedOn) })
  }
}
