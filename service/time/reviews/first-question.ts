import { type FlagKey, reviewedTimeText, stillHolding } from '../../../model/time/reviews'
import type { Review } from './review-records'

/** What a day's finding makes one ask; of a doubtful place the reviewer asks where they were. */
const ASKED: Partial<Record<FlagKey, string>> = {
  'time.late_in': 'why you started late',
  'time.early_out': 'why you left early',
  'time.short_day': 'why you worked fewer hours',
  'break.over_allowance': 'why your break was longer',
  'break.outside_hours': 'why you took your break then',
  'time.no_checkout': 'when you left',
  'time.missed_day': "why you didn't check in",
  'time.work_on_leave': 'why you worked during your leave',
  'out.moved': 'where you were when you checked out',
}

/** For a reviewer to begin with, by the gravest thing that still holds. */
export function firstQuestion(review: Review) {
  const when = reviewedTimeText(review)
  if (review.period !== 'day') return `Can you tell me what happened in ${when}?`
  const holding = stillHolding(review.reasons)
  const gravest = holding.find(({ level }) => level === 'serious') ?? holding[0]
  const asked = gravest && ASKED[gravest.key]
  return asked ? `Can you tell me ${asked} on ${when}?` : ''
}
