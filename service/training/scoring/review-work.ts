/*
 * Takes a reviewer's judgement of a course, a lesson or a mock call, stores it, and closes the try
 * once there is a verdict. reviewCourse checks the scores, keeps the review and then reads back
 * what was said of the same attempt. closeTry carries the outcome to the lesson or to the whole
 * assignment, while mock calls go their own way through judgeMock. The closeScored job takes the
 * same decision again for what still waits, because a change of reviewers can complete a set of
 * reviews. An empty lesson id stands for the whole course.
 */
import { isMock } from '../../../model/training/lessons'
import { scoredLines, verdictOf } from '../../../model/training/marking'
import type { ReviewDecision } from '../../../model/training/review'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { fail, finishWithMocks, pass } from '../learning/finish'
import { type CourseRun, courseRun } from '../learning/own-course'
import { saveWork } from '../learning/save-work'
import { needCoaching, triesLeft } from '../learning/tries'
import { stopAsking } from './ask-to-score'
import { CourseReviews, ToScore, toScoreId } from './course-reviews'
import { attemptOf, scoredBlocks, scoringOf, toReview } from './review-queue'
import { tellResult } from './tell'

/** Keeps what a reviewer makes of somebody's try, and what follows once enough have said it. */
export function reviewCourse(call: ChangeCall, id: string, decision: ReviewDecision) {
  const { lesson = '', answerId } = decision
  // calls are judged for the course, whatever lesson is named
  const { run, rules } = toReview(call, id, answerId ? '' : lesson)
  if (answerId) return judgeMock(call, run, answerId, decision)
  const key = toScoreId(id, lesson || 'assignment')
  if (!call.records(ToScore).get(key))
    refuse('This was scored already, or taken back. Open your reviews again.', 'stale')

  const lines = scoredLines(scoredBlocks(run, lesson))
  const isSentBack = decision.decision === 'fail'
  // Work that is sent back may have unscored lines, but a score that is given must still lie
  // between 1 and the line's max: with a max of 5, both 0 and 6 are refused, whatever the
  // decision.
  for (const { name, max } of lines) {
    const score = decision.scores[name]
    if (score === undefined && !isSentBack) refuse('Score every line first.')
    if (score !== undefined && (score < 1 || score > max)) refuse(`“${name}” is scored from 1 to ${max}.`)
  }
  // This has to come before reviewsOf, or the verdict would leave out the review that was just
  // given.
  keepReview(call, run, { ...decision, lesson, attempt: attemptOf(run, lesson), isSentBack })
  const given = reviewsOf(call, run, lesson).map(({ scores }) => scores)
  // Sending back waits for no other reviewer and closes the try without a score. Otherwise
  // verdictOf weighs the reviews so far, and while it returns nothing the try stays open.
  const verdict = isSentBack ? { passed: false, score: null } : verdictOf(given, lines, rules)
  if (verdict) closeTry(call, run, lesson, { ...verdict, isSentBack, note: decision.note ?? '' })
}

/** Of the try that waits now. */
function reviewsOf(call: ReadCall, run: CourseRun, lesson: string) {
  const attempt = attemptOf(run, lesson)
  return call
    .records(CourseReviews)
    .find({ assignment: run.assignment.id })
    .filter(review => review.lesson === lesson && review.attempt === attempt)
}

function closeTry(call: ChangeCall, run: CourseRun, lesson: string, verdict: Verdict) {
  stopAsking(call, toScoreId(run.assignment.id, lesson || 'assignment'))
  if (lesson) return closeLesson(call, run, lesson, verdict)
  // A score that the assignment holds already wins over the reviewers' one, and so does a 0, since
  // ?? gives way for null and undefined alone.
  const score = run.assignment.score ?? verdict.score
  if (verdict.passed) return pass(call, run, score)
  fail(call, run, score, verdict.note, verdict.isSentBack)
}

/** Somebody scores no more: what all others have scored waits for nobody now. */
export const countScoresAnew = (call: ChangeCall) => call.later(closeScored, null, { key: 'all' })

