/*
 * Checks a journey and returns a fixed list of labelled results, without changing or refusing
 * anything. Checks made by `forEach` stop at the first faulty step and give its key; the two that
 * judge the journey as a whole give none. A journey without steps passes all but the one for a
 * checkpoint.
 */
import type { JourneyStep } from './journey'
import { stepKindOf } from './vocabulary'

export interface JourneyCheck {
  label: string
  ok: boolean
  /** the first step at fault, where one is */
  key?: string
}

const MOST_AT_FIRST = 6

/** What makes a journey clear for those who follow it, whichever role's steps are on the screen. */
export function journeyChecks(
  steps: JourneyStep[],
  stages: { id: string }[],
  courses: { id: string; status: string }[],
): JourneyCheck[] {
  const stageOf = new Map(steps.map(({ key, stage }) => [key, stage]))
  // A stage that isn't found counts as the first: `findIndex` gives -1, which is raised to 0.
  const place = (stage = '') =>
    Math.max(
      0,
      stages.findIndex(({ id }) => id === stage),
    )
  const statusOf = new Map(courses.map(({ id, status }) => [id, status]))
  const forEach = (label: string, isFault: (step: JourneyStep) => boolean): JourneyCheck => {
    const fault = steps.find(isFault)
    return { label, ok: !fault, ...(fault && { key: fault.key }) }
  }
  return [
    forEach('Every step has a name', ({ t }) => !t.trim()),
    {
      label: `The first days are light (${MOST_AT_FIRST} joiner steps or fewer)`,
      ok: startsLight(steps, stages),
    },
    {
      label: 'A checkpoint opens the rest of VexoKX',
      ok: steps.some(({ gate }) => gate === 'W' || gate === 'L'),
    },
    forEach(
      'Joiner steps are checked by someone',
      step =>
        step.owner === 'J' &&
        !step.review &&
        !step.optional &&
        !step.course &&
        stepKindOf(step) !== 'milestone',
    ),
    forEach(
      'Course steps point to a course',
      step => ['course', 'quiz'].includes(stepKindOf(step)) && !statusOf.has(step.course),
    ),
    forEach('Linked courses are published', ({ course }) => {
      // A course that isn't in the list passes here; the check before this one reports it for
      // course and quiz steps.
      const status = statusOf.get(course)
      return status !== undefined && status !== 'Published'
    }),
    forEach('Nothing waits for a later stage', ({ deps, stage }) =>
      deps.some(key => place(stageOf.get(key)) > place(stage)),
    ),
  ]
}

function startsLight(steps: JourneyStep[], stages: { id: string }[]) {
  const theirs = steps.filter(({ owner }) => owner === 'J')
  // The earliest stage with a joiner step of any track, though only steps for everybody are
  // counted in it: six pass, seven don't.
  const first = stages.find(({ id }) => theirs.some(({ stage }) => stage === id))
  const early = theirs.filter(({ track, stage }) => track === 'all' && stage === first?.id)
  return early.length <= MOST_AT_FIRST
}
