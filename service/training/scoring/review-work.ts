import { isMock } from '../../../model/training/lessons'
import { scoredLines, verdictOf } from '../../../model/training/marking'
import type { ReviewDecision } from '../../../model/training/review'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { fail, finishWithMocks, pass } from '../learning/finish'
import { type CourseRun, courseRun } from '../learning/own-course'
import { triesLeft } from '../learning/progress'
import { saveWork } from '../learning/save-work'
import { needCoaching } from '../learning/tries'
import { stopAsking } from './ask-to-score'
import { CourseReviews, ToScore, toScoreId } from './course-reviews'
import { attemptOf, scoredBlocks, toReview } from './review-queue'
import { tellResult } from './tell'

/** Keeps what a reviewer makes of somebody's try, and what follows once enough have said it. */
export function reviewCourse(call: ChangeCall, id: string, decision: ReviewDecision) {
  const { lesson = '', answerId } = decision
  const { run, rules } = toReview(call, id, lesson)
  if (answerId) return judgeMock(call, run, answerId, decision)
  const key = toScoreId(id, lesson || 'assignment')
  if (!call.records(ToScore).get(key))
    refuse('This was scored already, or taken back. Open your reviews again.', 'stale')

  const lines = scoredLines(scoredBlocks(run, lesson))
  const isSentBack = decision.decision === 'fail'
  for (const { name, max } of lines) {
    const score = decision.scores[name]
    if (score === undefined && !isSentBack) refuse('Score every line first.')
    if (score !== undefined && (score < 1 || score > max)) refuse(`“${name}” is scored from 1 to ${max}.`)
  }
  const attempt = attemptOf(run, lesson)
  keepReview(call, run, { ...decision, lesson, attempt, isSentBack })
  const given = call
    .records(CourseReviews)
    .find({ assignment: id })
    .filter(review => review.lesson === lesson && review.attempt === attempt)
    .map(({ scores }) => scores)
  const verdict = isSentBack ? { passed: false, score: null } : verdictOf(given, lines, rules)
  if (!verdict) return
  stopAsking(call, key)
  if (lesson) return closeLesson(call, run, lesson, { ...verdict, isSentBack, note: decision.note ?? '' })
  if (verdict.passed) return pass(call, run, run.assignment.score ?? verdict.score)
  fail(call, run, run.assignment.score ?? verdict.score, decision.note ?? '', isSentBack)
}

interface Kept extends ReviewDecision {
  lesson: string
  attempt: number
  isSentBack: boolean
}

/** Said again, it takes the place of what they said of the same try. */
function keepReview(
  call: ChangeCall,
  { assignment }: CourseRun,
  { lesson, attempt, isSentBack, scores, well, change, note = '' }: Kept,
) {
  const reviews = call.records(CourseReviews)
  const review = {
    ...{ assignment: assignment.id, person: assignment.person, lesson, attempt, reviewer: call.me.id },
    ...{ scores, isSentBack, well, change, note, at: call.now.toISOString() },
  }
  const before = reviews
    .find({ assignment: assignment.id })
    .find(one => one.reviewer === call.me.id && one.lesson === lesson && one.attempt === attempt)
  if (before) reviews.change(before.id, review)
  else reviews.add(review)
}

interface LessonVerdict {
  passed: boolean
  score: number | null
  isSentBack: boolean
  note: string
}

function closeLesson(call: ChangeCall, run: CourseRun, id: string, verdict: LessonVerdict) {
  const { work, edition, assignment } = run
  const before = work.lessons[id]
  const lesson = edition.lessons.find(one => one.id === id)
  if (!before || !lesson) return
  const { passed, score, note, isSentBack } = verdict
  const isUsedUp = !passed && triesLeft(before, { ...edition.rules, ...lesson.rules }) === 0
  const failed = isUsedUp ? 'needs coaching' : isSentBack ? 'sent back' : 'failed'
  saveWork(call, run, {
    lessons: {
      ...work.lessons,
      [id]: { ...before, passed, score, note, status: passed ? 'passed' : failed, expectedBy: '' },
    },
  })
  if (isUsedUp) return needCoaching(call, run, lesson.t)
  tellResult(call, assignment, 'lesson')
  finishWithMocks(call, courseRun(call, assignment.id))
}

function judgeMock(
  call: ChangeCall,
  run: CourseRun,
  answerId: string,
  { decision, scores, ...said }: ReviewDecision,
) {
  const { assignment, work, edition } = run
  const mock = work.mocks.find(({ id }) => id === answerId)
  if (mock?.status !== 'Pending review') return refuse('This call was judged already.', 'stale')
  const checks = edition.blocks.find(isMock)?.data.items ?? []
  const isPassed = decision === 'pass'
  if (isPassed && !checks.every(check => scores[check])) refuse('Tick every line to pass.')
  keepReview(call, run, {
    ...{ ...said, decision, scores, lesson: `mock ${answerId}`, attempt: 1, isSentBack: !isPassed },
  })
  const mocks = work.mocks.map(one =>
    one.id === answerId ? { ...one, status: isPassed ? ('Passed' as const) : ('Not yet' as const) } : one,
  )
  saveWork(call, run, { mocks })
  if (!mocks.some(({ status }) => status === 'Pending review'))
    stopAsking(call, toScoreId(assignment.id, 'mock'))
  tellResult(call, assignment, 'lesson')
  finishWithMocks(call, courseRun(call, assignment.id))
}
