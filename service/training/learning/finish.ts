import { sumOf } from '../../../model/numbers'
import type { CourseBlock } from '../../../model/training/blocks'
import type { CourseLesson } from '../../../model/training/course'
import {
  isAutoMarked,
  isMock,
  isPersonScored,
  isRequired,
  isScoredLesson,
} from '../../../model/training/lessons'
import { hasPassedInRow, markQuestions } from '../../../model/training/marking'
import { isClosed } from '../../../model/training/progress'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { issueCertificate } from '../certificates/issue-certificate'
import { Assignments } from '../giving/assignments'
import { askToScore } from '../scoring/ask-to-score'
import { tellResult } from '../scoring/tell'
import { type CourseRun, courseRun, openRun } from './own-course'
import { rulesFor } from './progress'
import { saveWork } from './save-work'
import { checkHasRested, checkHasTry, needCoaching, restsUntil, triesLeft } from './tries'
import { NO_RUN } from './work'

/** Sends a lesson that people score to its reviewers. */
export function sendLesson(call: ChangeCall, id: string, lessonId: string) {
  const run = openRun(call, id)
  const { edition, work, locked, blocks } = run
  const lesson = edition.lessons.find(one => one.id === lessonId)
  if (!lesson || !isScoredLesson(lesson, edition.blocks))
    return refuse('Nobody scores this lesson by itself any more. Open the course again.', 'stale')
  const before = work.lessons[lessonId] ?? NO_RUN
  if (locked.includes(lessonId)) refuse('This lesson isn’t open yet. Finish the ones before it first.')
  if (before.passed || before.status === 'submitted') refuse('This lesson was sent in already.', 'stale')
  checkHasTry(before, rulesFor(lesson, edition.rules))
  const missing = unanswered(run).filter(part => part.lesson === lessonId).length
  if (missing)
    refuse(`${plural(missing, 'part')} of this lesson still ${missing > 1 ? 'need' : 'needs'} an answer.`)
  if (blocks.every(block => block.lesson !== lessonId)) refuse('This lesson is empty.')
  saveWork(call, run, {
    lessons: {
      ...work.lessons,
      [lessonId]: {
        ...before,
        ...{ status: 'submitted', tries: before.tries + 1, at: call.now.toISOString(), note: '' },
        expectedBy: askToScore(call, run, 'lesson', lesson),
      },
    },
  })
}

/** Sends the whole course in: questions are marked at once, the rest goes to reviewers. */
export function sendCourse(call: ChangeCall, id: string) {
  const run = openRun(call, id)
  const { attempts, extra } = run.assignment
  checkHasTry({ tries: attempts, extra }, run.edition.rules)
  checkHasRested(call, run.assignment)
  const lacking = whatLacks(run)
  if (lacking) refuse(lacking)
  close(call, run)
}

/**
 * A course with mock calls is sent in by itself, once enough of them were passed in a row and all the rest is there. When
 * it comes back, its learner says when it goes again, as that costs a try.
 */
export function finishWithMocks(call: ChangeCall, run: CourseRun) {
  const { status, attempts } = run.assignment
  const hasMocks = run.blocks.some(block => isMock(block) && isRequired(block))
  if (hasMocks && !attempts && !isClosed(status) && !whatLacks(run)) close(call, run)
}

/** What keeps a course from being sent in, as a sentence. */
function whatLacks(run: CourseRun) {
  const { edition, work, blocks } = run
  // what was added to a lesson after they passed it is nothing that they owe
  const missing = unanswered(run).filter(({ lesson }) => !work.lessons[lesson]?.passed).length
  if (missing) return `${plural(missing, 'part')} still ${missing > 1 ? 'need' : 'needs'} an answer.`
  const closed = edition.lessons.find(
    lesson => (lesson.test || isScoredLesson(lesson, edition.blocks)) && !work.lessons[lesson.id]?.passed,
  )
  if (closed) return `Pass “${closed.t || 'Untitled lesson'}” first.`
  const passed = work.mocks.map(({ status }) => status === 'Passed')
  const wantsMocks = blocks.some(block => isMock(block) && isRequired(block))
  return wantsMocks && !hasPassedInRow(passed, edition.rules.consecutive)
    ? `Pass ${plural(edition.rules.consecutive ?? 3, 'mock call')} in a row first.`
    : ''
}

