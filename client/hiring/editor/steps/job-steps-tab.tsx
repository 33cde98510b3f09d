/*
 * Lays out the steps editor of a job: a palette of blocks, a row of step columns that scrolls
 * sideways, and a side panel for the open block or live call. One useStepsEditor object holds the
 * steps and what is open of them; it goes to the drag hook and to the columns and panels, so they
 * read and change the same state. The DndContext wraps palette and columns together, because a
 * tile has to be draggable from one into the other. The overlay draws whatever is being carried.
 */
import { DndContext, DragOverlay } from '@dnd-kit/core'
import { horizontalListSortingStrategy, SortableContext } from '@dnd-kit/sortable'
import { Phone, Plus } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { DEFAULT_TRIES } from '../../../../model/hiring/job'
import { type BlockKind, STEP_BLOCK_KINDS, stepMinutes } from '../../../../model/hiring/steps'
import { sumOf } from '../../../../model/numbers'
import { plural } from '../../../../model/words'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { InfoTip } from '../../../ui/info-tip'
import { columnId } from '../../../ui/workplace/board-drag'
import { KindIcon, Palette } from '../../../ui/workplace/palette'
import { SidePanel } from '../../../ui/workplace/side-panel'
import { BLOCK_ICONS, BLOCK_TONES } from '../../kit/looks'
import type { JobTabProps } from '../editor-tabs'
import { Lifted } from '../form/question-card'
import { AddBlockSheet } from './add-block-sheet'
import { BlockEditorPanel } from './block-editor-panel'
import { BLOCK_GROUPS } from './block-tiles'
import { CallStepSettings } from './call-step-settings'
import { StepColumn } from './step-column'
import { StepSettingsDialog } from './step-settings-dialog'
import { useStepsDrag } from './use-steps-drag'
import { MOST_STEPS, useStepsEditor } from './use-steps-editor'

/**
 * In minutes. The comparison is strict, so a total of 45 shows no warning and 46 does. The badge
 * spells the number out in its own text, so change both together.
 */
const TOO_LONG = 45

