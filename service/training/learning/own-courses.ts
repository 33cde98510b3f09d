/*
 * Lists the caller's courses that weren't taken back, with title, length and share done, by due
 * day and with undated ones last. Each needs its full courseRun, as the share counts the parts
 * drawn for this learner.
 */
import { percentOf } from '../../../model/numbers'
import { courseMinutes } from '../../../model/training/lessons'
import type { OwnCourse } from '../../../model/training/methods'
import type { ReadCall } from '../../kernel/call'
import { Assignments } from '../giving/assignments'
import { courseRun } from './own-course'

/** What the caller was given to learn; what is due first stands first. */
export const ownCourses = (call: ReadCall): OwnCourse[] =>
  call
    .records(Assignments)
    .find({ person: call.me.id, removedAt: '' })
    .map(({ id }) => {
      const { assignment, edition, blocks, work } = courseRun(call, id)
      const { course, status, due, score, certificate } = assignment
      // A passed course shows 100 even with optional parts left out. Before that, 3 answered parts
      // of 12 make a quarter.
      return {
        ...{ id, courseId: course, title: edition.title, kind: edition.kind, status, due, score },
        done:
          status === 'Passed'
            ? 100
            : percentOf(blocks.filter(one => work.answers[one.id]).length, blocks.length),
        ...{ minutes: courseMinutes(blocks), cert: certificate },
      }
    })
    .sort((one, other) => (one.due || '9999').localeCompare(other.due || '9999'))
