import type { OwnTraining } from '../../../model/training/methods'
import { ownPlan, stepsToReview } from '../../journeys'
import type { ReadCall } from '../../kernel/call'
import { editionOf } from '../courses/courses'
import { Assignments } from '../giving/assignments'
import { reviewQueue } from '../scoring/review-queue'

/** What is due first stands first. */
export const ownTraining = (call: ReadCall): OwnTraining => ({
  ...ownPlan(call),
  assignments: call
    .records(Assignments)
    .find({ person: call.me.id, removedAt: '' })
    .map(({ id, course: courseId, version, status, due, score, fromPlan }) => {
      const { title, kind } = editionOf(call, courseId, version)
      return {
        id,
        courseId,
        course: title,
        kind,
        status,
        due,
        score,
        ...(fromPlan && { planTask: true as const }),
      }
    })
    .sort((one, other) => (one.due || '9999').localeCompare(other.due || '9999')),
  reviewCount: reviewQueue(call).length + stepsToReview(call).length,
})
