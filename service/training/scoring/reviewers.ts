/*
 * Works out who scores a learner's work from the reviewers setting of the course, and in reverse
 * whose work somebody helps with. A helper or manager who can't sign in is passed over, and a
 * wider group steps in where a named helper is missing.
 */
import type { CourseRules } from '../../../model/training/course'
import { RUNS_TRAINING } from '../../../model/training/rights'
import type { ReadCall } from '../../kernel/call'
import { companyOwners, everyone, managersOf, withRole } from '../../people'

/** Who scores what somebody sent in; never they themselves. */
export function reviewersOf(
  call: ReadCall,
  personId: string,
  { reviewers = 'M' }: Pick<CourseRules, 'reviewers'>,
) {
  const { byId } = everyone(call)
  const running = withRole(call, RUNS_TRAINING.role, RUNS_TRAINING.area)
  const managers = managersOf(byId.get(personId)).filter(id => byId.get(id)?.signIn)
  const helped = helpersIn(call).get(personId)
  const chosenOr = (id = '', others: readonly string[]) => (byId.get(id)?.signIn ? [id] : others)
  const chosen = {
    M: managers,
    O: companyOwners(call),
    A: chosenOr(helped?.reviewer, running),
    B: chosenOr(helped?.buddy, managers),
    'M,O': [...managers, ...companyOwners(call)],
  }[reviewers]
  const others = chosen.filter(id => id !== personId)
  // If nobody is left, those who run training take over, again without the learner, so the list
  // can still be empty. The Set matters for 'M,O', where a manager may be an owner too.
  return others.length ? [...new Set(others)] : running.filter(id => id !== personId)
}

/** Whose answers somebody may be asked to score without leading them. */
export const helpedBy = (call: ReadCall, id: string) =>
  [...helpersIn(call)].flatMap(([person, { buddy, reviewer }]) =>
    buddy === id || reviewer === id ? person : [],
  )

const helpersIn = (call: ReadCall) =>
  call.modules.list.find(module => module.helpers)?.helpers?.(call) ?? new Map<string, never>()
