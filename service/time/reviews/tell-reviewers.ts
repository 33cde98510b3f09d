import { shortDay } from '../../../model/dates'
import { ACTIVE_REVIEWS } from '../../../model/time/reviews'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { approversOf } from '../leave/approvers'
import { type Review, Reviews } from './review-records'

type Opened = Review & { id: string }

/** Those who answer for many people hear once of all who didn't come on a day, and of everything else one by one. */
export function tellReviewers(call: ChangeCall, review: Opened) {
  if (isAbsence(review)) tellAbsencesLater(call, review.day)
  else tellOfOne(call, approversOf(call, review.personId, 'time.reviews.dismiss'), review)
}

const isAbsence = ({ period, reasons }: Review) =>
  period === 'day' && reasons.every(({ key }) => key === 'time.missed_day')

const HOUR = 3_600_000

/** With the full hour: a day is closed person by person, which takes minutes where thousands work. */
function tellAbsencesLater(call: ChangeCall, day: string) {
  const from = Math.floor(call.now.getTime() / HOUR) * HOUR
  const [since, until] = [from, from + HOUR].map(time => new Date(time).toISOString()) as [string, string]
  call.later(tellAbsences, { day, since, until }, { at: new Date(until), key: `${day}|${until}` })
}

export const tellAbsences = job<{ day: string; since: string; until: string }>('time.tell_absences', {
  run(call, { day, since, until }) {
    const absences = call
      .records(Reviews)
      .find({ status: { in: ACTIVE_REVIEWS }, day })
      .filter(review => isAbsence(review) && review.openedAt >= since && review.openedAt < until)
    const byReviewer = new Map<string, Opened[]>()
    for (const review of absences)
      for (const reviewer of approversOf(call, review.personId, 'time.reviews.dismiss'))
        byReviewer.set(reviewer, [...(byReviewer.get(reviewer) ?? []), review])
    for (const [reviewer, [first, ...others]] of byReviewer)
      if (first && !others.length) tellOfOne(call, reviewer, first)
      else
        notify(call, {
          to: reviewer,
          kind: 'time',
          event: 'review.opened',
          text: `${others.length + 1} people of your team didn't check in on ${shortDay(day, true)}.`,
          link: 'time.approvals',
        })
  },
})

function tellOfOne(call: ChangeCall, to: string | string[], { id, personId, day, period, reasons }: Opened) {
  const name = everyone(call).nameOf(personId)
  // of a week or a month the finding names the time itself
  const when = period === 'day' ? shortDay(day, true) : ''
  notify(call, {
    to,
    kind: 'time',
    event: 'review.opened',
    about: personId,
    text: `${[name, when].filter(Boolean).join(', ')}: ${reasons[0]?.facts[0]}.`,
    link: `time.review?id=${id}`,
  })
}
