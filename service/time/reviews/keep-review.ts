import { dayOfMoment, shortDay, todayBd } from '../../../model/dates'
import type { ReviewedTime, ReviewReason } from '../../../model/time/reviews'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { approversOf } from '../leave/approvers'
import { timeSettings } from '../settings'
import { isAboutPlace } from './day-findings'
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
  const isAsked = mayAsk(call, personId, found)
  const now = call.now.toISOString()
  const review = call.records(Reviews).add({
    personId,
    day,
    period,
    status: 'open',
    reasons: found,
    openedAt: now,
    personAskedAt: isAsked ? now : '',
    thread: [],
    ...NOBODY_YET,
  })
  tellReviewers(call, review)
  if (!isAsked) return
  const when = period === 'day' ? `${shortDay(day, true)}: ` : ''
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'review.asked',
    text: `${when}${found[0]?.facts[0]}. Tell your manager what happened.`,
    link: `time.review?id=${review.id}`,
  })
}

/** The service asks people once a day at most, however much it finds. */
function mayAsk(call: ChangeCall, personId: string, found: ReviewReason[]) {
  const { autoAsk, autoAskLocation } = timeSettings(call)
  if (!autoAsk || (!autoAskLocation && found.some(({ key }) => isAboutPlace(key)))) return false
  const today = todayBd(call.now)
  return !call
    .records(Reviews)
    .find({ personId })
    .some(({ personAskedAt }) => dayOfMoment(personAskedAt) === today)
}

const NOBODY_YET = {
  askedBy: '',
  askedAt: '',
  repliedAt: '',
  closedBy: '',
  closedAt: '',
  dismissCode: '',
  dismissNote: '',
  recordedBy: '',
  recordedAt: '',
  recordNote: '',
  warningId: '',
} satisfies Partial<Review>

/** Findings stay readable when they no longer hold; with none left and nobody at it, the review closes itself. */
export function updateReview(call: ChangeCall, review: Rec<Review>, found: ReviewReason[]) {
  const isRecorded = review.status === 'recorded'
  const reasons = [
    ...review.reasons.map(reason => {
      const now = found.find(({ key }) => key === reason.key)
      return now ? { ...reason, ...now, cleared: undefined } : { ...reason, cleared: true }
    }),
    ...found
      .filter(({ key }) => !review.reasons.some(reason => reason.key === key))
      .map(reason => ({ ...reason, ...(isRecorded && { late: true }) })),
  ]
  if (JSON.stringify(reasons) === JSON.stringify(review.reasons)) return
  const isSettled = review.status === 'open' && reasons.every(({ cleared }) => cleared)
  const isBack = review.status === 'dismissed' && !review.closedBy && reasons.some(({ cleared }) => !cleared)
  call.records(Reviews).change(review.id, {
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
}

export const message = (call: ChangeCall, role: Review['thread'][number]['role'], text: string) => ({
  id: randomText(),
  role,
  by: role === 'system' ? '' : call.me.id,
  at: call.now.toISOString(),
  text,
})
