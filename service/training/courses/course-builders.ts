import { RUNS_TRAINING } from '../../../model/training/rights'
import type { ReadCall } from '../../kernel/call'
import { withRole } from '../../people'
import { Courses } from './courses'

/** Who answers for a course: its designers, or those who run training. */
export function courseBuilders(call: ReadCall, id: string) {
  const designers = call.records(Courses).get(id)?.designers ?? []
  return designers.length ? designers : [...withRole(call, RUNS_TRAINING.role, RUNS_TRAINING.area)]
}
