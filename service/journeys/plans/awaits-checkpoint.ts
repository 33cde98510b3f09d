import { isFinished } from '../../../model/journeys/plan'
import type { CheckpointLetter } from '../../../model/journeys/vocabulary'
import type { ReadCall } from '../../kernel/call'
import { Plans, stepsOf } from './plans'

/** Whether something opens to somebody only once a checkpoint of their plan is signed. */
export function awaitsCheckpoint(call: ReadCall, person: string, letter: CheckpointLetter) {
  const plan = call.records(Plans).first({ person, status: 'Active' })
  return plan
    ? !plan.signed[letter] && stepsOf(call, plan.id).some(one => one.step.gate === letter && !isFinished(one))
    : false
}
