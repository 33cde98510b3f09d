import { sumOf } from '../numbers'
import { BLOCK_KINDS, blockType, type CourseBlock } from './blocks'
import type { CourseLesson } from './course'

/** What a lesson came to, as far as it opens others. */
interface LessonResult {
  passed?: boolean
  status?: string
}

type InLesson = Pick<CourseBlock, 'lesson' | 'type'>

export const familyOf = ({ type }: Pick<CourseBlock, 'type'>) => BLOCK_KINDS[blockType(type)].family
export const isAutoMarked = (block: Pick<CourseBlock, 'type'>) => familyOf(block) === 'check'
export const isPersonScored = (block: Pick<CourseBlock, 'type'>) => familyOf(block) === 'judge'
export const isMock = ({ type }: Pick<CourseBlock, 'type'>) => blockType(type) === 'mock'
export const isRequired = ({ data }: Pick<CourseBlock, 'data'>) => data.required !== false

export const blocksOf = <Block extends InLesson>(blocks: readonly Block[], lesson: string) =>
  blocks.filter(block => block.lesson === lesson)

/** One that people score by itself, before the course is sent in. */
export const isScoredLesson = ({ id, test, lock, rules }: CourseLesson, blocks: readonly InLesson[]) =>
  !test &&
  Boolean(lock || (rules && Object.keys(rules).length)) &&
  blocksOf(blocks, id).some(block => isPersonScored(block) && !isMock(block))

/** The lessons that may not be opened yet: the same rule for the service and for previews. */
export function lockedLessons(
  lessons: readonly CourseLesson[],
  blocks: readonly InLesson[],
  results: Record<string, LessonResult | undefined>,
) {
  let isClosed = false
  return lessons.flatMap(lesson => {
    const { id, requires = [] } = lesson
    if (isClosed || requires.some(other => !results[other]?.passed)) return id
    isClosed = closesTheWay(lesson, blocks, results[id])
    return []
  })
}

function closesTheWay(lesson: CourseLesson, blocks: readonly InLesson[], result: LessonResult = {}) {
  if (result.passed) return false
  if (lesson.test) return true
  if (!isScoredLesson(lesson, blocks)) return false
  return lesson.lock === 'passed' || (lesson.lock === 'submitted' && result.status !== 'submitted')
}

/** How long it takes, roughly. */
export const courseMinutes = (blocks: readonly Pick<CourseBlock, 'type' | 'data'>[]) =>
  sumOf(blocks, ({ type, data }) => {
    const kind = blockType(type)
    if (kind === 'reading') return data.minutes || 2
    return kind === 'youtube' ? 4 : 1
  })
