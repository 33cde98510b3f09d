/*
 * Draws whatever is being dragged: a step as its card, a palette tile as its icon and label, a
 * stage as its name. The three are tried in that order and the first one present wins.
 */
import type { JourneyStage, JourneyStep } from '../../../../model/journeys/journey'
import { STEP_KINDS, type StepKind } from '../../../../model/journeys/vocabulary'
import { KindIcon } from '../../../ui/workplace/palette'
import { stepLook } from '../step-kinds'
import type { JourneyBuilder } from '../use-journey-builder'
import { StepCard } from './step-card'

interface LiftedPartProps {
  builder: JourneyBuilder
  kind: StepKind | undefined
  step: JourneyStep | undefined
  stage: JourneyStage | undefined
}

/** What follows the pointer. */
export function LiftedPart({ builder, kind, step, stage }: LiftedPartProps) {
  if (step) return <StepCard step={step} courses={builder.answer.courses} isLifted />
  if (kind)
    return (
      <div className="grid w-[100px] rotate-2 justify-items-center gap-1.5 rounded-lg border border-line bg-card p-3 text-center font-medium text-compact shadow-float">
        <KindIcon {...stepLook(kind)} />
        {STEP_KINDS[kind].label}
      </div>
    )
  // With nothing dragged all three are undefined, so this ends in null and the component can stay
  // mounted between drags.
  return stage ? (
    <div className="w-72 truncate rounded-lg border border-line bg-card p-3 font-semibold text-sm shadow-float">
      {stage.t}
    </div>
  ) : null
}
