/*
 * Shows the design of a journey as a track, under a welcome line. The steps are narrowed to what a
 * joiner sees, and `nodeOf` turns each into a track node without any progress, since no plan
 * stands behind it. Opening a node leads back to the editor through `onEdit`.
 */
import type { JourneyStage, JourneyStep } from '../../../model/journeys/journey'
import { stepDueText } from '../../../model/journeys/step-words'
import { STEP_OWNERS, stepKindOf, unlockLabel } from '../../../model/journeys/vocabulary'
import { useAuth } from '../../core/auth'
import { PagePreview } from '../../ui/page-preview'
import { STEP_LOOKS } from '../step-looks'
import { JourneyTrack } from '../track/journey-track'
import type { TrackNode } from '../track/track-node'

interface JoinerPreviewProps {
  stages: JourneyStage[]
  /** those for everybody, and those of the role that is shown */
  steps: JourneyStep[]
  /** "Everyone", or the role's name */
  track: string
  /**
   * Gets the step's `key`, which `nodeOf` has put in the node's `id`.
   */
  onEdit(step: string): void
}

/** A journey as whoever is new will walk it. */
export function JoinerPreview({ stages, steps, track, onEdit }: JoinerPreviewProps) {
  // Where there is no signed-in user to read, this is undefined and the heading is a plain
  // "Welcome".
  const company = useAuth()?.boot.company.name
  // A checkpoint stays whoever owns it: owner 'M' with gate 'L' is kept, owner 'M' without a gate
  // is dropped.
  const nodes = steps.filter(({ owner, gate }) => owner === 'J' || gate).map(nodeOf)
  return (
    <div data-tour="jb-joiner" className="quiet-scroll min-h-0 grow overflow-y-auto px-4 py-8 md:px-8">
      <div className="mx-auto max-w-[1280px]">
        <p className="font-medium text-compact text-violet-ink">What a new joiner sees · {track}</p>
        <h2 className="font-semibold text-2xl">{company ? `Welcome to ${company}` : 'Welcome'}</h2>
        <p className="mt-1 mb-6 text-muted text-sm">
          Only their own steps and checkpoints show. Hover or focus a step for details; Enter edits it.
        </p>
        {nodes.length > 0 ? (
          <JourneyTrack
            preview
            stages={stages}
            nodes={nodes}
            label={`Journey preview for ${track}`}
            onOpen={({ id }) => onEdit(id)}
          />
        ) : (
          <div className="grid justify-items-center gap-4 rounded-lg border border-line-strong border-dashed px-6 py-14 text-center">
            <PagePreview page="training.templates" className="w-[90%] max-w-[440px]" />
            <p className="text-muted text-sm">No joiner steps yet. Add one on the board.</p>
          </div>
        )}
      </div>
    </div>
  )
}

/**
 * The `id` has to be the step's key, because that is what comes back when the node is opened. An
 * empty title reads "Untitled", so a step that was just added can still be seen and opened.
 */
const nodeOf = (step: JourneyStep): TrackNode => ({
  id: step.key,
  stage: step.stage,
  title: step.t || 'Untitled',
  ...STEP_LOOKS[stepKindOf(step)],
  gate: Boolean(step.gate),
  gateLabel: step.gate ? unlockLabel(step.gate, step.unlocks) : undefined,
  state: 'plain',
  who: STEP_OWNERS[step.owner],
  due: stepDueText(step),
  action: 'Edit this step',
})
