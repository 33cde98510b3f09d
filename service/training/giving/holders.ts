/*
 * Lists who holds a course and lets somebody other than the holder move the due day, grant another
 * try or take the course back. Those three changes first load the assignment through theirs, which
 * refuses a removed one and the caller's own. usedUp works out where a holder is out of tries: the
 * list shows its result as coaching, and grantTry accepts only a lesson that it names, so both
 * follow one rule. Taking a course back sets removedAt and keeps the record.
 */
import { dayMonthShort } from '../../../model/dates'
import { compareNames } from '../../../model/names'
import type { CourseHolder } from '../../../model/training/methods'
import { GIVES_COURSES } from '../../../model/training/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Courses, editionOf } from '../courses/courses'
import { courseRun } from '../learning/own-course'
import { saveWork } from '../learning/save-work'
import { NO_RUN, workOf } from '../learning/work'
import { stopAsking } from '../scoring/ask-to-score'
import { ToScore } from '../scoring/course-reviews'
import { linkToCourse } from '../scoring/tell'
import { type Assignment, Assignments } from './assignments'

/** Names the course itself where a lesson is named. */
const WHOLE_COURSE = 'course'

/**
 * The rows come back as the id followed by these fields, and courseHolders takes them apart by
 * position. A field added, dropped or moved here has to change there too.
 */
const SHOWN = [
  'person',
  'version',
  'status',
  'score',
  'due',
  'assignedBy',
  'attempts',
  'startedAt',
  'certificate',
  'fromPlan',
] as const

/** Who has a course, as far as the caller answers for them. */
export function courseHolders(call: ReadCall, course: string): CourseHolder[] {
  call.seen(Courses).need(course)
  const { nameOf } = everyone(call)
  const gives = hasRight(call, GIVES_COURSES)
  return call
    .seen(Assignments)
    .pick({ course, removedAt: '' }, SHOWN)
    .map(
      ([id, person, version, status, score, due, assignedBy, attempts, startedAt, certificate, fromPlan]) => {
        // Nobody gets these for their own row, in line with the refusal in theirs.
        const mayChange = gives && person !== call.me.id
        // one by one: to spread them takes ten times as long, which tells among thousands
        return {
          id,
          person,
          name: nameOf(person),
          status,
          score,
          due,
          attempts,
          startedAt,
          certificate,
          fromPlan: fromPlan === true,
          assignedBy: nameOf(assignedBy),
          canGrant: mayChange,
          canChange: mayChange,
          coaching: status === 'Passed' ? [] : usedUp(call, { id, course, version, status }),
        }
      },
    )
    .sort((one, other) => compareNames(one.name, other.name))
}

/**
 * Lessons that need coaching come first; the course's own status counts only where there are none.
 * With two such lessons in a course at 'Needs coaching', the two lessons come back and
 * WHOLE_COURSE doesn't.
 */
function usedUp(
  call: ReadCall,
  { id, course, version, status }: Pick<Rec<Assignment>, 'id' | 'course' | 'version' | 'status'>,
) {
  const { lessons, title } = editionOf(call, course, version)
  const work = workOf(call, id)
  const inNeed = lessons.filter(lesson => work.lessons[lesson.id]?.status === 'needs coaching')
  if (!inNeed.length) return status === 'Needs coaching' ? [{ lessonId: WHOLE_COURSE, t: title }] : []
  return inNeed.map(({ id: lessonId, t }) => ({ lessonId, t: t || 'Untitled lesson' }))
}

/** Somebody else's course, for whoever answers for them. */
function theirs(call: ReadCall, id: string) {
  const assignment = call.seen(Assignments).need(id)
  if (assignment.removedAt) refuse('They don’t have this course any more.', 'stale')
  if (assignment.person === call.me.id) refuse('Ask your own manager about your course.', 'forbidden')
  return assignment
}

/**
 * An empty due clears the day, and the message then says so instead of formatting a date.
 */
export function changeDueDay(call: ChangeCall, id: string, due: string) {
  const assignment = theirs(call, id)
  call.records(Assignments).change(id, { due })
  tellHolder(call, assignment, title =>
    due ? `${title} is now due ${dayMonthShort(due)}` : `${title} has no due day any more`,
  )
  return { due }
}

/** They had used all their tries, and somebody talked it through with them. */
export function grantTry(call: ChangeCall, id: string, lesson: string, note: string) {
  const assignment = theirs(call, id)
  // A grant moves the status away from needing coaching, so a second grant for the same lesson
  // ends here and doesn't add another try.
  if (!usedUp(call, assignment).some(({ lessonId }) => lessonId === lesson))
    refuse('They still have tries left.', 'stale')
  if (lesson === WHOLE_COURSE)
    call
      .records(Assignments)
      .change(id, { extra: assignment.extra + 1, status: 'Failed', cooldownUntil: '', note })
  else {
    // ownRun would refuse, as the caller is never the holder here.
    const run = courseRun(call, id)
    const before = run.work.lessons[lesson] ?? NO_RUN
    // The tries stay counted and the allowance grows: with 3 allowed and 3 used, raising extra
    // from 0 to 1 leaves one.
    saveWork(call, run, {
      lessons: {
        ...run.work.lessons,
        [lesson]: { ...before, extra: before.extra + 1, status: 'failed', cooldownUntil: '', note },
      },
    })
    // With no lesson left in need, usedUp falls back to the course's status, so a course still at
    // 'Needs coaching' would be listed as a whole.
    call.records(Assignments).change(id, { status: 'In progress' })
  }
  tellHolder(call, assignment, title => `You have one more try of ${title}: ${note}`)
}

/** Leaves their learning and their reminders; what they did stays with the record, and they can be given it anew. */
export function takeBackCourse(call: ChangeCall, id: string) {
  theirs(call, id)
  stopCourse(call, id)
}

/**
 * Checks nothing about the caller: takeBackCourse goes through theirs first, while letGoOfCourses
 * calls this directly for plan courses that weren't begun.
 */
export function stopCourse(call: ChangeCall, id: string) {
  call.records(Assignments).change(id, { removedAt: call.now.toISOString() })
  for (const { id: key } of call.records(ToScore).find({ assignment: id })) stopAsking(call, key)
}

function tellHolder(call: ChangeCall, assignment: Rec<Assignment>, text: (title: string) => string) {
  const { person, course, version } = assignment
  notify(call, {
    ...{ to: person, kind: 'assigned', event: 'training.given' },
    ...{ text: text(editionOf(call, course, version).title), link: linkToCourse(assignment) },
  })
}
