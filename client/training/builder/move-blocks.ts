import { arrayMove } from '@dnd-kit/sortable'
import type { CourseBlock } from '../../../model/training/blocks'

/** Before another block of its lesson, else at the lesson's end. */
export function insertBlock(blocks: CourseBlock[], block: CourseBlock, before = '') {
  const at = blocks.findIndex(({ id, lesson }) => id === before && lesson === block.lesson)
  return blocks.toSpliced(at < 0 ? blocks.length : at, 0, block)
}

/** To the place of another block of its lesson; those between them make room. */
export function moveBlock(blocks: CourseBlock[], id: string, over: string) {
  const [from, to] = [id, over].map(one => blocks.findIndex(block => block.id === one)) as [number, number]
  const isOneLesson = blocks[from]?.lesson === blocks[to]?.lesson
  return from >= 0 && to >= 0 && isOneLesson ? arrayMove(blocks, from, to) : blocks
}

export const moveToLesson = (blocks: CourseBlock[], id: string, lesson: string) => {
  const block = blocks.find(one => one.id === id)
  if (!block || block.lesson === lesson) return blocks
  return [...blocks.filter(one => one !== block), { ...block, lesson }]
}