const unanswered = ({ blocks, work }: CourseRun) =>
  blocks.filter(block => isRequired(block) && !isMock(block) && !work.answers[block.id])

function close(call: ChangeCall, run: CourseRun) {
  const { assignment, edition, work, blocks } = run
  const questions = countedQuestions(run, blocks).filter(({ lesson }) => !isOnItsOwn(run, lesson))
  const mark = markQuestions(questions, part => work.answers[part]?.picks, edition.passMark)
  const attempts = assignment.attempts + 1
  call.records(Assignments).change(assignment.id, { attempts, note: '' })
  saveWork(call, run, { marked: questions.map(({ id }) => id) })
  const score = questions.length ? mark.score : lessonsScore(run)
  if (questions.length && !mark.passed) return fail(call, courseRun(call, assignment.id), score, '')
  const isJudged =
    edition.kind === 'evaluation' ||
    blocks.some(block => isPersonScored(block) && !isMock(block) && !isOnItsOwn(run, block.lesson))
  if (!isJudged) return pass(call, run, score)
  call.records(Assignments).change(assignment.id, { status: 'Pending review', score })
  askToScore(call, courseRun(call, assignment.id), 'assignment')
}

export function pass(call: ChangeCall, run: CourseRun, score: number | null) {
  const { assignment } = run
  const at = call.now.toISOString()
  call
    .records(Assignments)
    .change(assignment.id, { status: 'Passed', score, passedAt: at, cooldownUntil: '' })
  issueCertificate(call, run, score)
  call.tell('course.passed', {
    assignment: assignment.id,
    course: assignment.course,
    person: assignment.person,
  })
  tellResult(call, assignment, 'passed')
}

/** Another try where there is one left; else somebody talks to them first. */
export function fail(
  call: ChangeCall,
  run: CourseRun,
  score: number | null,
  note: string,
  isSentBack = false,
) {
  const { assignment, edition } = run
  const { attempts, extra, version, fix = version } = assignment
  call.records(Assignments).change(assignment.id, {
    ...{ status: isSentBack ? 'Sent back' : 'Failed', score, note, version: fix, fix: undefined },
    cooldownUntil: restsUntil(call, edition.rules.cooldownH),
  })
  if (triesLeft({ ...NO_RUN, tries: attempts, extra }, edition.rules) === 0)
    needCoaching(call, run, edition.title)
  else tellResult(call, assignment, isSentBack ? 'back' : 'failed')
}

/** What is marked; an optional question that was left out counts neither way. */
export const countedQuestions = ({ work }: Pick<CourseRun, 'work'>, blocks: CourseBlock[]) =>
  blocks.filter(block => isAutoMarked(block) && (isRequired(block) || work.answers[block.id]))

/** A test, or a lesson that people scored: it was passed by itself, with all that is in it. */
function isOnItsOwn({ edition }: CourseRun, id: string) {
  const lesson = edition.lessons.find(one => one.id === id)
  return Boolean(lesson && (lesson.test || isScoredLesson(lesson, edition.blocks)))
}

/** Where nothing else is marked, the mean of the tests; without any, of what people scored. */
function lessonsScore({ work, edition }: CourseRun) {
  const scoresOf = (lessons: CourseLesson[]) => lessons.flatMap(({ id }) => work.lessons[id]?.score ?? [])
  const tests = scoresOf(edition.lessons.filter(({ test }) => test))
  const scores = tests.length ? tests : scoresOf(edition.lessons)
  return scores.length ? Math.round(sumOf(scores) / scores.length) : null
}
