import {
  type CollisionDetection,
  closestCenter,
  closestCorners,
  type DndContextProps,
  pointerWithin,
  type UniqueIdentifier,
} from '@dnd-kit/core'
import { arrayMove } from '@dnd-kit/sortable'
import { useReducedMotion } from 'motion/react'
import { useState } from 'react'
import { type BlockKind, isCallStep } from '../../../../model/hiring/steps'
import { kindOfTile } from '../../../ui/palette'
import { announcements, useSortSensors } from '../../../ui/sorting'
import { DROP } from '../drop'
import { findBlock, moveBlock } from './move-steps'
import { labelOf } from './new-step'
import type { StepsEditor } from './use-steps-editor'

const STEP = 's:'
/** Of a whole column; its blocks go by their own ids. */
export const columnId = (step: string) => STEP + step
const stepIn = (id?: UniqueIdentifier) =>
  String(id).startsWith(STEP) ? String(id).slice(STEP.length) : undefined

/** Steps change places, blocks go from step to step, and tiles become blocks where they are dropped. */
export function useStepsDrag({ steps, setSteps, addBlock, tick }: StepsEditor) {
  const [dragged, setDragged] = useState<UniqueIdentifier>()
  const still = useReducedMotion()
  const stepAt = (id?: UniqueIdentifier) =>
    steps.find(step => step.id === stepIn(id)) ?? findBlock(steps, String(id))?.step
  const tile = kindOfTile(dragged) as BlockKind | undefined

  const dragging: DndContextProps = {
    sensors: useSortSensors(6),
    collisionDetection,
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
      if (from && to && from !== to && !isCallStep(to))
        setSteps(moveBlock(steps, String(active.id), to, String(over?.id)))
    },
    onDragEnd({ active, over }) {
      setDragged(undefined)
      const to = stepAt(over?.id)
      if (!over || !to) return
      if (tile) return void addBlock(tile, to, String(over.id))
      const moved = stepIn(active.id)
      if (!moved) {
        if (isCallStep(to)) return
        setSteps(moveBlock(steps, String(active.id), to, String(over.id)))
        return tick('drag')
      }
      const from = steps.findIndex(({ id }) => id === moved)
      if (from !== steps.indexOf(to)) setSteps(arrayMove(steps, from, steps.indexOf(to)))
    },
  }
  return {
    dragging,
    isDraggingBlock: Boolean(dragged && !stepIn(dragged)),
    lifted: {
      tile,
      block: findBlock(steps, String(dragged))?.block,
      step: steps.find(({ id }) => id === stepIn(dragged)),
    },
    dropAnimation: still ? null : DROP,
  }
}

/** Columns alone count for a column; else a block under the pointer goes before the column that holds it. */
const collisionDetection: CollisionDetection = args => {
  if (stepIn(args.active.id))
    return closestCenter({
      ...args,
      droppableContainers: args.droppableContainers.filter(({ id }) => stepIn(id)),
    })
  const under = pointerWithin(args)
  const blocks = under.filter(({ id }) => !stepIn(id))
  if (blocks.length) return blocks
  return under.length ? under : closestCorners(args)
}
