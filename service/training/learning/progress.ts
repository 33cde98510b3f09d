/*
 * Builds what a learner sees of a course: the course as drawn for them, and how far they are in
 * it. ownCourse goes through ownRun, which refuses a course that is somebody else's or was taken
 * back; viewOf and progressOf take a finished run and leave that check to their caller. Answers
 * are stored with option ids and turned back here into places in the order now shown, which the
 * keys use too.
 */
import type { CourseLesson, CourseRules } from '../../../model/training/course'
import { isScoredLesson } from '../../../model/training/lessons'
import type { CourseProgress, CourseView, LessonState, PartAnswer } from '../../../model/training/progress'
import type { ReadCall } from '../../kernel/call'
import { linkTo } from '../../kernel/files/file-links'
import { Files } from '../../kernel/files/stored-file'
import { everyone } from '../../people'
import { learnerCourse } from '../courses/course-view'
import { CourseReviews } from '../scoring/course-reviews'
import { type CourseRun, ownRun } from './own-course'
import { NO_RUN, type StoredPartAnswer } from './work'

/** Somebody's own course with how far they are. */
export const ownCourse = (call: ReadCall, id: string): CourseView => viewOf(call, ownRun(call, id))

export const viewOf = (call: ReadCall, run: CourseRun) => ({
  course: learnerCourse(run.assignment.course, run.edition, run.blocks),
  progress: progressOf(call, run),
})

export function progressOf(call: ReadCall, run: CourseRun): CourseProgress {
  const { assignment, work, blocks, locked } = run
  const { id, status, score, attempts, note, certificate } = assignment
  return {
    assignment: { id, status, score, attempts, note },
    answers: Object.fromEntries(
      blocks.flatMap(({ id, data }) => {
        // Only the parts of the current draw are shown; an answer to a question that isn't among
        // them is left out.
        const stored = work.answers[id]
        return stored ? [[id, { answer: shownAnswer(call, stored, data.options), at: stored.at }]] : []
      }),
    ),
    keys: keysOf(run),
    checkpoints: Object.fromEntries(
      Object.entries(work.lessons).map(([lesson, { passed, score, tries, at, status }]) => [
        lesson,
        { passed, score, tries, at, status },
      ]),
    ),
    locked,
    lessons: run.edition.lessons.map(lesson => lessonState(run, lesson)),
    mocks: work.mocks,
    reviews: call
      .records(CourseReviews)
      .find({ assignment: id }, { by: 'at' })
      .map(({ id, reviewer, note, well, change }) => ({
        ...{ id, reviewer: everyone(call).nameOf(reviewer) },
        note: [well, change, note].filter(Boolean).join(' · '),
      })),
    cert: certificate,
  }
}

/**
 * Turns the ids that answerPart stored back into places: picks b and c, with options now c, a, b,
 * become 0 and 2. An id without an option yields no place. The time is taken out of the rest, as
 * progressOf puts it beside the answer.
 */
function shownAnswer(
  call: ReadCall,
  { picks, file, at: _at, ...rest }: StoredPartAnswer,
  options: { id?: string }[] = [],
): PartAnswer {
  // Without a stored file the answer simply has no url.
  const stored = file && call.records(Files).get(file)
  return {
    ...rest,
    ...(picks && { picks: options.flatMap(({ id = '' }, place) => (picks.includes(id) ? place : [])) }),
    ...(stored && { url: linkTo(call, stored).url }),
  }
}

/** Of what isn't in a test, once the course was sent in. */
function keysOf({ assignment, edition, blocks }: CourseRun): CourseProgress['keys'] {
  // attempts grows when the course is sent in, so at 0 the right answers are held back.
  if (!assignment.attempts) return {}
  const tests = new Set(edition.lessons.flatMap(({ id, test }) => (test ? id : [])))
  // ok lists places, while why has one text for each option, empty where none was written, so that
  // its index still matches the option's place.
  return Object.fromEntries(
    blocks.flatMap(({ id, lesson, data: { options } }) =>
      options && !tests.has(lesson)
        ? [
            [
              id,
              {
                ok: options.flatMap((option, place) => (option.ok ? place : [])),
                why: options.map(({ why = '' }) => why),
              },
            ],
          ]
        : [],
    ),
  )
}

function lessonState({ edition, work, locked }: CourseRun, lesson: CourseLesson): LessonState {
  const { id, t, test, requires = [] } = lesson
  // A lesson without a run yet takes its values from NO_RUN.
  const { passed, status, score, tries, expectedBy, cooldownUntil, note, again } = work.lessons[id] ?? NO_RUN
  const isScored = isScoredLesson(lesson, edition.blocks)
  // The lesson's own rules win: where the course allows 3 tries and the lesson 1, a single try
  // leaves none.
  const rules = rulesFor(lesson, edition.rules)
  return {
    ...{ id, t, kind: test ? 'test' : isScored ? 'scored' : 'lesson' },
    ...{ passed, status, score, tries, note, expectedBy, cooldownUntil, requires },
    ...((test || isScored) && { triesLeft: triesLeft(work.lessons[id], rules) }),
    ...(test && { passMark: test.passMark }),
    ...(isScored && { reviewers: rules.minReviewers ?? 1 }),
    locked: locked.includes(id),
    reviewLessons: titlesOf(edition.lessons, again),
  }
}

/** What a lesson doesn't say, its course does. */
export const rulesFor = ({ rules }: CourseLesson, ofCourse: CourseRules): CourseRules => ({
  ...ofCourse,
  ...rules,
})

/** Nothing where there is no limit. */
export const triesLeft = ({ tries, extra } = NO_RUN, { maxAttempts }: CourseRules) =>
  maxAttempts ? Math.max(0, maxAttempts + extra - tries) : undefined

/**
 * The titles follow the order of the course, not of the ids, and an id whose lesson is gone is
 * passed over.
 */
export const titlesOf = (lessons: CourseLesson[], ids: string[]) =>
  lessons.flatMap(({ id, t }) => (ids.includes(id) ? t || 'Untitled lesson' : []))
