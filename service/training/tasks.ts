import { dayOfMoment } from '../../model/dates'
import type { MyWorkTask } from '../../model/projects/my-work'
import { isClosed } from '../../model/training/progress'
import { IN_TRAINING } from '../../model/training/rights'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import { ownCourses } from './learning/own-training'
import { reviewQueue } from './scoring/review-queue'

/** The courses that the caller is to take, and the answers that wait for their score. */
export function trainingTasks(call: ReadCall): MyWorkTask[] {
  if (!hasRight(call, IN_TRAINING)) return []
  const courses = ownCourses(call)
    // the step of the plan that gave it is listed already
    .filter(({ status, planTask }) => !isClosed(status) && !planTask)
    .map(({ id, courseId, course, due, status }) => ({
      ...{ id, title: course, due, status: status === 'Assigned' ? 'Course' : status },
      ...{ page: 'training.course', params: { id: courseId, a: id } },
    }))
  const reviews = reviewQueue(call).map(({ id, lesson, name, title, expectedBy }) => ({
    id: `${id} ${lesson}`,
    title: `Score ${name}: ${title}`,
    due: dayOfMoment(expectedBy),
    status: 'Review',
    ...{ page: 'training.reviews', params: {} },
  }))
  return [...courses, ...reviews].map(task => ({ ...task, source: 'onboarding', when: '' }))
}
