/*
 * Handles dragging in the builder, where lessons, blocks and palette tiles share one drag context
 * and are told apart by their ids. collisionDetection picks the target first; onDragEnd then reads
 * both ids and turns them into a change of lessons, a change of blocks or a new block. The dragged
 * id is the one piece of state kept here, and lookOf makes from it what the overlay shows and what
 * is announced.
 */
import {
  type CollisionDetection,
  closestCenter,
  type DndContextProps,
  pointerWithin,
  type UniqueIdentifier,
} from '@dnd-kit/core'
import { arrayMove } from '@dnd-kit/sortable'
import { useReducedMotion } from 'motion/react'
import { useState } from 'react'
import { toast } from 'sonner'
import { type BlockType, blockSummary } from '../../../model/training/blocks'
import { announcements, DROP, useSortSensors } from '../../ui/sorting'
import { KindIcon, kindOfTile, type PaletteKind } from '../../ui/workplace/palette'
import { blockLook } from '../blocks/library'
import { moveBlock, moveToLesson } from './move-blocks'
import type { CourseBuilder } from './use-course-builder'

/**
 * Lesson ids carry this prefix while dragged or dropped on, so droppables and draggables for
 * lessons have to get their ids from lessonDragId. Without it a lesson would be taken for a block.
 */
const LESSON = 'l:'
export const lessonDragId = (lesson: string) => LESSON + lesson
/**
 * 'l:x1' gives 'x1'; a block, a tile or a missing id gives undefined.
 */
const lessonIn = (id?: UniqueIdentifier) =>
  String(id).startsWith(LESSON) ? String(id).slice(LESSON.length) : undefined

/** Where a lesson's blocks lie. */
export const CANVAS = 'canvas'

/** Lessons change places, blocks go within their lesson or to another, and tiles become blocks where they are dropped. */
export function useBuilderDrag({ course, lesson, change, setBlocks, addBlock }: CourseBuilder) {
  const [dragged, setDragged] = useState<UniqueIdentifier>()
  const still = useReducedMotion()

  const lookOf = (id?: UniqueIdentifier): { look?: PaletteKind; text: string } | undefined => {
    const tile = kindOfTile(id) as BlockType | undefined
    if (tile) return { look: blockLook({ type: tile }), text: blockLook({ type: tile }).label }
    const block = course.blocks.find(one => one.id === id)
    if (block) return { look: blockLook(block), text: blockSummary(block).text }
    const own = course.lessons.find(one => one.id === lessonIn(id))
    return own && { text: own.t || 'Untitled lesson' }
  }

  const dragging: DndContextProps = {
    sensors: useSortSensors(6),
    collisionDetection,
    accessibility: { announcements: announcements(id => lookOf(id)?.text ?? 'the lesson') },
    onDragStart: ({ active }) => setDragged(active.id),
    onDragCancel: () => setDragged(undefined),
    onDragEnd({ active, over }) {
      setDragged(undefined)
      if (!over) return
      const toLesson = lessonIn(over.id)
      const tile = kindOfTile(active.id) as BlockType | undefined
      // The drop target is passed on as the block to go before. A lesson's id or the canvas
      // matches no block, so insertBlock then puts the new one at the end.
      if (tile) return addBlock(tile, toLesson ?? lesson.id, String(over.id))
      const moved = lessonIn(active.id)
      if (moved) {
        // With lessons A, B, C, dropping A on C moves index 0 to 2 and gives B, C, A.
        const placeOf = (id?: string) => course.lessons.findIndex(one => one.id === id)
        return toLesson && toLesson !== moved
          ? change({ lessons: arrayMove(course.lessons, placeOf(moved), placeOf(toLesson)) })
          : undefined
      }
      const block = course.blocks.find(({ id }) => id === active.id)
      if (!toLesson)
        return active.id === over.id
          ? undefined
          : setBlocks(blocks => moveBlock(blocks, String(active.id), String(over.id)))
      // Dropped on the lesson it is already in, a block keeps its place and no message appears.
      if (!block || block.lesson === toLesson) return
      setBlocks(blocks => moveToLesson(blocks, block.id, toLesson))
      toast(`Moved to “${course.lessons.find(({ id }) => id === toLesson)?.t || 'lesson'}”`)
    },
  }
  return { dragging, lifted: lookOf(dragged), dropAnimation: still ? null : DROP }
}

/** Lessons are dropped among lessons; a block under the pointer goes before the lesson that holds it. */
const collisionDetection: CollisionDetection = args => {
  const isLesson = lessonIn(args.active.id) !== undefined
  const found = isLesson ? [] : pointerWithin(args)
  // Blocks lie on the canvas, so the pointer is often within both. The block wins, and the canvas
  // counts when it is the sole hit.
  const exact = found.filter(({ id }) => id !== CANVAS)
  if (exact.length || found.length) return exact.length ? exact : found
  return closestCenter({
    ...args,
    droppableContainers: args.droppableContainers.filter(
      ({ id }) => id !== CANVAS && (lessonIn(id) !== undefined) === isLesson,
    ),
  })
}

export const Lifted = ({ look, text }: { look?: PaletteKind; text: string }) => (
  <div className="flex w-72 items-center gap-3 rounded-lg border border-line bg-card p-3 shadow-float">
    {look && <KindIcon {...look} />}
    <span className="truncate font-medium text-sm">{text}</span>
  </div>
)
