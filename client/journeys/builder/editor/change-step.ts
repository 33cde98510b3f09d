import { type DueAnchor, EVERYONE_TRACK, type JourneyStep } from '../../../../model/journeys/journey'
import { type StepKind, stepKindOf } from '../../../../model/journeys/vocabulary'

const BEFORE_PROBATION_ENDS = -10

/** A checkpoint is signed by somebody, and opens something. */
export function withKind(step: JourneyStep, type: StepKind): JourneyStep {
  const count = type === 'practice' ? step.count : 0
  if (type !== 'gate') return { ...step, type, count, gate: '' }
  const gate = step.gate || (step.track === EVERYONE_TRACK ? 'W' : 'X')
  return { ...step, type, count, gate, owner: 'M', review: true }
}

export const withAnchor = (step: JourneyStep, anchor: DueAnchor | ''): JourneyStep => ({
  ...step,
  anchor,
  due: anchor === 'probation_end' ? BEFORE_PROBATION_ENDS : Math.max(0, step.due),
})

/** A to-do with a course is that course. */
export const withCourse = (step: JourneyStep, course: string): JourneyStep => ({
  ...step,
  course,
  ...(course && stepKindOf(step) === 'task' && { type: 'course' }),
})

/** What a step can wait for: those that everybody who gets it has too. */
export const possibleDeps = (tasks: JourneyStep[], { key, track }: JourneyStep) =>
  tasks.filter(
    one =>
      one.key !== key && (track === EVERYONE_TRACK || one.track === EVERYONE_TRACK || one.track === track),
  )
