import { lockedLessons } from '../../../model/training/lessons'
import { isClosed } from '../../../model/training/progress'
import type { ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { editionOf } from '../courses/courses'
import { Assignments } from '../giving/assignments'
import { askedBlocks } from './asked'
import { workOf } from './work'

export type CourseRun = ReturnType<typeof courseRun>

/** A given course with what its learner did in it so far. */
export function courseRun(call: ReadCall, id: string) {
  const assignment = call.records(Assignments).need(id)
  const edition = editionOf(call, assignment.course, assignment.version)
  const work = workOf(call, id)
  return {
    assignment,
    edition,
    work,
    blocks: askedBlocks(edition, id, work),
    locked: lockedLessons(edition.lessons, edition.blocks, work.lessons),
  }
}

/** The caller's own; nobody takes a course for somebody else. */
export function ownRun(call: ReadCall, id: string) {
  const { person, removedAt } = call.records(Assignments).need(id)
  return person === call.me.id && !removedAt ? courseRun(call, id) : refuseUnseen()
}

/** The same while it can be worked on. */
export function openRun(call: ReadCall, id: string) {
  const run = ownRun(call, id)
  if (isClosed(run.assignment.status))
    refuse('This course is closed: it was sent in, or its tries are used up.', 'closed')
  return run
}
