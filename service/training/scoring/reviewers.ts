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
  const chosen = {
    M: managers,
    O: companyOwners(call),
    A: running,
    // nobody has a buddy before there are joining plans
    B: managers,
    'M,O': [...managers, ...companyOwners(call)],
  }[reviewers]
  const others = chosen.filter(id => id !== personId)
  return others.length ? [...new Set(others)] : running.filter(id => id !== personId)
}
