import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { givenName } from '../../../model/names'
import type { Deduction } from '../../../model/time/deductions'
import { FLAG_LABELS, type RecordEntry } from '../../../model/time/reviews'

const MOST_FACTS = 12
const LONGEST_FACT = 240

/** A warning's reason, facts and days, written from the ticked entries of somebody's record. */
export function warningFrom(name: string, entries: RecordEntry[], deductions: Deduction[]) {
  const reviews = entries.toSorted((one, other) => one.day.localeCompare(other.day))
  const days = [...reviews, ...deductions].map(({ day }) => day).sort()
  const kinds = [...new Set(reviews.flatMap(({ kinds: own }) => own))].map(key =>
    FLAG_LABELS[key].toLowerCase(),
  )
  const [first = '', last = ''] = [days[0], days.at(-1)]
  const period = days.length > 1 ? `${shortDay(first)} to ${shortDay(last)}` : shortDay(first, true)
  return {
    period,
    reason: reviews.length
      ? reviewsReason(reviews, kinds.join(', '))
      : deductionsReason(name, period, deductions),
    facts: [
      ...reviews
        .slice(0, MOST_FACTS)
        .map(
          ({ day, reason, recordedBy }) => `${shortDay(day, true)}: ${reason} (recorded by ${recordedBy})`,
        ),
      ...deductions.slice(0, MOST_FACTS).map(deductionFact),
    ].map(fact => fact.slice(0, LONGEST_FACT)),
  }
}

function reviewsReason(reviews: RecordEntry[], kinds: string) {
  const [first, last] = [reviews[0]?.day, reviews.at(-1)?.day]
  return reviews.length === 1
    ? `On ${shortDay(first, true)}, a check-in did not follow company policy: ${kinds}.`
    : `On ${reviews.length} days between ${shortDay(first)} and ${shortDay(last)}, check-ins did not follow company policy: ${kinds}.`
}

function deductionsReason(name: string, period: string, deductions: Deduction[]) {
  const when =
    deductions.length > 1 ? `${deductions.length} days between ${period.replace(' to ', ' and ')}` : period
  const reasons = deductions.map(({ reason }) => reason).join('; ')
  return `Time was taken off ${givenName(name)}'s working hours on ${when}: ${reasons}.`
}

function deductionFact({ day, minutes, reason, requestedBy, decidedBy }: Deduction) {
  const approved = decidedBy && decidedBy !== requestedBy ? `, approved by ${decidedBy}` : ''
  return `${shortDay(day, true)}: ${durationText(minutes)} taken off their hours: ${reason} (asked by ${requestedBy}${approved})`
}
