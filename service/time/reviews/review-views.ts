/*
 * Turns stored reviews into what is shown: the full review, the entry in somebody's record and the
 * line in the list of those waiting, with ids replaced by names. The full view judges the day anew
 * for its hours and timeline, while the sentence comes from the stored findings. The sentence and
 * the days behind it both go through telling, so a review is worded alike wherever it appears.
 * Nothing is written here.
 */
import { groupBy } from '../../../model/group-by'
import type { Page, PageAsked } from '../../../model/page'
import {
  ACTIVE_REVIEWS,
  type CheckInReview,
  flagLabel,
  type RecordEntry,
  type ReviewEvent,
  stillHolding,
  type WaitingReview,
} from '../../../model/time/reviews'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { type Attendance, type Mark, marksOf, timeOf } from '../attendance/attendance-records'
import { dayJudge } from '../attendance/judged-days'
import { answersFor } from '../rights'
import { mayWarn, warningStands, warningTitle } from '../warnings/warnings'
import { isAboutPlace } from './day-findings'
import { firstQuestion } from './first-question'
import { type Review, Reviews } from './review-records'

/** A review as its reviewer sees it, or the person it is about, who never gets the rules' findings. */
export function reviewView(call: ReadCall, review: Rec<Review>): CheckInReview {
  const { id, rev, personId, day, period, status, reasons, thread, warningId } = review
  const { byId, nameOf } = everyone(call)
  const person = byId.get(personId) ?? refuse('There is no such person.', 'notfound')
  const isMine = personId === call.me.id
  // Being the person and answering for them are worked out separately; what is shown and what may
  // be done below hangs on these two.
  const isReviewer = answersFor(call, personId)

  const isDay = period === 'day'
  // Only a single day can be judged like this. For a week or a month the defaults below give zero
  // hours and no timeline.
  const judged = isDay ? dayJudge(call, day, day, personId)(person, day) : undefined
  const { attendance, workedMin = 0, deductedMin = 0, deductWhy = '' } = judged ?? {}
  const active = ACTIVE_REVIEWS.includes(status)
  const holding = stillHolding(reasons)
  // Nothing goes on record before the person had a chance to speak: asked by somebody, asked by
  // the service, or having replied unasked.
  const mayRecord = Boolean(review.askedAt || review.personAskedAt || review.repliedAt)
  const [arrived, left] = [attendance?.in.where ?? null, attendance?.out?.where ?? null]
  // Whoever doesn't answer for the person gets no reasons property at all, and an empty
  // dismissNote. If closedAt is set but closedBy is empty, the service's own name is shown. A
  // reply stays possible once the review is recorded, the other steps for an active review don't.
  return {
    id,
    rev,
    personId,
    name: person.name,
    title: person.jobTitle,
    day,
    period,
    status,
    level: levelOf(review),
    timeline: attendance ? timelineOf(attendance) : [],
    days: daysBehind(review),
    mismatch: isDay && holding.some(({ key }) => isAboutPlace(key)),
    legs: arrived || left ? { in: arrived, out: left } : null,
    ...(isReviewer && { reasons }),
    reason: sentenceOf(review),
    hours: { workedMin, deductedMin, why: deductWhy },
    ask: firstQuestion(review),
    askedBy: nameOf(review.askedBy),
    askedAt: review.askedAt,
    repliedAt: review.repliedAt,
    personAskedAt: review.personAskedAt,
    closedBy: nameOf(review.closedBy) || (review.closedAt && 'VexoKX'),
    closedAt: review.closedAt,
    dismissCode: review.dismissCode,
    dismissNote: isReviewer ? review.dismissNote : '',
    recordedBy: nameOf(review.recordedBy),
    recordedAt: review.recordedAt,
    recordNote: review.recordNote,
    warningId: warningId || null,
    warningTitle: warningTitle(call, warningId),
    thread: thread.map(({ by, ...message }) => ({ ...message, author: nameOf(by) })),
    can: {
      ask: isReviewer && active && person.status !== 'Left',
      dismiss: isReviewer && active,
      record: isReviewer && active && mayRecord,
      reply: isMine && (active || status === 'recorded'),
      reopen: isReviewer && !active && !warningStands(call, warningId),
      warn: status === 'recorded' && !warningStands(call, warningId) && mayWarn(call, personId),
      deduct: isReviewer && Boolean(attendance?.out),
      recordWhy: active && !mayRecord ? 'Ask them first, so that they can explain.' : '',
    },
    left: person.status === 'Left',
  }
}

