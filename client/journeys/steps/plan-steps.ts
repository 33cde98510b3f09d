import { isFinished, type OnboardingPlan, type PlanStep } from '../../../model/journeys/plan'
import { ownerLabel, planStepKindOf, unlockLabel } from '../../../model/journeys/vocabulary'
import { dayWord } from '../day-words'
import { STEP_LOOKS } from '../step-looks'
import type { StopState, TrackNode } from '../track/track-node'

export const isJoiners = ({ owner }: Pick<PlanStep, 'owner'>) => owner === 'J'
export const canAct = ({ status }: Pick<PlanStep, 'status'>) => status === 'To do' || status === 'Sent back'
export const isCounted = ({ count }: Pick<PlanStep, 'count'>) => count > 1

/** Who does a step; the joiner is "You" to themselves. */
export const doerOf = (step: Pick<PlanStep, 'owner' | 'ownerName'>, joiner: string) =>
  isJoiners(step) ? joiner : step.ownerName || ownerLabel(step.owner)

export const finishedOf = (steps: { status: string }[]) => steps.filter(isFinished).length

/** The steps that a checkpoint waits for. */
export const stepsBefore = ({ tasks }: Pick<OnboardingPlan, 'tasks'>, { deps }: Pick<PlanStep, 'deps'>) =>
  tasks.filter(({ key }) => deps.includes(key))

/** What a checkpoint opens, and how near that is. */
export function checkpointProgress(plan: Pick<OnboardingPlan, 'tasks'>, checkpoint: PlanStep) {
  const opens = unlockLabel(checkpoint.gate, checkpoint.unlocks)
  const before = stepsBefore(plan, checkpoint)
  return before.length ? `${opens} · ${finishedOf(before)} of ${before.length}` : opens
}

/** The joiner's way, as those see it who watch over it. */
export function planTrackNodes(plan: Pick<OnboardingPlan, 'tasks'>): TrackNode[] {
  const stops = plan.tasks.filter(step => isJoiners(step) || step.gate)
  const focus =
    stops.find(({ status }) => status === 'Sent back') ??
    stops.find(({ status, optional }) => status === 'To do' && !optional) ??
    stops.find(({ status }) => status === 'Pending review')
  return stops.map(step => ({
    id: step.id,
    stage: step.stage,
    title: step.title,
    ...STEP_LOOKS[planStepKindOf(step)],
    gate: Boolean(step.gate),
    gateLabel: step.gate ? checkpointProgress(plan, step) : undefined,
    state: step === focus && step.status === 'To do' ? 'current' : STOP_STATES[step.status],
    who: doerOf(step, 'Joiner'),
    due: step.due && `Due ${dayWord(step.due)}`,
    action: step.status === 'Pending review' ? 'Review it' : undefined,
    note: sentBackNote(step),
  }))
}

const STOP_STATES: Record<PlanStep['status'], StopState> = {
  Done: 'done',
  Skipped: 'done',
  'Pending review': 'waiting',
  'Sent back': 'fix',
  Locked: 'locked',
  'To do': 'todo',
}

/** What whoever sent it back wants to be changed. */
export const sentBackNote = ({ status, note }: Pick<PlanStep, 'status' | 'note'>) =>
  canAct({ status }) && note ? `“${note}”` : undefined

/** The words of the button that does a step. */
export function stepActionLabel(step: PlanStep) {
  if (step.courseId) return 'Open course'
  if (isCounted(step)) return 'Log one'
  return step.status === 'Sent back' ? 'Fix it' : 'Mark done'
}

/** Whoever checks a step first, by name. */
export function reviewerName(
  { manager, reviewer, buddy }: Pick<OnboardingPlan, 'manager' | 'reviewer' | 'buddy'>,
  step: Pick<PlanStep, 'reviewer'>,
) {
  const names: Record<string, string> = { M: manager, A: reviewer, B: buddy, O: 'the owners' }
  return names[step.reviewer[0] ?? 'M'] || 'your reviewer'
}
