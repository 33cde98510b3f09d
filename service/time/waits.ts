/*
 * Maps each kind of thing that waits for an answer in Time to a query and to the item shown for
 * it. `where` picks what waits for the caller, and `item` takes the call first and a record
 * second, so that lookups can be set up once for many records. Five kinds are for those who decide
 * and share the approvals badge; questions and warnings are for the person concerned and have
 * none. Where one tap can settle it, the item carries an act that holds both the approval and the
 * call that undoes it.
 */
import { shortDay } from '../../model/dates'
import { durationText } from '../../model/durations'
import { ACTIVE_REVIEWS, lastReviewedDay, reviewedTimeText } from '../../model/time/reviews'
import { WARNING_LEVELS } from '../../model/time/warnings'
import { waitingAct } from '../../model/waiting'
import { lowerFirst } from '../../model/words'
import type { Module } from '../kernel/module'
import { waitsIn } from '../kernel/waits'
import { everyone } from '../people'
import { Fixes } from './attendance/attendance-records'
import { fixText, fixView } from './attendance/fixes'
import { deductionView } from './deductions/deduct-time'
import { Deductions } from './deductions/deduction-records'
import { askingMe } from './leave/approvers'
import { Leaves } from './leave/leave-records'
import { leaveViews } from './leave/leave-views'
import { leaveText } from './leave/notices'
import { placeChangeView } from './places/change-place'
import { PlaceWishes, placesToDecide } from './places/place-records'
import { Reviews } from './reviews/review-records'
import { waitingReview } from './reviews/review-views'
import { Warnings } from './warnings/warning-records'

/**
 * Spread into items that are opened on the approvals page, and the source of the badge, so both
 * name the same page.
 */
const approvals = { page: 'time.approvals', params: {} }
const badge = approvals.page