/**
 * The reply joins all that the person wrote, one message to a line, and leaves out the reviewer's
 * and the system's messages.
 */
export const recordEntry = (call: ReadCall, review: Rec<Review>): RecordEntry => ({
  ...namesOf(review),
  id: review.id,
  period: review.period,
  day: review.day,
  days: daysBehind(review),
  reason: sentenceOf(review),
  recordedBy: everyone(call).nameOf(review.recordedBy),
  recordedAt: review.recordedAt,
  note: review.recordNote,
  reply: review.thread
    .filter(({ role }) => role === 'person')
    .map(({ text }) => text)
    .join('\n'),
  warningId: review.warningId || null,
  warningTitle: warningTitle(call, review.warningId),
  canReply: review.personId === call.me.id,
})

/** Reviews the caller answers for, the latest first. */
export function reviewsFor(
  call: ReadCall,
  status: Review['status'][],
  asked: PageAsked,
): Page<WaitingReview> {
  const reviews = call.seen(Reviews)
  // The caller's own reviews are left out, even though they may open them one by one.
  const where = { status: { in: status }, personId: { not: call.me.id } }
  // The total counts all that match, not just this page.
  const { items, next } = reviews.page({ where, by: 'day', down: true, ...asked })
  return { items: items.map(review => waitingReview(call, review)), next, total: reviews.count(where) }
}

export const waitingReview = (call: ReadCall, review: Rec<Review>): WaitingReview => ({
  id: review.id,
  personId: review.personId,
  name: everyone(call).nameOf(review.personId),
  period: review.period,
  day: review.day,
  status: review.status,
  level: levelOf(review),
  reason: sentenceOf(review),
})

/**
 * Only findings that still hold are named. When none does, both lists are empty, while the
 * sentence falls back on the cleared ones.
 */
function namesOf({ reasons }: Review) {
  const holding = stillHolding(reasons)
  return { kinds: holding.map(({ key }) => key), labels: holding.map(flagLabel) }
}

/**
 * Cleared findings count too, so one serious finding keeps the level at serious after it no longer
 * holds.
 */
const levelOf = ({ reasons }: Review) =>
  reasons.some(({ level }) => level === 'serious') ? 'serious' : 'warn'

/**
 * The facts carry no full stop of their own: "In at 09:30" and "Out at 15:00" become "In at 09:30.
 * Out at 15:00." Without facts the result is empty, not a lone full stop.
 */
function sentenceOf(review: Review) {
  const facts = telling(review).flatMap(reason => reason.facts)
  return facts.length ? `${facts.join('. ')}.` : ''
}

/** The days of a week or a month that its findings rest on, each once. */
const daysBehind = (review: Review) =>
  [
    ...groupBy(
      telling(review).flatMap(({ days = [] }) => days),
      ({ day }) => day,
    ),
  ]
    .map(([day, found]) => ({ day, text: [...new Set(found.map(({ text }) => text))].join(', ') }))
    .sort((one, other) => one.day.localeCompare(other.day))

/** The findings that still hold, or all when none does. */
function telling({ reasons }: Review) {
  // A review that closed itself has only cleared findings; without the fallback it would have
  // nothing left to say.
  const holding = stillHolding(reasons)
  return holding.length ? holding : reasons
}

export const timelineOf = (attendance: Attendance): ReviewEvent[] =>
  marksOf(attendance)
    .sort((one, other) => one.mark.at - other.mark.at)
    .map(({ id, kind, mark }) => ({ id, kind, at: timeOf(mark), where: mark.where, source: sourceOf(mark) }))

/**
 * An ordinary punch is left unmarked; any other source is passed on.
 */
export const sourceOf = ({ source }: Mark) => (source === 'punch' ? undefined : source)
