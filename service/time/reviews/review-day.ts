/*
 * Judges one person's day against the attendance rules and opens, updates or closes the review
 * kept for it. A changed day comes in through reviewLater, which queues reviewOne, while closeDays
 * goes over the two days before today for the staff. Both end in reviewDay, which judges the day
 * after the earlier ones of its month and hands the findings to updateReview if a review is known,
 * or to openReview if not. Both jobs also plan the next daily run under one key, so the chain
 * carries on while attendance is switched on.
 */
import { addDays, monthStart, todayBd } from '../../../model/dates'
import { daysOf } from '../../../model/time/leave'
import type { ReviewReason } from '../../../model/time/reviews'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { dayJudge } from '../attendance/judged-days'
import { staff } from '../calendar'
import { approversOf } from '../leave/approvers'
import { timePolicy } from '../policy'
import { timeSettings } from '../settings'
import { dayFindings, isAboutPlace } from './day-findings'
import { type Review, Reviews } from './review-records'

const SETTLING_IN = 7

/** Looks at a day anew once what changed it is done; it's the service that asks then, not whoever checked in. */
export const reviewLater = (call: ChangeCall, personId: string, day: string) =>
  call.later(reviewOne, { personId, day }, { key: `${personId}|${day}` })

export const reviewOne = job<{ personId: string; day: string }>('time.review_day', {
  run(call, { personId, day }) {
    reviewDay(call, personId, day)
    // closeDays plans no successor while attendance is off, so a day looked at after it is on
    // again sets the daily run going.
    closeDaysLater(call)
  },
})

/** Opens a review where a rule is broken, and clears what no longer holds. */
function reviewDay(call: ChangeCall, personId: string, day: string) {
  const person = everyone(call).byId.get(personId)
  if (!person || !timeSettings(call).attendanceOn) return
  const from = monthStart(day)
  // Judging starts at the first of the month, because the findings for this day also depend on the
  // days before it: for 3 December those are the 1st and the 2nd.
  const judge = dayJudge(call, from, day, personId)
  const before = daysOf(from, addDays(day, -1)).map(each => judge(person, each))
  const found = dayFindings(judge(person, day), before, timePolicy(call))
  // A known review is updated before the exceptions below are looked at, even when nothing is
  // found: that is how its findings get cleared.
  const known = call.records(Reviews).first({ personId, day })
  if (known) return void updateReview(call, known, found)

  // Days are ISO text, so they compare in date order. A start on 1 December gives 8 December as
  // the limit: the 1st to the 7th are quiet, the 8th isn't.
  const isNew = timeSettings(call).settlingIn && day < addDays(person.startDate || day, SETTLING_IN)
  // Nobody gets a review that they would have to decide on themselves.
  if (!found.length || isNew || approversOf(call, personId).includes(personId)) return
  openReview(call, { personId, day, found })
}

function openReview(
  call: ChangeCall,
  { personId, day, found }: { personId: string; day: string; found: ReviewReason[] },
) {
  const { autoAsk, autoAskLocation } = timeSettings(call)
  const now = call.now.toISOString()
  // One finding about a place among several is enough to hold the question back, unless
  // autoAskLocation is on too.
  const isAsked = autoAsk && (autoAskLocation || !found.some(({ key }) => isAboutPlace(key)))
  const { id } = call.records(Reviews).add({
    personId,
    day,
    period: 'day',
    status: 'open',
    reasons: found,
    openedAt: now,
    personAskedAt: isAsked ? now : '',
    thread: [],
    ...NOBODY_YET,
  })
  const name = everyone(call).nameOf(personId)
  const link = `time.review?id=${id}`
  notify(call, {
    to: approversOf(call, personId),
    kind: 'time',
    event: 'review.opened',
    text: `${name}: ${found[0]?.facts[0]}.`,
    link,
  })
  if (isAsked)
    notify(call, {
      to: personId,
      kind: 'time',
      event: 'review.asked',
      text: `${found[0]?.facts[0]}. Tell your manager what happened.`,
      link,
    })
}

/**
 * Empty text means that it hasn't happened yet, so these fields can be tested for truth, as
 * updateReview does with closedBy.
 */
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
function updateReview(call: ChangeCall, review: ReturnType<typeof findReview>, found: ReviewReason[]) {
  const isRecorded = review.status === 'recorded'
  // Findings are matched by key. Stored ones keep their place and get fresh facts or the cleared
  // mark; new ones are added at the end, marked late if the review was recorded before they came
  // up.
  const reasons = [
    ...review.reasons.map(reason => {
      const now = found.find(({ key }) => key === reason.key)
      return now ? { ...reason, facts: now.facts, cleared: false } : { ...reason, cleared: true }
    }),
    ...found
      .filter(({ key }) => !review.reasons.some(reason => reason.key === key))
      .map(reason => ({ ...reason, ...(isRecorded && { late: true }) })),
  ]
  // Spreading the stored reason keeps the order of its properties, so equal findings give equal
  // text and nothing is written.
  if (JSON.stringify(reasons) === JSON.stringify(review.reasons)) return
  const isSettled = review.status === 'open' && reasons.every(({ cleared }) => cleared)
  // Dismissed with nobody in closedBy means that it was closed below, without a person. Only such
  // a review opens again by itself; a dismissal with a name in it stands.
  const isBack = review.status === 'dismissed' && !review.closedBy && reasons.some(({ cleared }) => !cleared)
  call.records(Reviews).change(review.id, {
    reasons,
    ...(isSettled && {
      status: 'dismissed',
      closedAt: call.now.toISOString(),
      thread: [
        ...review.thread,
        message(call, 'system', 'The day was put right, so nothing is left to review.'),
      ],
    }),
    ...(isBack && { status: 'open', closedAt: '' }),
  })
}

const findReview = (call: ChangeCall, id: string) => call.records(Reviews).need(id)

export const message = (call: ChangeCall, role: Review['thread'][number]['role'], text: string) => ({
  id: randomText(),
  role,
  by: role === 'system' ? '' : call.me.id,
  at: call.now.toISOString(),
  text,
})

/** Once a day, when all shifts of the day before have ended; forgotten check-outs of a night show a day later. */
export const closeDays = job<null>('time.close_days', {
  run(call) {
    closeDaysLater(call)
    const today = todayBd(call.now)
    for (const { id } of staff(call))
      for (const day of [addDays(today, -2), addDays(today, -1)]) reviewDay(call, id, day)
  },
})

export function closeDaysLater(call: ChangeCall) {
  if (!timeSettings(call).attendanceOn) return
  // At 09:59 the run is set for 10:00 today, at exactly 10:00 for tomorrow. The offset is fixed,
  // so adding 24 hours lands on 10:00 again.
  const morning = new Date(`${todayBd(call.now)}T10:00:00+06:00`)
  const at = morning > call.now ? morning : new Date(morning.getTime() + 24 * 3_600_000)
  call.later(closeDays, null, { at, key: 'daily' })
}
