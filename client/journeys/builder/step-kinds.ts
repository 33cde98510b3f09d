/*
 * Joins each step kind with its looks, for the step rows and the tiles. Only 'gate' gets a look of
 * its own; other kinds have it undefined.
 */
import { STEP_KINDS, type StepKind } from '../../../model/journeys/vocabulary'
import { CHECKPOINT_LOOK, STEP_LOOKS } from '../step-looks'

export const stepLook = (kind: StepKind) => ({
  ...STEP_LOOKS[kind],
  look: kind === 'gate' ? CHECKPOINT_LOOK : undefined,
})

/** What can be added to a stage. */
export const STEP_TILES = (Object.keys(STEP_KINDS) as StepKind[]).map(kind => ({
  ...{ kind, ...STEP_KINDS[kind], ...stepLook(kind) },
  adds: 'Add a',
}))
