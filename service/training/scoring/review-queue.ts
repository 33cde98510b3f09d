/*
 * Decides who may score what was sent in, and gathers what they need for it. The queue starts from
 * the waiting records, narrowed to people the caller may be asked about, and then checks each one
 * against the reviewers that the rules name now. Opening an item goes through toReview, which
 * checks the reviewers again, so a link from an old list doesn't get round a change of manager. An
 * empty lesson id means the course as a whole throughout.
 */
import { isMock, isPersonScored, isScoredLesson } from '../../../model/training/lessons'
import { isRight } from '../../../model/training/marking'
import type { ReviewedAnswer, ReviewQueueItem, ReviewWork } from '../../../model/training/review'
import { RUNS_TRAINING } from '../../../model/training/rights'
import type { ReadCall } from '../../kernel/call'
import { linkTo } from '../../kernel/files/file-links'
import { Files } from '../../kernel/files/stored-file'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { everyone, teamOf } from '../../people'
import { withoutKey } from '../courses/course-view'
import { editionOf } from '../courses/courses'
import { Assignments } from '../giving/assignments'
import { type CourseRun, courseRun } from '../learning/own-course'
import { rulesFor } from '../learning/progress'
import { NO_RUN } from '../learning/work'
import { CourseReviews, ToScore, toScoreId, type Waiting } from './course-reviews'
import { helpedBy, reviewersOf } from './reviewers'

/** What waits for the caller's judgement, the longest first. */
export function reviewQueue(call: ReadCall): ReviewQueueItem[] {
  const { nameOf } = everyone(call)
  const now = call.now.toISOString()
  // The query narrows by person only; the exact check, by the rules of the course or lesson,
  // follows for each record. Returning an empty array drops a record from the list.
  return call
    .records(ToScore)
    .find(ofThoseAskedOf(call), { by: 'since' })
    .flatMap(waiting => {
      const { assignment: id, person, kind, lesson, since, expectedBy } = waiting
      const assignment = call.records(Assignments).need(id)
      // The edition is the one the person was given, so titles and rules fit what they answered
      // even if the course has a newer one.
      const edition = editionOf(call, assignment.course, assignment.version)
      const inLesson = edition.lessons.find(one => one.id === lesson)
      const rules = inLesson ? rulesFor(inLesson, edition.rules) : edition.rules
      // Drops what the caller isn't asked to score under these rules, and what they have scored
      // already for this try.
      if (!reviewersOf(call, person, rules).includes(call.me.id) || hasScored(call, waiting)) return []
      return {
        ...{ id, kind, name: nameOf(person), pid: person, title: edition.title, lesson, since },
        ...{ lessonTitle: inLesson?.t ?? '', expectedBy, overdue: expectedBy < now },
        waitedH: Math.floor((call.now.getTime() - Date.parse(since)) / 3_600_000),
        assignment: { attempts: assignment.attempts },
      }
    })
}

/** Nobody but their managers, those who help them in their first weeks, and those who run training is asked to score what somebody sent in. */
const ofThoseAskedOf = (call: ReadCall) =>
  hasRight(call, RUNS_TRAINING)
    ? {}
    : { person: { in: [...teamOf(call, call.me.id), ...helpedBy(call, call.me.id)] } }

/** Whoever scored this try waits for the others, not for themselves. */
const hasScored = (call: ReadCall, { assignment, lesson, kind }: Waiting) =>
  kind !== 'mock' &&
  call
    .records(CourseReviews)
    .find({ assignment })
    .some(
      review =>
        review.reviewer === call.me.id &&
        review.lesson === lesson &&
        review.attempt === attemptOf(courseRun(call, assignment), lesson),
    )

/**
 * Says which try a review belongs to. A lesson counts its own tries, 0 if it has no run yet; the
 * whole course uses the count on the assignment. A review of try 1 therefore doesn't hide try 2
 * from the same reviewer.
 */
export const attemptOf = ({ assignment, work }: CourseRun, lesson: string) =>
  lesson ? (work.lessons[lesson]?.tries ?? 0) : assignment.attempts

/** What is scored now, for whoever is to score it. */
export function toReview(call: ReadCall, id: string, lessonId: string) {
  const run = courseRun(call, id)
  if (run.assignment.removedAt) refuse('This course was taken back. Open your reviews again.', 'stale')
  // The reviewers serve only for the check below; the lesson and the rules go on to the caller.
  const { reviewers, ...asked } = scoringOf(call, run, lessonId)
  if (!reviewers.includes(call.me.id)) refuseUnseen()
  return { run, ...asked }
}

