/*
 * Picks the one line that tells how a lesson stands. The first check that matches wins, so their
 * order is part of the meaning.
 */
import type { CourseLesson } from '../../../model/training/course'
import type { LessonState } from '../../../model/training/progress'
import { plural } from '../../../model/words'
import { dueByLabel, type PathLesson } from './path'

/** How a lesson stands, in a line under its title. */
export function lessonStatusLine(lesson: PathLesson, lessons: CourseLesson[], state?: LessonState) {
  const { isShut, isDone, isScored, test, requires = [], count, parts } = lesson
  if (isShut) {
    // Titles follow the order of the course, and a required id that no lesson has is passed over.
    const titles = lessons.flatMap(({ id, t }) => (requires.includes(id) ? t || 'Untitled lesson' : []))
    return titles.length ? `Opens after ${titles.join(', ')}` : 'Opens when the lesson before it passes'
  }
  // Comes before isDone, so a lesson under review says that it waits, whatever isDone holds.
  if (state?.status === 'submitted') return `Waiting for review ${dueByLabel(state.expectedBy)}`
  if (state?.status === 'needs coaching') return 'Tries used up · your manager will help'
  if (isDone) return 'Badge earned'
  if (state?.status === 'sent back' || state?.status === 'failed')
    return `Try again${triesText(state.triesLeft)}`
  if (test) return `Test · ${test.passMark}% to pass`
  return isScored ? 'Scored by your reviewer' : `${count} of ${parts.length} done`
}

/**
 * Only undefined means that there is no limit to tell; 0 is still written out.
 */
const triesText = (left?: number) => (left === undefined ? '' : ` · ${plural(left, 'try', 'tries')} left`)
