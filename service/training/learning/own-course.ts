import { lockedLessons } from '../../../model/training/lessons'
import { isClosed } from '../../../model/training/progress'
import type { ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { type CourseEdition, editionOf } from '../courses/courses'
import { Assignments } from '../giving/assignments'
import { askedBlocks } from './asked'
import { workOf } from './work'

export type CourseRun = ReturnType<typeof courseRun>

/** A given course with what its learner did in it so far. */
export function courseRun(call: ReadCall, id: string) {
  const assignment = call.records(Assignments).need(id)
  const edition = editionOf(call, assignment.course, assignment.version)
  const work = withoutGone(workOf(call, id), edition)
  return {
    assignment,
    edition,
    work,
    blocks: askedBlocks(edition, id, work),
    locked: lockedLessons(edition.lessons, edition.blocks, work.lessons),
  }
}

/** A fix took an answer away that they had picked: the question is theirs to answer again, unless its lesson was passed. */
function withoutGone(work: ReturnType<typeof workOf>, { blocks }: Pick<CourseEdition, 'blocks'>) {
  const gone = blocks.flatMap(({ id, lesson, data: { options = [] } }) => {
    const picks = work.lessons[lesson]?.passed ? [] : (work.answers[id]?.picks ?? [])
    return picks.every(pick => options.some(option => option.id === pick)) ? [] : id
  })
  if (!gone.length) return work
  const left = Object.entries(work.answers).filter(([part]) => !gone.includes(part))
  return { ...work, answers: Object.fromEntries(left) }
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
