/*
 * Stores what a day, week or month gave reason to ask about as one review, and keeps it in step
 * when the findings are worked out anew. openReview adds the record, then hands it on so that the
 * reviewers are told and the person is asked. updateReview merges new findings into the stored
 * reasons and lets the outcome close the review or bring it back.
 */
import type { ReviewedTime, ReviewReason } from '../../../model/time/reviews'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import type { Rec } from '../../kernel/store/kind'
import { approversOf } from '../leave/approvers'
import { askPerson } from './ask-person'
import { type Review, Reviews } from './review-records'
import { tellReviewers } from './tell-reviewers'

interface Judged extends ReviewedTime {
  personId: string
  found: ReviewReason[]
}

/** A review that nobody is there to answer isn't opened. */
export function openReview(call: ChangeCall, { personId, day, period, found }: Judged) {
  if (!found.length) return
  const reviewers = approversOf(call, personId, 'time.reviews.dismiss')
  if (reviewers.includes(personId)) return
  const review = call.records(Reviews).add({
    personId,
    day,
    period,
    status: 'open',
    reasons: found,
    openedAt: call.now.toISOString(),
    thread: [],
    ...NOBODY_YET,
  })
  tellReviewers(call, review)
  askPerson(call, review)
}

/** Neither dismissed nor recorded. */
export const UNDECIDED = {
  closedBy: '',
  closedAt: '',
  dismissCode: '',
  dismissNote: '',
  recordedBy: '',
  recordedAt: '',
  recordNote: '',
} satisfies Partial<Review>

const NOBODY_YET = {
  askedBy: '',
  askedAt: '',
  repliedAt: '',
  personAskedAt: '',
  warningId: '',
  ...UNDECIDED,
} satisfies Partial<Review>

/** Findings stay readable when they no longer hold; with none left and nobody at it, the review closes itself. */
export function updateReview(call: ChangeCall, review: Rec<Review>, found: ReviewReason[]) {
  const isRecorded = review.status === 'recorded'
  // Merged by key: a stored reason keeps its place and takes over the new facts, or is only marked
  // as cleared; a new one goes to the end, marked late if the review was recorded by then.
  const reasons = [
    ...review.reasons.map(reason => {
      const now = found.find(({ key }) => key === reason.key)
      return now ? { ...reason, ...now, cleared: undefined } : { ...reason, cleared: true }
    }),
    ...found
      .filter(({ key }) => !review.reasons.some(reason => reason.key === key))
      .map(reason => ({ ...reason, ...(isRecorded && { late: true }) })),
  ]
  // An undefined cleared vanishes in JSON, so a reason that held before and holds unchanged
  // compares as equal, and nothing is written.
  if (JSON.stringify(reasons) === JSON.stringify(review.reasons)) return
  const isSettled = review.status === 'open' && reasons.every(({ cleared }) => cleared)
  // A dismissal that carries a closedBy stands, whatever is found later; the one made below sets
  // none, so it can be undone.
  const isBack = review.status === 'dismissed' && !review.closedBy && reasons.some(({ cleared }) => !cleared)
  const changed = call.records(Reviews).change(review.id, {
    reasons,
    ...(isSettled && {
      status: 'dismissed',
      closedAt: call.now.toISOString(),
      thread: [
        ...review.thread,
        message(call, 'system', `The ${review.period} was put right, so nothing is left to review.`),
      ],
    }),
    ...(isBack && { status: 'open', closedAt: '' }),
  })
  // it may have been put right before they were at work
  if (isBack && !changed.personAskedAt) askPerson(call, changed)
}

export const message = (call: ChangeCall, role: Review['thread'][number]['role'], text: string) => ({
  id: randomText(),
  role,
  by: role === 'system' ? '' : call.me.id,
  at: call.now.toISOString(),
  text,
})
