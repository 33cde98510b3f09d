/*
 * Turns drag events into changes of the steps. The id being carried tells what it is: a palette
 * tile, a column or a block. Blocks already change step while hovering, whereas tiles and columns
 * take effect on the drop. It returns the props for the DndContext and what the overlay should
 * draw.
 */
import type { DndContextProps, UniqueIdentifier } from '@dnd-kit/core'
import { arrayMove } from '@dnd-kit/sortable'
import { useReducedMotion } from 'motion/react'
import { useState } from 'react'
import { type BlockKind, isCallStep } from '../../../../model/hiring/steps'
import { announcements, DROP, useSortSensors } from '../../../ui/sorting'
import { boardCollision, columnIn } from '../../../ui/workplace/board-drag'
import { kindOfTile } from '../../../ui/workplace/palette'
import { findBlock, moveBlock } from './move-steps'
import { labelOf } from './new-step'
import type { StepsEditor } from './use-steps-editor'

/** Steps change places, blocks go from step to step, and tiles become blocks where they are dropped. */
export function useStepsDrag({ steps, setSteps, addBlock, tick }: StepsEditor) {
  const [dragged, setDragged] = useState<UniqueIdentifier>()
  const still = useReducedMotion()
  // What is under the pointer may be a column or a block in it; both lead to the step.
  const stepAt = (id?: UniqueIdentifier) =>
    steps.find(step => step.id === columnIn(id)) ?? findBlock(steps, String(id))?.step
  const tile = kindOfTile(dragged) as BlockKind | undefined

  const dragging: DndContextProps = {
    sensors: useSortSensors(6),
    collisionDetection: boardCollision,
    accessibility: {
      announcements: announcements(id => {
        const found = findBlock(steps, String(id))
        return found ? labelOf(found.block) : stepAt(id)?.t || 'the block'
      }),
    },
    onDragStart: ({ active }) => setDragged(active.id),
    onDragCancel: () => setDragged(undefined),
    // a block enters another step as soon as it is over it
    onDragOver({ active, over }) {
      const from = findBlock(steps, String(active.id))?.step
      const to = stepAt(over?.id)
      // Both steps come from the same array, so comparing references is enough. Order within one
      // step waits for the drop, and a live call is skipped.
      if (from && to && from !== to && !isCallStep(to))
        setSteps(moveBlock(steps, String(active.id), to, String(over?.id)))
    },
    onDragEnd({ active, over }) {
      setDragged(undefined)
      const to = stepAt(over?.id)
      if (!over || !to) return
      // If the tile lands on a column rather than a block, no block has that id and the new one
      // goes to the end. addBlock itself turns down live calls.
      if (tile) return void addBlock(tile, to, String(over.id))
      const moved = columnIn(active.id)
      // No column id means a block was carried. It may have entered this step while hovering, so
      // what remains is its place there.
      if (!moved) {
        if (isCallStep(to)) return
        setSteps(moveBlock(steps, String(active.id), to, String(over.id)))
        return tick('drag')
      }
      const from = steps.findIndex(({ id }) => id === moved)
      // A column may be dropped on a block of another step; stepAt has already turned that into
      // the step whose place it takes.
      if (from !== steps.indexOf(to)) setSteps(arrayMove(steps, from, steps.indexOf(to)))
    },
  }
  return {
    dragging,
    isDraggingBlock: Boolean(dragged && !columnIn(dragged)),
    lifted: {
      tile,
      block: findBlock(steps, String(dragged))?.block,
      step: steps.find(({ id }) => id === columnIn(dragged)),
    },
    dropAnimation: still ? null : DROP,
  }
}
