/*
 * Puts the builder's screen together around one shared builder object, which holds the draft, the
 * view and the actions, and which the parts read and change. The view decides what is on show: the
 * preview as a joiner takes the place of the board, the palette and the step editor, while dialogs
 * and sheets stay mounted beside either one. Dragging is set up once here, since the palette, the
 * board and the lifted card must share a single drag context.
 */
import { DndContext, DragOverlay } from '@dnd-kit/core'
import type { Journey } from '../../../model/journeys/journey'
import type { JourneysAnswer } from '../../../model/journeys/methods'
import type { RoleLibrary } from '../../../model/journeys/role-library'
import { usePresence } from '../../core/presence'
import { SidePanel } from '../../ui/workplace/side-panel'
import { JoinerPreview } from '../preview/joiner-preview'
import { AddStepSheet } from './board/add-step-sheet'
import { Board } from './board/board'
import { DeleteStageDialog } from './board/delete-stage-dialog'
import { LiftedPart } from './board/lifted-part'
import { StepPalette } from './board/step-palette'
import { useBoardDrag } from './board/use-board-drag'
import { BuilderHeader } from './builder-header'
import { walkedSteps } from './draft'
import { StepEditor } from './editor/step-editor'
import { BuilderCoach } from './guides/builder-coach'
import { HowJourneyRunsDialog } from './guides/how-journey-runs-dialog'
import { StageGuide } from './guides/stage-guide'
import { RenameJourneyDialog } from './rename-journey-dialog'
import { RampDialog } from './roles/ramp-dialog'
import { RoleLibrarySheet } from './roles/role-library-sheet'
import { RoleSettingsSheet } from './roles/role-settings-sheet'
import { TrackLine } from './track-line'
import { useJourneyBuilder } from './use-journey-builder'

interface JourneyBuilderProps {
  journey: Journey
  /**
   * The service's whole answer, from which the builder takes more than the journey itself.
   */
  answer: JourneysAnswer
  /**
   * Undefined until it has loaded; the header and the role sheets have to cope with that.
   */
  library: RoleLibrary | undefined
  /** the key of a step to open */
  step: string
  /**
   * Passes a service answer up to the page, which owns the loaded data and gives it back as props.
   */
  onAnswer(answer: JourneysAnswer): void
}

/** The stages of a journey side by side, what can be added to them at the left, and the open step at the right. */
export function JourneyBuilder({ library, ...options }: JourneyBuilderProps) {
  // The library is kept out of the options; only the parts that need it receive it.
  const builder = useJourneyBuilder(options)
  // While isHeld is true the whole screen is inert, so nothing in it can be clicked or focused.
  // The editor is keyed by the open step, so going to another step mounts a fresh one and its
  // empty-name focus is checked anew.
  const { draft, role, canDesign, isHeld, openStep, view } = builder
  // Presence is kept per journey id, so people in another journey don't show in this header.
  const { people } = usePresence(`journey:${options.journey.id}`)
  // Called even in preview, where its result goes unused, because hooks must run in the same order
  // on each render.
  const drag = useBoardDrag(builder)
  return (
    <div inert={isHeld} className="flex h-full flex-col bg-background">
      <BuilderHeader builder={builder} library={library} people={people} />
      {view.isPreview ? (
        <JoinerPreview
          stages={draft.stages}
          steps={walkedSteps(draft.tasks, view.track)}
          track={role?.t ?? 'Everyone'}
          onEdit={builder.showStep}
        />
      ) : (
        <DndContext {...drag.dragging}>
          <TrackLine builder={builder} />
          <div className="flex min-h-0 grow gap-5 pl-4 md:pl-8">
            {canDesign && <StepPalette builder={builder} />}
            <Board builder={builder} isDragging={drag.isDraggingStep} />
            <SidePanel
              isOpen={Boolean(openStep)}
              label="Step editor"
              width={420}
              className="mr-8"
              onClose={() => builder.show({ openStep: '' })}
            >
              {openStep && <StepEditor key={openStep.key} step={openStep} builder={builder} />}
            </SidePanel>
          </div>
          <DragOverlay dropAnimation={drag.dropAnimation}>
            <LiftedPart builder={builder} {...drag.lifted} />
          </DragOverlay>
        </DndContext>
      )}
      {canDesign && !view.isPreview && <AddStepSheet builder={builder} />}
      <DeleteStageDialog builder={builder} />
      <RenameJourneyDialog builder={builder} />
      <RoleLibrarySheet builder={builder} library={library} />
      <RoleSettingsSheet builder={builder} library={library} />
      <RampDialog builder={builder} />
      <HowJourneyRunsDialog open={view.panel === 'runs'} onClose={() => builder.show({ panel: '' })} />
      <StageGuide builder={builder} />
      <BuilderCoach builder={builder} />
    </div>
  )
}