export const closeScored = job<null>('training.closeScored', {
  run(call) {
    const waiting = call.records(ToScore).find({})
    const whose = { assignment: { in: waiting.map(({ assignment }) => assignment) } }
    // Assignments with at least one review, so that no run is loaded for those nobody has judged
    // yet.
    const begun = new Set(
      call
        .records(CourseReviews)
        .pick(whose, ['assignment'])
        .map(([, assignment]) => assignment),
    )
    for (const { assignment, lesson, kind } of waiting) {
      if (kind === 'mock' || !begun.has(assignment)) continue
      const run = courseRun(call, assignment)
      const given = reviewsOf(call, run, lesson)
      const { reviewers, rules } = scoringOf(call, run, lesson)
      // “every” is true for an empty list of reviewers, so the check on given keeps a try without
      // reviews from verdictOf. With reviewers a and b, reviews by a and c leave the try waiting
      // for b.
      if (!given.length || !reviewers.every(id => given.some(({ reviewer }) => reviewer === id))) continue
      const scores = given.map(({ scores }) => scores)
      const verdict = verdictOf(scores, scoredLines(scoredBlocks(run, lesson)), rules)
      const note = given.at(-1)?.note ?? ''
      if (verdict) closeTry(call, run, lesson, { ...verdict, isSentBack: false, note })
    }
  },
})

/**
 * The lesson is '' for the whole course, a lesson's id, or “mock ” and the id of a call, which
 * keeps the three apart within one assignment.
 */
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
  // Reviewer, lesson and attempt must all match, so a review of a second try is added and the one
  // of the first stays as it was.
  const before = reviews
    .find({ assignment: assignment.id })
    .find(one => one.reviewer === call.me.id && one.lesson === lesson && one.attempt === attempt)
  if (before) reviews.change(before.id, review)
  else reviews.add(review)
}

interface Verdict {
  passed: boolean
  score: number | null
  isSentBack: boolean
  note: string
}

function closeLesson(call: ChangeCall, run: CourseRun, id: string, verdict: Verdict) {
  const { work, edition, assignment } = run
  const before = work.lessons[id]
  const lesson = edition.lessons.find(one => one.id === id)
  if (!before || !lesson) return
  const { passed, score, note, isSentBack } = verdict
  // The lesson's own rules override those of the edition key by key.
  const isUsedUp = !passed && triesLeft(before, { ...edition.rules, ...lesson.rules }) === 0
  const failed = isUsedUp ? 'needs coaching' : isSentBack ? 'sent back' : 'failed'
  saveWork(call, run, {
    lessons: {
      ...work.lessons,
      [id]: { ...before, passed, score, note, status: passed ? 'passed' : failed, expectedBy: '' },
    },
  })
  // With no tries left, needCoaching takes over: the usual message and the check for a finished
  // course are skipped.
  if (isUsedUp) return needCoaching(call, run, lesson.t)
  tellResult(call, assignment, 'lesson')
  // The run is loaded anew, as the one in hand was read before saveWork.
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
  // A tick is a truthy score, so a 0 and a missing line both stop a pass. Without a mock block
  // there are no lines to tick, and a pass goes through.
  if (isPassed && !checks.every(check => scores[check])) refuse('Tick every line to pass.')
  keepReview(call, run, {
    ...{ ...said, decision, scores, lesson: `mock ${answerId}`, attempt: 1, isSentBack: !isPassed },
  })
  const mocks = work.mocks.map(one =>
    one.id === answerId ? { ...one, status: isPassed ? ('Passed' as const) : ('Not yet' as const) } : one,
  )
  saveWork(call, run, { mocks })
  // One request covers the pending calls of an assignment, so it stays until the last of them is
  // judged.
  if (!mocks.some(({ status }) => status === 'Pending review'))
    stopAsking(call, toScoreId(assignment.id, 'mock'))
  tellResult(call, assignment, 'lesson')
  finishWithMocks(call, courseRun(call, assignment.id))
}
