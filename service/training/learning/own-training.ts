import type { CourseAssignment, OwnTraining } from '../../../model/training/methods'
import type { ReadCall } from '../../kernel/call'
import { editionOf } from '../courses/courses'
import { Assignments } from '../giving/assignments'
import { reviewQueue } from '../scoring/review-queue'

export const ownTraining = (call: ReadCall): OwnTraining => ({
  assignments: ownCourses(call),
  reviewCount: reviewQueue(call).length,
})

/** What is due first stands first. */
export const ownCourses = (call: ReadCall): CourseAssignment[] =>
  call
    .records(Assignments)
    .find({ person: call.me.id, removedAt: '' })
    .map(({ id, course: courseId, version, status, due, score }) => {
      const { title, kind } = editionOf(call, courseId, version)
      return { id, courseId, course: title, kind, status, due, score }
    })
    .sort((one, other) => (one.due || '9999').localeCompare(other.due || '9999'))