/** What applicants do, step by step: tests made of blocks, and live calls. */
export function JobStepsTab({ editor }: JobTabProps) {
  // Call this once here and pass the result down. A second call would have its own open block,
  // target and settings, out of step with this one.
  const own = useStepsEditor(editor)
  const drag = useStepsDrag(own)
  const { steps, target, openBlock, openCall } = own
  // Used for recordings that set no tries of their own. A stored 0 would be kept, since ??
  // replaces null and undefined but not zero.
  const tries = editor.job.settings.attempts ?? DEFAULT_TRIES
  const minutes = sumOf(steps, stepMinutes)
  // Disables both add buttons. The menu in each column can still ask for a step, so addStep checks
  // the same limit again.
  const isFull = steps.length >= MOST_STEPS
  // A block and a call share one open id in the editor, so whichever is open gives the id here.
  // When it changes, the row scrolls to the matching card.
  const lanes = useOpenInView(openBlock?.id ?? openCall?.id)
  return (
    <DndContext {...drag.dragging}>
      <div className="flex items-start gap-8">
        <Palette
          title="Add a block"
          tip="Drag a tile onto a step, or tap it to add it to the step you last clicked. The first group is marked automatically; a reviewer scores the second."
          sub={`to ${target?.t || 'a step'}`}
          tour="hj-palette"
          groups={BLOCK_GROUPS}
          onPick={kind => own.addBlock(kind as BlockKind)}
        />
        <div className="min-w-0 grow">
          <p className="mb-3 flex flex-wrap items-center gap-2 text-compact text-muted">
            {plural(steps.length, 'step')}, about {minutes} minutes for an applicant
            {minutes > TOO_LONG && <Badge tone="warn">Over 45 minutes loses many phone applicants</Badge>}
            <InfoTip label="About steps">
              Applicants do the steps in order, one screen at a time, and can stop and come back between
              steps. A timer runs only inside a timed step.
            </InfoTip>
          </p>
          <div
            ref={lanes}
            data-tour="hj-lanes"
            className="quiet-scroll flex snap-x items-start gap-4 overflow-x-auto pb-4 max-sm:snap-mandatory"
          >
            <SortableContext
              items={steps.map(({ id }) => columnId(id))}
              strategy={horizontalListSortingStrategy}
            >
              {steps.map((step, at) => (
                <StepColumn
                  key={step.id}
                  step={step}
                  at={at}
                  editor={own}
                  tries={tries}
                  isDragging={drag.isDraggingBlock}
                />
              ))}
            </SortableContext>
            <div data-tour="hj-add-step" className="grid w-56 shrink-0 snap-start gap-2">
              <Button
                variant="outline"
                className="h-16 border-dashed"
                disabled={isFull}
                onClick={() => own.addTest()}
              >
                <Plus />
                {isFull ? 'Eight is the most' : 'Add a test step'}
              </Button>
              <Button
                variant="outline"
                data-tour="hj-add-call"
                className="h-16 border-dashed"
                disabled={isFull}
                onClick={() => own.addCall()}
              >
                <Phone />
                Add a live call
              </Button>
            </div>
          </div>
        </div>
        <SidePanel isOpen={Boolean(openBlock || openCall)} onClose={own.close}>
          {openBlock && <BlockEditorPanel key={openBlock.id} block={openBlock} editor={own} tries={tries} />}
          {openCall && <CallStepSettings key={openCall.id} step={openCall} editor={own} job={editor.job} />}
        </SidePanel>
      </div>
      {steps.length > 0 && !openBlock && <AddBlockSheet editor={own} />}
      {own.settingsOf && <StepSettingsDialog key={own.settingsOf.id} step={own.settingsOf} editor={own} />}
      <DragOverlay dropAnimation={drag.dropAnimation}>
        <LiftedPart {...drag.lifted} />
      </DragOverlay>
    </DndContext>
  )
}

/** ms until the panel stands beside the steps, and has taken its room from them */
const PANEL_STANDS = 250

/** What is edited stays in sight among the steps. */
function useOpenInView(open: string | undefined) {
  // The hook hands this ref back for the scrolling row, which keeps the search for the open card
  // inside that row.
  const lanes = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // Nothing is open after the panel closes, so the row stays where it is.
    if (!open) return
    // Scrolling at once would measure the row at its old width, and the card could end up out of
    // sight when the panel takes its room.
    const timer = setTimeout(() => {
      // The card is recognised by its aria-current attribute, not by its id. A card that stopped
      // setting it while open would no longer be scrolled to.
      const card = lanes.current?.querySelector('[aria-current]')
      card?.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior: 'smooth' })
    }, PANEL_STANDS)
    // Opening another card within the 250 ms, or leaving the tab, cancels the waiting scroll, so
    // the row doesn't move towards a card that is no longer the open one.
    return () => clearTimeout(timer)
  }, [open])
  return lanes
}

/**
 * Draws the copy under the pointer. A tile has a kind but no block yet, so it shows the kind's
 * label; a block shows its question, or that label while the question is empty.
 */
function LiftedPart({ tile, block, step }: ReturnType<typeof useStepsDrag>['lifted']) {
  const kind = tile ?? block?.type
  if (kind)
    return (
      <Lifted className="w-64 rotate-1">
        <KindIcon icon={BLOCK_ICONS[kind]} tone={BLOCK_TONES[kind]} />
        <span className="line-clamp-2 font-medium text-sm">{block?.q || STEP_BLOCK_KINDS[kind].label}</span>
      </Lifted>
    )
  // With neither tile nor block, a step is being carried, or nothing at all, and then the overlay
  // stays empty.
  return step ? (
    <Lifted className="w-64">
      <span className="truncate font-semibold text-sm">{step.t || 'Untitled step'}</span>
    </Lifted>
  ) : null
}
