/*
 * Lays the applications out in columns by status or, within a chosen job, by step, and turns a
 * drop into a question about a decision. The dragged application is held here because the columns,
 * the floating copy and the spoken announcements all need it. A drop does not change the
 * application itself: it is refused with a toast, ignored, or passed to the shared ticks as
 * something to ask. Cards can be dragged on a desktop in the status view, not in the step view.
 */
import {
  type CollisionDetection,
  DndContext,
  DragOverlay,
  pointerWithin,
  rectIntersection,
} from '@dnd-kit/core'
import { useState } from 'react'
import { toast } from 'sonner'
import { type Application, shownName } from '../../../model/hiring/application'
import { ChoicePills } from '../../ui/form/choice-pills'
import { HScroll } from '../../ui/hscroll'
import { announcements, useSortSensors } from '../../ui/sorting'
import { useIsDesktop } from '../../ui/use-media'
import { BoardColumn } from './board-column'
import { CardFace } from './candidate-card'
import { type Column, dropped, STATE_COLUMNS, stepColumns } from './columns'
import { toNextColumn } from './to-next-column'
import type { CandidateList } from './use-candidates'
import type { Ticks } from './use-ticks'

/** The applications in columns; on a computer, dragging one to another column decides. */
export function Board({ list, ticks }: { list: CandidateList; ticks: Ticks }) {
  const { counts, byStep, setByStep, job } = list
  const [dragged, setDragged] = useState<Application>()
  const sensors = useSortSensors(6, toNextColumn)
  const isDesktop = useIsDesktop()
  // Steps come from the counts, so until those have loaded the status columns are shown even when
  // steps were chosen.
  const columns = byStep && counts ? stepColumns(counts) : STATE_COLUMNS
  const drop = (application: Application, column: Column | undefined) => {
    // No column means the card was let go outside all of them; no outcome means that the column
    // has nothing to do with this card.
    const outcome = column && dropped(application, column)
    if (!outcome) return
    // A refusal must be handled before the lines below, which read a decision.
    if ('refusal' in outcome) return toast.info(outcome.refusal)
    const { id, name, jobTitle, blind, held } = application
    // Asks about this one application, whatever else is ticked. The page's decision dialog opens
    // from what is asked here.
    ticks.ask({ ids: [id], decision: outcome.decision, name, jobTitle, blind, held })
  }
  return (
    <>
      {job && (
        <div data-tour="hc-group" className="mb-3">
          <ChoicePills
            label="Columns"
            size="sm"
            items={GROUPS}
            value={byStep ? 'step' : 'status'}
            onChange={group => setByStep(group === 'step')}
          />
        </div>
      )}
      <DndContext
        sensors={sensors}
        collisionDetection={underPointer}
        accessibility={{ announcements: announcements(id => nameOf(id, columns, dragged)) }}
        onDragStart={({ active }) => setDragged(active.data.current as Application)}
        onDragCancel={() => setDragged(undefined)}
        onDragEnd={({ active, over }) => {
          // Cleared first, whatever the drop leads to, so the floating copy and the column
          // outlines do not stay behind.
          setDragged(undefined)
          // The card hands its whole application to the drag as data, which is what makes this
          // cast hold. Over is null outside the columns, and then find gives undefined.
          drop(
            active.data.current as Application,
            columns.find(({ id }) => id === over?.id),
          )
        }}
      >
        <HScroll
          data-tour="hc-board"
          className="-mx-4 flex scroll-px-4 items-start gap-3 px-4 pb-3 md:-mx-8 md:scroll-px-8 md:px-8"
        >
          {columns.map((column, place) => (
            <BoardColumn
              key={column.id}
              column={column}
              list={list}
              ticks={ticks}
              dragged={dragged}
              canDrag={isDesktop && !byStep}
              tour={place === 1 ? 'hc-lane' : undefined}
            />
          ))}
        </HScroll>
        <DragOverlay dropAnimation={{ duration: 180 }}>
          {dragged && (
            <div className="rotate-2 rounded-md border border-line bg-card p-3 shadow-float">
              <CardFace application={dragged} />
            </div>
          )}
        </DragOverlay>
      </DndContext>
    </>
  )
}

const GROUPS = [
  ['status', 'By status'],
  ['step', 'By step'],
] as const

/** The keyboard has no pointer: there the card itself says where it is. */
const underPointer: CollisionDetection = asked =>
  asked.pointerCoordinates ? pointerWithin(asked) : rectIntersection(asked)

/**
 * Tries the columns first, as the same function names both the places and the card. An id that is
 * no column's gets the dragged applicant's name, or a general wording when no drag is recorded.
 */
const nameOf = (id: unknown, columns: Column[], dragged?: Application) =>
  columns.find(column => column.id === id)?.label ?? (dragged ? shownName(dragged) : 'This applicant')
