/*
 * Takes one attempt at a lesson's test, from the checks that may refuse it to the result the
 * learner sees. The questions come from the blocks of the open run and the picks from the saved
 * work, so answers have to be saved before the test is taken. The new lesson run is saved first;
 * the finishing step and the returned view then each read the course afresh, so that they build on
 * this try.
 */
import { blocksOf, isAutoMarked } from '../../../model/training/lessons'
import { markQuestions } from '../../../model/training/marking'
import type { TestResult } from '../../../model/training/progress'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { finishWithMocks } from './finish'
import { courseRun, openRun } from './own-course'
import { rulesFor, titlesOf, triesLeft, viewOf } from './progress'
import { saveWork } from './save-work'
import { checkHasRested, needCoaching, restsUntil } from './tries'
import { type LessonRun, NO_RUN } from './work'

/** Marks a lesson's test as it was drawn for this try. On a fail its answers go, and the next try asks anew. */
export function takeTest(call: ChangeCall, id: string, lessonId: string): TestResult {
  const run = openRun(call, id)
  const { edition, work, blocks, locked } = run
  const lesson = edition.lessons.find(one => one.id === lessonId)
  if (!lesson?.test) return refuse('This lesson has no test any more. Open the course again.', 'stale')
  const before = work.lessons[lessonId] ?? NO_RUN
  if (locked.includes(lessonId)) refuse('This lesson isn’t open yet. Finish the ones before it first.')
  if (before.passed) refuse('You have passed this test already.', 'stale')
  checkHasRested(call, before)

  const questions = blocksOf(blocks, lessonId).filter(isAutoMarked)
  // A question without a saved answer goes into the marking with undefined for its picks.
  const mark = markQuestions(questions, part => work.answers[part]?.picks, lesson.test.passMark)
  // Two wrong questions that both point to the lesson 'why' give ['why', 'why'] here; the Set
  // below makes that one entry.
  const again = questions.flatMap(({ id, data }) =>
    mark.wrong.includes(id) && data.reviewLesson ? data.reviewLesson : [],
  )
  const rules = rulesFor(lesson, edition.rules)
  const next: LessonRun = {
    ...before,
    ...{ passed: mark.passed, score: mark.score, tries: before.tries + 1, at: call.now.toISOString() },
    ...{ status: mark.passed ? 'passed' : 'failed', again: mark.passed ? [] : [...new Set(again)] },
    cooldownUntil: mark.passed ? '' : restsUntil(call, rules.cooldownH),
  }
  // Counted on the run that already includes this try. It can be undefined, so only an exact 0
  // means that the tries are used up.
  const left = triesLeft(next, rules)
  const isUsedUp = !mark.passed && left === 0
  // On a fail the answers to these questions go; what was saved for other parts, such as readings,
  // stays.
  const asked = new Set(questions.map(question => question.id))
  saveWork(call, run, {
    lessons: { ...work.lessons, [lessonId]: isUsedUp ? { ...next, status: 'needs coaching' } : next },
    ...(!mark.passed && {
      answers: Object.fromEntries(Object.entries(work.answers).filter(([part]) => !asked.has(part))),
    }),
  })
  if (isUsedUp) needCoaching(call, run, lesson.t)
  finishWithMocks(call, courseRun(call, id))
  return {
    ...viewOf(call, courseRun(call, id)),
    ...{ passed: mark.passed, score: mark.score, passMark: lesson.test.passMark },
    ...{ wrong: mark.wrong.length, mustKnowMissed: mark.mustKnowMissed },
    reviewLessons: titlesOf(edition.lessons, next.again),
    ...(left !== undefined && { triesLeft: left }),
  }
}