/** What waits for people's answers in Time. */
export const waits: Module['waits'] = {
  'time.leave': waitsIn(Leaves, {
    badge,
    answeredBy: 'time.leave.decide',
    where: call => ({ status: 'pending', personId: askingMe(call, 'time.leave.decide') }),
    by: 'start',
    // The views are set up once per call and then used for each leave, so keep leaveViews out of
    // the inner function.
    item(call) {
      const viewOf = leaveViews(call)
      return leave => {
        const record = viewOf(leave)
        const { id, rev, personId, name, start, reason, createdAt, taken, longInARow } = record
        // Sends back the revision that the approver was shown and, only where there is something
        // in `taken`, that they saw this too. The undo sends the same, so approving and undoing
        // speak of one state.
        const seen = { seen: rev, ...(taken && { taken: true }) }
        return {
          title: `${name} asks for ${leaveText(call, leave)}`,
          sub: [reason, taken, longInARow].filter(Boolean).join(' · '),
          since: createdAt,
          due: start,
          from: { id: personId, name },
          page: 'time.leave',
          params: { id },
          act: waitingAct(
            'time.leave.decide',
            [id, 'approve', '', seen],
            { label: 'Approve', done: `${name}'s leave is approved. They hear in a few seconds.` },
            { args: [id, 'approve', '', { ...seen, undo: true }], fn: 'time.leave.undo', id },
          ),
          record,
        }
      }
    },
  }),
  'time.fix': waitsIn(Fixes, {
    badge,
    answeredBy: 'time.fix.decide',
    where: call => ({ status: 'pending', personId: askingMe(call, 'time.fix.decide') }),
    by: 'day',
    // Without a page of its own for a fix, the item leads to the approvals. The undo repeats the
    // arguments of the approval and adds the flag.
    item: call => fix => {
      const record = fixView(call, fix)
      const { id, name, reason } = record
      return {
        title: `${name} asks to fix ${fixText(call, fix)}`,
        sub: reason,
        since: fix.askedAt,
        from: { id: fix.personId, name },
        ...approvals,
        act: waitingAct(
          'time.fix.decide',
          [id, 'approve', ''],
          { label: 'Approve', done: `${name}'s attendance fix is approved. They hear in a few seconds.` },
          { args: [id, 'approve', '', { undo: true }], fn: 'time.fix.undo', id },
        ),
        record,
      }
    },
  }),
  'time.place': waitsIn(PlaceWishes, {
    badge,
    answeredBy: 'time.home.decide',
    // Who decides on places comes from placesToDecide and not from askingMe, and the status that
    // waits is called “waiting” here, not “pending”.
    where: call => ({ status: 'waiting', personId: placesToDecide(call) }),
    by: 'askedAt',
    // A wish with an earlier place in `from` is told as a change, one without as setting it for
    // the first time.
    item: call => wish => {
      const record = placeChangeView(call, wish)
      const { id, name, kind, place, reason } = record
      return {
        title: `${name} asks to ${wish.from ? 'change' : 'set'} their ${kind} location`,
        sub: [place, reason].filter(Boolean).join(' · '),
        since: wish.askedAt,
        from: { id: wish.personId, name },
        ...approvals,
        act: waitingAct(
          'time.home.decide',
          [id, 'approve', ''],
          {
            label: 'Approve',
            done: `${name}'s new ${kind} location is approved. They hear in a few seconds.`,
          },
          { args: [id, 'approve', '', { undo: true }], fn: 'time.home.undo', id },
        ),
        record,
      }
    },
  }),
  'time.review': waitsIn(Reviews, {
    badge,
    answeredBy: 'time.reviews.dismiss',
    where: call => ({ status: { in: ACTIVE_REVIEWS }, personId: askingMe(call, 'time.reviews.dismiss') }),
    by: 'day',
    down: true,
    // Has no act, so it can't be settled from the list: the item leads to the review itself. The
    // wait runs from the person's reply, or from the opening while there is none.
    item: call => review => {
      const record = waitingReview(call, review)
      const { id, personId, name, reason, level } = record
      return {
        title: `${name}'s check-ins want a look: ${reviewedTimeText(review)}`,
        sub: reason,
        since: review.repliedAt || review.openedAt,
        urgent: level === 'serious',
        from: { id: personId, name },
        page: 'time.review',
        params: { id },
        record,
      }
    },
  }),
  'time.deduction': waitsIn(Deductions, {
    badge,
    answeredBy: 'time.deductions.approve',
    // Deductions from the caller's own hours are kept out, so nobody is asked to approve one
    // against themselves.
    where: call => ({ status: 'pending', personId: { not: call.me.id } }),
    by: 'day',
    // `requestedBy` means two things: in the view it is a name, fit for the title, while on the
    // deduction it is the id that `from` needs. Mixing them up would show an id or link to nobody.
    item: call => deduction => {
      const record = deductionView(call, deduction)
      const { id, name, day, minutes, reason, requestedBy, requestedAt } = record
      const amount = durationText(minutes)
      return {
        title: `${requestedBy} asks to take ${amount} off ${name}'s ${shortDay(day, true)}`,
        sub: reason,
        since: requestedAt,
        from: { id: deduction.requestedBy, name: requestedBy },
        page: 'time.deduction',
        params: { id },
        act: waitingAct(
          'time.deductions.approve',
          [id],
          { label: 'Approve', done: `${amount} taken off ${name}'s hours. They hear in a few seconds.` },
          { args: [id, { undo: true }], fn: 'time.deductions.undo', id },
        ),
        record,
      }
    },
  }),
  'time.question': waitsIn(Reviews, {
    answeredBy: 'time.reviews.reply',
    // Reads the same reviews as time.review, but from the other side: those about the caller, who
    // is to explain them.
    where: call => ({ personId: call.me.id, status: { in: ['open', 'asked'] } }),
    // The status isn't enough, since a review can be open before anybody asked. One of the two
    // moments must be set, and `since` below relies on that.
    mayAnswer: (_call, { askedAt, personAskedAt }) => Boolean(askedAt || personAskedAt),
    by: 'day',
    item: call => review => ({
      title: `Tell your manager what happened: ${reviewedTimeText(review)}`,
      sub: waitingReview(call, review).reason,
      since: review.askedAt || review.personAskedAt,
      about: { start: review.day, end: lastReviewedDay(review) },
      page: 'time.review',
      params: { id: review.id },
      record: null,
    }),
  }),
  'time.warning': waitsIn(Warnings, {
    answeredBy: 'warnings.ack',
    where: call => ({ personId: call.me.id, acknowledgedAt: '', withdrawnAt: '' }),
    by: 'at',
    // `by` is an id, so the name is looked up, with one lookup set up for all of the caller's
    // warnings. There is no act here: the item leads to the warnings on their own profile.
    item(call) {
      const { nameOf } = everyone(call)
      return ({ personId, level, reason, by, at }) => ({
        title: `${nameOf(by)} sent you a ${lowerFirst(WARNING_LEVELS[level].title)}`,
        sub: reason,
        since: at,
        urgent: true,
        from: { id: by, name: nameOf(by) },
        page: 'people.profile',
        params: { id: personId, part: 'warnings' },
        record: null,
      })
    },
  }),
}
