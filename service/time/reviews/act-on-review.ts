/*
 * Moves a review of somebody's time on: asked about, explained, dismissed, recorded or reopened.
 * Each action fetches the review as the caller may see it and refuses unless its view allows the
 * act, then writes the new status and returns the view afresh. Asking, explaining and recording
 * also notify the other side. Dismissing and recording pass through `decided`, which looks at
 * whether the review was already answered or has changed since the caller saw it.
 */
import { ACTIVE_REVIEWS, type DismissCode, reviewedTimeText } from '../../../model/time/reviews'
import { upperFirst } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { checkDecision } from '../../people'
import { approversOf } from '../leave/approvers'
import { message, UNDECIDED } from './keep-review'
import { type Review, Reviews } from './review-records'
import { reviewView } from './review-views'

export function askAboutReview(call: ChangeCall, id: string, question: string) {
  const review = allowed(call, id, 'ask')
  notify(call, {
    to: review.personId,
    kind: 'time',
    event: 'review.asked',
    text: `${call.me.name} asks about ${reviewedTimeText(review)}: ${question}`,
    link: `time.review?id=${id}`,
  })
  // `askedBy` is kept because the explanation is later sent to that person.
  return change(call, id, {
    status: 'asked',
    askedBy: call.me.id,
    askedAt: call.now.toISOString(),
    thread: [...review.thread, message(call, 'reviewer', question)],
  })
}

/** The person explains; on a recorded review it is their side of it. */
export function explainReview(call: ChangeCall, id: string, text: string) {
  const review = allowed(call, id, 'reply')
  // Where nobody asked, the explanation goes to those who may dismiss the review.
  notify(call, {
    to: review.askedBy || approversOf(call, review.personId, 'time.reviews.dismiss'),
    kind: 'time',
    event: 'review.replied',
    text: `${call.me.name} explained ${reviewedTimeText(review)}: ${text}`,
    link: `time.review?id=${id}`,
  })
  // An explanation doesn't take a review off the record; any other status becomes replied.
  return change(call, id, {
    status: review.status === 'recorded' ? 'recorded' : 'replied',
    repliedAt: call.now.toISOString(),
    thread: [...review.thread, message(call, 'person', text)],
  })
}

export function dismissReview(
  call: ChangeCall,
  id: string,
  code: DismissCode,
  note: string,
  seen: number | undefined,
) {
  const { by, at } = decided(call, id, 'dismiss', seen)
  // The other codes speak for themselves. With this one "ok" is too short, and four characters are
  // enough.
  if (code === 'other' && note.length < 4) refuse("Say why it's fine.")
  return change(call, id, {
    status: 'dismissed',
    closedBy: by,
    closedAt: at,
    dismissCode: code,
    dismissNote: note,
  })
}

/** Puts it on the person's attendance record, where a warning can rest on it. */
export function recordReview(call: ChangeCall, id: string, note: string, seen: number | undefined) {
  const { review, by, at } = decided(call, id, 'record', seen)
  notify(call, {
    to: review.personId,
    kind: 'time',
    event: 'review.recorded',
    text: `${upperFirst(reviewedTimeText(review))} is on your attendance record${note && `: ${note}`}. You can add your side.`,
    link: `time.review?id=${id}`,
  })
  return change(call, id, {
    status: 'recorded',
    recordedBy: by,
    recordedAt: at,
    recordNote: note,
  })
}

/** Back to where it stood before it was dismissed or recorded. */
export function reopenReview(call: ChangeCall, id: string) {
  const { status, repliedAt, askedAt, thread } = allowed(call, id, 'reopen')
  // The status is worked out from the times left on the review, the latest step first: one that
  // was asked about, explained and then dismissed goes back to replied.
  return change(call, id, {
    status: repliedAt ? 'replied' : askedAt ? 'asked' : 'open',
    ...UNDECIDED,
    thread: [
      ...thread,
      message(call, 'system', status === 'recorded' ? 'Removed from their record' : 'Reopened'),
    ],
  })
}

/** They may have explained it since: without a `rev`, as older pages send none, it is taken as it stands. */
function decided(call: ChangeCall, id: string, act: 'dismiss' | 'record', seen: number | undefined) {
  const before = call.seen(Reviews).need(id)
  // Comes before `allowed`, so that a review somebody else has answered is met here, with who did
  // it, and not by the general refusal.
  const note = checkDecision(call, before, {
    waits: ACTIVE_REVIEWS.includes(before.status),
    decidedBy: before.closedBy || before.recordedBy,
    seen: seen ?? before.rev,
    about: before.personId,
  })
  return { review: allowed(call, id, act), ...note }
}

function allowed(call: ChangeCall, id: string, act: 'ask' | 'reply' | 'dismiss' | 'record' | 'reopen') {
  const review = call.seen(Reviews).need(id)
  // The same view that callers receive decides here, so what is offered and what is accepted can't
  // drift apart.
  const { can } = reviewView(call, review)
  if (!can[act])
    refuse(
      (act === 'record' && can.recordWhy) ||
        "This can't be done with the review now. Open it again to see how it stands.",
      'forbidden',
    )
  return review
}

/**
 * The view is made from the changed record, so the caller gets what can be done next.
 */
const change = (call: ChangeCall, id: string, fields: Partial<Review>) =>
  reviewView(call, call.records(Reviews).change(id, fields))
