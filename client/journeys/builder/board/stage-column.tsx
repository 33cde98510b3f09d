/*
 * Draws one stage as a column, which is a sortable item of the board and also the sorting context
 * of its own cards. The head gives way to the naming form while `view.renamed` holds this stage's
 * id. Pressing anywhere in the column makes it the target, the stage the palette names as its
 * destination. The cards come ready-made as `children`; `steps` supplies their ids and their
 * number.
 */
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import type { JourneyStage, JourneyStep } from '../../../../model/journeys/journey'
import { Button } from '../../../ui/button'
import { LinkButton } from '../../../ui/form/link-button'
import { mergeClasses } from '../../../ui/merge-classes'
import { useSameIds, useSorted } from '../../../ui/sorting'
import { useIsDesktop } from '../../../ui/use-media'
import { columnId } from '../../../ui/workplace/board-drag'
import type { JourneyBuilder } from '../use-journey-builder'
import { StageHead } from './stage-head'
import { StageNaming } from './stage-naming'
import { cardId } from './use-board-drag'

interface StageColumnProps {
  stage: JourneyStage
  at: number
  /** those on the screen */
  steps: JourneyStep[]
  builder: JourneyBuilder
  /** a card or a tile is on its way */
  isDragging: boolean
  /**
   * The cards of `steps`, in the same order. They are drawn when `steps` has entries; otherwise
   * the dashed box stands in their place.
   */
  children: ReactNode
}

export function StageColumn({ stage, at, steps, builder, isDragging, children }: StageColumnProps) {
  const { id, t } = stage
  const { canDesign, show, view, target } = builder
  const isDesktop = useIsDesktop()
  // These have to equal the ids the cards register with, prefix included, or the sorting context
  // can't match its list to them.
  const cards = useSameIds(steps.map(({ key }) => cardId(key)))
  // `own.isDragging` says that this column is being moved, unlike the prop `isDragging`, which is
  // about a card or a tile. `handle` goes to the head alone, so a column can't be dragged by its
  // body.
  const { item, handle, isOver, ...own } = useSorted({
    id: columnId(id),
    disabled: !canDesign,
  })
  // On a desktop a step of kind `task` is added to this stage at once. On smaller screens the
  // stage becomes the target and the add panel opens instead.
  const add = () => (isDesktop ? builder.addStep('task', id) : show({ target: id, panel: 'add' }))
  // The target outline compares objects, not ids: `stage` must be the very one `builder.target`
  // points to, and a copy with the same id would go without it.
  return (
    <section
      {...item}
      aria-label={`Stage ${at + 1}: ${t}`}
      onPointerDown={() => show({ target: id })}
      className={mergeClasses(
        'flex max-h-full w-72 max-w-[82vw] shrink-0 snap-start flex-col self-start rounded-lg border border-transparent bg-surface p-3',
        canDesign && target === stage && 'border-violet/40',
        isOver && isDragging && 'ring-2 ring-violet/40',
        own.isDragging && 'opacity-40',
      )}
    >
      {view.renamed === id ? (
        <StageNaming stage={stage} builder={builder} />
      ) : (
        <StageHead stage={stage} at={at} count={steps.length} builder={builder} handle={handle} />
      )}
      <SortableContext items={cards} strategy={verticalListSortingStrategy}>
        <div
          data-tour={`stg-${id}-cards`}
          className="quiet-scroll -mx-1 mt-3 min-h-0 overflow-y-auto px-1 py-0.5"
        >
          {steps.length > 0 ? (
            <ol className="grid grid-cols-1 gap-2">{children}</ol>
          ) : (
            <div className="grid justify-items-center gap-1 rounded-md border border-line-strong border-dashed px-3 py-6 text-center text-muted text-sm">
              {isDragging ? 'Drop it here' : 'No steps here yet.'}
              {canDesign && !isDragging && (
                <span data-tour={`stg-${id}-add`}>
                  <LinkButton onClick={add}>Add the first step</LinkButton>
                </span>
              )}
            </div>
          )}
        </div>
      </SortableContext>
      {canDesign && steps.length > 0 && (
        <Button
          variant="ghost"
          size="sm"
          data-tour={`stg-${id}-add`}
          className="mt-2 shrink-0 text-muted"
          onClick={add}
        >
          <Plus />
          Add a step
        </Button>
      )}
    </section>
  )
}