/** Who scores it as things stand, and by which rules. */
export function scoringOf(call: ReadCall, { assignment, edition }: CourseRun, lessonId: string) {
  // An empty or unknown lesson id finds nothing, and the rules of the whole course apply.
  const lesson = edition.lessons.find(one => one.id === lessonId)
  const rules = lesson ? rulesFor(lesson, edition.rules) : edition.rules
  const reviewers = reviewersOf(call, assignment.person, rules)
  // nobody waits for a second score where there is one reviewer
  const minReviewers = Math.min(rules.minReviewers ?? 1, reviewers.length)
  // Hands on a copy of the rules with the lowered number, so the edition keeps its own. With 3
  // asked for and 2 reviewers at hand, 2 scores are enough.
  return { reviewers, lesson, rules: { ...rules, minReviewers } }
}

/**
 * Builds the page for one reviewer: the parts to score, what was answered, and the reviews given
 * so far for the same lesson or course.
 */
export function reviewWork(call: ReadCall, id: string, lessonId: string): ReviewWork {
  const { run, lesson, rules } = toReview(call, id, lessonId)
  const { work, edition } = run
  const waits = (what: string) => call.records(ToScore).get(toScoreId(id, what))
  // A lesson must have its own waiting record. For the course as a whole, either the course sent
  // in or its mock calls will do, as both open under the empty lesson id.
  if (!waits(lessonId || 'assignment') && (lessonId || !waits('mock')))
    refuse('Nothing of this waits for a score any more. Open your reviews again.', 'stale')
  const blocks = reviewedBlocks(run, lessonId)
  const attempt = attemptOf(run, lessonId)
  // Somebody with no run in this lesson gets the zeros of NO_RUN; they are shown only when there
  // is a lesson.
  const { tries, extra } = work.lessons[lessonId] ?? NO_RUN
  return {
    ...{ assignment: { id }, attempt, rules, blocks: blocks.map(withoutKey) },
    answers: [
      ...blocks.flatMap(block => reviewedAnswer(call, run, block.id, attempt)),
      ...mocksOf(run, edition.blocks.find(isMock)?.id ?? ''),
    ],
    reviews: call
      .records(CourseReviews)
      .find({ assignment: id })
      .filter(review => review.lesson === lessonId)
      .map(review => ({ scores: { ...review.scores, _attempt: review.attempt } })),
    ...(lesson && { lesson: { id: lessonId, t: lesson.t, state: { tries, extra } } }),
  }
}

/** Of a lesson its parts; of a course those that aren't scored with a lesson. */
function reviewedBlocks({ edition, blocks }: CourseRun, lessonId: string) {
  if (lessonId) return blocks.filter(({ lesson }) => lesson === lessonId)
  // Lessons that are scored by themselves; their parts are left out here, or they would be scored
  // a second time with the course.
  const alone = new Set(
    edition.lessons.flatMap(lesson => (isScoredLesson(lesson, edition.blocks) ? lesson.id : [])),
  )
  return blocks.filter(({ lesson }) => !alone.has(lesson))
}

/**
 * What a person has to give a score for: parts that are marked automatically fall away, and so do
 * mock calls, which are handed over as answers of their own.
 */
export const scoredBlocks = (run: CourseRun, lessonId: string) =>
  reviewedBlocks(run, lessonId).filter(block => isPersonScored(block) && !isMock(block))

function reviewedAnswer(
  call: ReadCall,
  { work, blocks }: CourseRun,
  part: string,
  attempt: number,
): ReviewedAnswer | [] {
  const stored = work.answers[part]
  const block = blocks.find(one => one.id === part)
  // An unanswered part, or an answer whose part isn't in this run, gives an empty array, which
  // flatMap drops from the list.
  if (!stored || !block) return []
  const { text, seconds, picks, file, at } = stored
  // The link is made only if the stored file can still be found; otherwise the answer comes
  // without audio.
  const audio = file && call.records(Files).get(file)
  return {
    ...{ id: part, blockId: part, attempt, at, status: '' },
    ...(picks && { auto: isRight(block, picks) }),
    ...(audio && { audio: linkTo(call, audio).url }),
    answer: { ...(text !== undefined && { text }), ...(seconds !== undefined && { seconds }) },
  }
}

/**
 * Mock calls keep their own ids and share the id of one block, the first mock in the edition, or
 * an empty one if it has none.
 */
const mocksOf = ({ work }: CourseRun, blockId: string): ReviewedAnswer[] =>
  work.mocks.map(({ id, at, status, answer }) => ({ id, blockId, attempt: 1, at, status, answer }))
