/*
 * Turns a course and what the learner has done into the data the player draws: the path of
 * lessons, the points, short part titles and due times. The functions keep no state; whether a
 * part is done or a lesson passed is asked through callbacks, so saved progress and a preview
 * share the same rules.
 */
import { sumOf } from '../../../model/numbers'
import { blockType, type CourseBlock } from '../../../model/training/blocks'
import type { Course, CourseLesson } from '../../../model/training/course'
import { blocksOf, isScoredLesson } from '../../../model/training/lessons'

/** What the player calls each kind, and what it is worth. */
const PLAYER_BLOCK_KINDS = {
  reading: { label: 'Read', points: 10 },
  youtube: { label: 'Watch', points: 10 },
  file: { label: 'Open', points: 10 },
  quiz: { label: 'Question', points: 20 },
  scenario: { label: 'Customer scenario', points: 20 },
  written: { label: 'Write your answer', points: 30 },
  voice: { label: 'Record your answer', points: 30 },
  mock: { label: 'Mock call', points: 30 },
}
export const TEST_BONUS_POINTS = 50
/**
 * blockType turns the stored type into a key of the table above, so a new kind needs an entry
 * there.
 */
export const playerKindOf = ({ type }: Pick<CourseBlock, 'type'>) => PLAYER_BLOCK_KINDS[blockType(type)]

export interface PathLesson extends CourseLesson {
  /** its place among all lessons, from 0 */
  place: number
  parts: CourseBlock[]
  isScored: boolean
  /**
   * Its id is among the locked ones; a shut lesson still stands on the path.
   */
  isShut: boolean
  /** parts done */
  count: number
  /** nothing is left, and what it had to pass is passed: its badge is earned */
  isDone: boolean
}

interface PathAsked {
  isPartDone(part: string): boolean
  hasPassed(lesson: string): boolean
  locked: string[]
}

/** The lessons that have parts, as the learner walks them. */
export const coursePath = (
  { lessons, blocks }: Pick<Course, 'lessons' | 'blocks'>,
  { isPartDone, hasPassed, locked }: PathAsked,
): PathLesson[] =>
  lessons.flatMap((lesson, place) => {
    const parts = blocksOf(blocks, lesson.id)
    // Leaves the lesson out, but place keeps its index among all lessons: if lesson 1 has no
    // parts, the path goes from place 0 to place 2.
    if (!parts.length) return []
    const count = parts.filter(({ id }) => isPartDone(id)).length
    const isScored = isScoredLesson(lesson, blocks)
    // A lesson with neither a test nor scored parts is done by its parts alone; the others need a
    // pass as well.
    const isDone = count === parts.length && (!(lesson.test || isScored) || hasPassed(lesson.id))
    return { ...lesson, place, parts, isScored, isShut: locked.includes(lesson.id), count, isDone }
  })

export function coursePoints(
  { lessons, blocks }: Pick<Course, 'lessons' | 'blocks'>,
  { isPartDone, hasPassed }: Omit<PathAsked, 'locked'>,
) {
  // The bonus goes with tests; passing a lesson that is just scored adds none.
  const tests = lessons.filter(({ test }) => test)
  // A question (20), a written part (30) and one test (50) make 100.
  const worth = (parts: CourseBlock[], passed: CourseLesson[]) =>
    sumOf(parts, part => playerKindOf(part).points) + passed.length * TEST_BONUS_POINTS
  return {
    total: worth(blocks, tests),
    earned: worth(
      blocks.filter(({ id }) => isPartDone(id)),
      tests.filter(({ id }) => hasPassed(id)),
    ),
  }
}

const TITLE = 48

/** A part in a few words, for the path. */
export function blockTitle({ type, data: { q, t, name } }: CourseBlock) {
  const text = (q || t || name || '').trim().replaceAll(/\s+/g, ' ')
  const kind = blockType(type)
  // Takes the first sentence, cut to 48 characters. Text that starts with a full stop leaves
  // nothing, and so falls back to the fixed word.
  if (kind === 'reading') return text.split(/[.!?]/, 1)[0]?.slice(0, TITLE) || 'Reading'
  if (kind === 'youtube') return q || 'Video'
  return text.slice(0, TITLE) || PLAYER_BLOCK_KINDS[kind].label
}

/** "by Sun 5 Jan, 3:30 pm"; today only the time. */
export function dueByLabel(at: string, now = new Date()) {
  // Callers rely on the empty result to leave out the time or to put another word in its place.
  if (!at) return ''
  const time = new Date(at)
  // Days are compared in the device's own time zone. The comma that may follow the weekday is
  // removed, so that the one before the time stands alone.
  const day =
    time.toDateString() === now.toDateString()
      ? ''
      : `${time.toLocaleDateString('en-GB', { weekday: 'short', day: 'numeric', month: 'short' }).replace(',', '')}, `
  return `by ${day}${time.toLocaleTimeString('en-GB', { hour: 'numeric', minute: '2-digit', hour12: true })}`
}
