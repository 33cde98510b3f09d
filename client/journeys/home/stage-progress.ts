/*
 * Turns a plan into one progress entry per stage, judging each by the joiner's steps and
 * checkpoints in it and by its place before or after the stage the plan stands in.
 */
import { isFinished, type OnboardingPlan } from '../../../model/journeys/plan'
import { planStages, unlockLabel } from '../../../model/journeys/vocabulary'
import { finishedOf, isJoiners, stepsBefore } from '../steps/plan-steps'

export type StageProgress = ReturnType<typeof stageProgress>[number]

/** How far the joiner is in each stage, counting what is theirs and the checkpoints. */
export function stageProgress(plan: OnboardingPlan) {
  const stages = planStages(plan)
  const now = currentPlace(plan, stages)
  const isOver = plan.status === 'Done'
  return stages.map(({ id, t }, place) => {
    const stops = plan.tasks.filter(step => step.stage === id && (isJoiners(step) || step.gate))
    const [done, count] = [finishedOf(stops), stops.length]
    // 0 of 0 would read as done even for stages still ahead, so a stage without stops is done once
    // the plan has moved past it.
    const isDone = isOver || (count ? done === count : place < now)
    const isCurrent = place === now && !isOver
    const checkpoint = stops.find(({ gate }) => gate)
    const before = checkpoint && stepsBefore(plan, checkpoint)
    // A part fill shows for the current stage alone: 1 of 3 gives 0.33 there, 0 elsewhere.
    return {
      ...{ id, t, done, count, isCurrent },
      fill: isDone ? 1 : isCurrent && count ? done / count : 0,
      /** the first one, until it's signed */
      checkpoint: checkpoint &&
        !isFinished(checkpoint) && {
          opens: unlockLabel(checkpoint.gate, checkpoint.unlocks),
          progress: before?.length ? `${finishedOf(before)}/${before.length}` : '',
        },
    }
  })
}

/**
 * A stage id that isn't in the list gives -1, which becomes 0, the first stage.
 */
const currentPlace = ({ stage }: Pick<OnboardingPlan, 'stage'>, stages: { id: string }[]) =>
  Math.max(
    0,
    stages.findIndex(({ id }) => id === stage),
  )
