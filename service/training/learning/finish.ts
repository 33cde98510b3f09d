import { sumOf } from '../../../model/numbers'
import {
  isAutoMarked,
  isMock,
  isPersonScored,
  isRequired,
  isScoredLesson,
} from '../../../model/training/lessons'
import { hasPassedInRow, markQuestions } from '../../../model/training/marking'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Assignments } from '../giving/assignments'
import { askToScore } from '../scoring/ask-to-score'
import { tellResult } from '../scoring/tell'
import { type CourseRun, courseRun, openRun } from './own-course'
import { triesLeft } from './progress'
import { saveWork } from './save-work'
import { checkHasRested, needCoaching, restsUntil } from './tries'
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
  checkHasRested(call, run.assignment)
  const lacking = whatLacks(run)
  if (lacking) refuse(lacking)
  close(call, run)
}

/**
 * A course with mock calls is never sent in: it closes by itself once enough of them were passed in a row and all the rest
 * is there.
 */
export function finishWithMocks(call: ChangeCall, run: CourseRun) {
  const hasMocks = run.blocks.some(block => isMock(block) && isRequired(block))
  if (hasMocks && run.assignment.status !== 'Pending review' && !whatLacks(run)) close(call, run)
}

/** What keeps a course from being sent in, as a sentence. */
function whatLacks(run: CourseRun) {
  const { edition, work, blocks } = run
  const missing = unanswered(run).length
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
  const questions = outsideTests(run).filter(isAutoMarked)
  const mark = markQuestions(questions, part => work.answers[part]?.picks, edition.passMark)
  const attempts = assignment.attempts + 1
  call.records(Assignments).change(assignment.id, { attempts, note: '' })
  const score = questions.length ? mark.score : testScore(run)
  if (questions.length && !mark.passed) return fail(call, courseRun(call, assignment.id), score, '')
  const isJudged =
    edition.kind === 'evaluation' ||
    blocks.some(block => isPersonScored(block) && !isMock(block) && !isInScoredLesson(run, block.lesson))
  if (!isJudged) return pass(call, run, score)
  call.records(Assignments).change(assignment.id, { status: 'Pending review', score })
  askToScore(call, courseRun(call, assignment.id), 'assignment')
}

export function pass(call: ChangeCall, { assignment }: CourseRun, score: number | null) {
  const at = call.now.toISOString()
  call
    .records(Assignments)
    .change(assignment.id, { status: 'Passed', score, passedAt: at, cooldownUntil: '' })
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
  const { attempts, extra } = assignment
  call.records(Assignments).change(assignment.id, {
    ...{ status: isSentBack ? 'Sent back' : 'Failed', score, note },
    cooldownUntil: restsUntil(call, edition.rules.cooldownH),
  })
  if (triesLeft({ ...NO_RUN, tries: attempts, extra }, edition.rules) === 0)
    needCoaching(call, run, edition.title)
  else tellResult(call, assignment, isSentBack ? 'back' : 'failed')
}

function outsideTests({ edition, blocks }: CourseRun) {
  const tests = new Set(edition.lessons.flatMap(({ id, test }) => (test ? id : [])))
  return blocks.filter(({ lesson }) => !tests.has(lesson))
}

function isInScoredLesson({ edition }: CourseRun, id: string) {
  const lesson = edition.lessons.find(one => one.id === id)
  return Boolean(lesson && isScoredLesson(lesson, edition.blocks))
}

/** Where nothing but tests is marked, their mean. */
function testScore({ work }: CourseRun) {
  const scores = Object.values(work.lessons).flatMap(({ score }) => score ?? [])
  return scores.length ? Math.round(sumOf(scores) / scores.length) : null
}
