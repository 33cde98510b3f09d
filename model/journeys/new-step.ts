/*
 * Puts together a whole step from its kind, stage and track: values that suit any kind come first,
 * then those of the kind, with the key and the day worked out from the stage.
 */
import { EVERYONE_TRACK, type JourneyStep } from './journey'
import { newStepKey, stageDayOffset } from './step-words'
import type { StepKind } from './vocabulary'

/** What a step of each kind begins with. */
const STEP_DEFAULTS: Record<StepKind, Partial<JourneyStep>> = {
  task: { review: true },
  document: { review: true, reviewer: 'A' },
  meeting: { owner: 'M' },
  course: {},
  quiz: {},
  practice: { review: true, reviewer: 'B', count: 5 },
  review: { owner: 'M' },
  milestone: {},
  gate: { owner: 'M', review: true },
}

/** An unnamed step of a kind, due when others of its stage are. */
export function newStep(
  type: StepKind,
  {
    stage,
    track,
    stages,
    taken,
  }: { stage: string; track: string; stages: { id: string }[]; taken: Iterable<string> },
): JourneyStep {
  // Later spreads win, so the kind's defaults stay last: a practice ends with `count` 5 and
  // reviewer `B` over 0 and `M`.
  return {
    ...{ key: newStepKey(stage, taken), track, owner: 'J', type, anchor: 'start' },
    ...{ due: stageDayOffset(stages, stage), unit: 'work', deps: [], t: '', course: '', count: 0 },
    ...{ review: false, reviewer: 'M', optional: false, stage },
    gate: type !== 'gate' ? '' : track === EVERYONE_TRACK ? 'W' : 'X',
    ...STEP_DEFAULTS[type],
  }
}
