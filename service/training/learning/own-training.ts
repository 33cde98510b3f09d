/*
 * Puts together the caller's plan, their courses and the number of things waiting for their
 * judgement. ownTraining adds that number to ownLearning, which can also be had without it. The
 * courses here carry no progress, so the edition is enough and no courseRun is built.
 */
import type { CourseAssignment, OwnLearning, OwnTraining } from '../../../model/training/methods'
import { ownPlan, stepsToReview } from '../../journeys'
import type { ReadCall } from '../../kernel/call'
import { editionOf } from '../courses/courses'
import { Assignments } from '../giving/assignments'
import { reviewQueue } from '../scoring/review-queue'

export const ownTraining = (call: ReadCall): OwnTraining => ({
  ...ownLearning(call),
  reviewCount: countToReview(call),
})

/** Answers and steps that wait for the caller's judgement. */
export const countToReview = (call: ReadCall) => reviewQueue(call).length + stepsToReview(call).length

export const ownLearning = (call: ReadCall): OwnLearning => ({
  ...ownPlan(call),
  assignments: ownCourses(call),
})

/** What is due first stands first, and what is passed last. */
export const ownCourses = (call: ReadCall): CourseAssignment[] =>
  call
    .records(Assignments)
    .find({ person: call.me.id, removedAt: '' })
    .map(({ id, course: courseId, version, status, due, score, fromPlan }) => {
      const { title, kind } = editionOf(call, courseId, version)
      return {
        ...{ id, courseId, course: title, kind, status, due, score },
        ...(fromPlan && { planTask: true as const }),
      }
    })
    .sort((one, other) => urgency(one).localeCompare(urgency(other)))

/**
 * The key sorts as text: an open course without a due day gets '09999', and a passed one starts
 * with '1', so it comes after every open one whatever its due day.
 */
const urgency = ({ status, due }: CourseAssignment) => `${Number(status === 'Passed')}${due || '9999'}`
