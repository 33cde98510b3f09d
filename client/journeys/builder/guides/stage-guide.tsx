/*
 * Plays the tour for the stage the view names as guided, and clears that name on closing.
 */
import { Suspense } from 'react'
import { TourPlayer } from '../../../ui/tour/use-tour-player'
import type { JourneyBuilder } from '../use-journey-builder'
import { stageGuideTour } from './stage-guide-tour'

/** Plays through one stage, until it's closed. */
export function StageGuide({ builder }: { builder: JourneyBuilder }) {
  const { draft, view, show, isShown, role } = builder
  // With no match this is -1, which finds no stage, so nothing is drawn. The steps passed on are
  // those isShown lets through.
  const at = draft.stages.findIndex(({ id }) => id === view.guided)
  const stage = draft.stages[at]
  if (!stage) return null
  const steps = draft.tasks.filter(step => step.stage === stage.id && isShown(step))
  return (
    <Suspense>
      <TourPlayer tour={stageGuideTour({ stage, at, steps, role })} onClose={() => show({ guided: '' })} />
    </Suspense>
  )
}
