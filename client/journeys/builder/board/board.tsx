/*
 * Lays the stages out as sortable columns in a row that scrolls sideways, and fills each with its
 * steps from the shown track. Draft, view and rights come from the builder; the board itself only
 * remembers which card is hovered, to mark the steps that one waits for. The button for another
 * stage is there for those who can design, and is disabled at the maximum.
 */
import { horizontalListSortingStrategy, SortableContext } from '@dnd-kit/sortable'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { EVERYONE_TRACK } from '../../../../model/journeys/journey'
import { stepKindOf } from '../../../../model/journeys/vocabulary'
import { useLatest } from '../../../core/use-latest'
import { Button } from '../../../ui/button'
import { columnId } from '../../../ui/workplace/board-drag'
import type { JourneyBuilder } from '../use-journey-builder'
import { SortableStepCard } from './sortable-step-card'
import { StageColumn } from './stage-column'

interface BoardProps {
  /**
   * Source of everything shown here, and what the cards' changes are run against by way of act.
   */
  builder: JourneyBuilder
  /** a card or a tile is on its way */
  isDragging: boolean
}

/** The stages side by side, each with those of its steps that belong to the shown track. */
export function Board({ builder, isDragging }: BoardProps) {
  const { draft, view, answer, canDesign, isShown } = builder
  const { stages } = draft
  // Key of the step under the pointer, reported by the cards. It sits here because hovering one
  // card changes how others look, even in another column.
  const [hovered, setHovered] = useState('')
  // A card passes in a piece of work and gets the builder as its argument, so it needn't be handed
  // the builder itself.
  const act = useLatest((work: (now: JourneyBuilder) => void) => work(builder))
  // If the hovered step has deps a and b, the cards with those keys are marked. The search covers
  // all tasks of the draft, and no match or no deps gives an empty list.
  const awaited = draft.tasks.find(({ key }) => key === hovered)?.deps ?? []
  const shown = draft.tasks.filter(isShown)
  // Picks the cards the tour points at. If only gates are shown, both names fall on the same first
  // card, and the lookup below gives it jb-step, the earlier entry.
  const tours = {
    'jb-step': shown.find(step => stepKindOf(step) !== 'gate') ?? shown[0],
    'jb-gate': shown.find(step => stepKindOf(step) === 'gate'),
  }
  // Uses >= so that a draft already beyond the maximum can't grow further either.
  const isFull = stages.length >= answer.maxStages
  return (
    <div className="quiet-scroll flex min-w-0 grow snap-x items-stretch gap-3 overflow-x-auto overscroll-x-contain pr-4 pb-4 max-lg:pb-[calc(72px+var(--sa-bottom))] max-sm:snap-mandatory md:pr-8">
      <SortableContext items={stages.map(({ id }) => columnId(id))} strategy={horizontalListSortingStrategy}>
        {stages.map((stage, at) => {
          // Steps keep the order they have in draft.tasks; the filter only sorts them out by
          // stage.
          const steps = shown.filter(step => step.stage === stage.id)
          return (
            <StageColumn
              key={stage.id}
              stage={stage}
              at={at}
              steps={steps}
              builder={builder}
              isDragging={isDragging}
            >
              {steps.map(step => (
                <SortableStepCard
                  key={step.key}
                  step={step}
                  stages={stages}
                  courses={answer.courses}
                  canDesign={canDesign}
                  isShared={step.track === EVERYONE_TRACK && view.track !== EVERYONE_TRACK}
                  isOpen={view.openStep === step.key}
                  isAwaited={awaited.includes(step.key)}
                  onHover={setHovered}
                  act={act}
                  tour={Object.entries(tours).find(([, first]) => first === step)?.[0]}
                />
              ))}
            </StageColumn>
          )
        })}
      </SortableContext>
      {canDesign && (
        <Button
          variant="outline"
          data-tour="jb-add-stage"
          disabled={isFull}
          className="h-16 w-56 shrink-0 snap-start border-dashed"
          onClick={() => builder.addStage()}
        >
          <Plus />
          {isFull ? `${answer.maxStages} stages is the most` : 'Add stage'}
        </Button>
      )}
    </div>
  )
}
