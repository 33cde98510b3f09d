/*
 * Turns chosen record entries and deductions into the text of a warning: the period, one reason
 * sentence and a list of facts. Entries are sorted by day first, and the sentence and facts both
 * rely on that order. Deductions shape the reason only when there are no entries, but they always
 * count towards the period and follow the entries in the facts.
 */
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { givenName } from '../../../model/names'
import type { Deduction } from '../../../model/time/deductions'
import { lastReviewedDay, type RecordEntry, reviewedTimeText } from '../../../model/time/reviews'

const MOST_REVIEWS = 12
const MOST_FACTS = 50
const LONGEST_FACT = 240

type Recorded = Pick<RecordEntry, 'period' | 'day' | 'days' | 'labels' | 'reason' | 'recordedBy'>

/** A warning's reason, facts and days, written from the ticked entries of somebody's record. */
export function warningFrom(name: string, entries: Recorded[], deductions: Deduction[]) {
  // Days are year-first strings, so comparing them as text is comparing dates. `toSorted` leaves
  // the caller's array alone.
  const reviews = entries.toSorted((one, other) => one.day.localeCompare(other.day))
  const spans = [
    ...reviews.map(review => ({ from: review.day, to: lastReviewedDay(review) })),
    ...deductions.map(({ day }) => ({ from: day, to: day })),
  ]
  const first = spans.map(({ from }) => from).sort()[0] ?? ''
  // The latest end need not belong to the entry that starts last, so the ends are sorted on their
  // own.
  const last =
    spans
      .map(({ to }) => to)
      .sort()
      .at(-1) ?? ''
  const isOneDay = spans.length === 1 && first === last
  const period = isOneDay ? shortDay(first, true) : `${shortDay(first)} to ${shortDay(last)}`
  // Twelve entries and twelve deductions at most go in, then the list is cut to 50 facts of 240
  // characters. Twelve weeks with five days each make 72 facts, which leaves no room for
  // deductions.
  return {
    period,
    reason: reviews.length ? reviewsReason(reviews) : deductionsReason(name, period, deductions),
    facts: [
      ...reviews.slice(0, MOST_REVIEWS).flatMap(reviewFacts),
      ...deductions.slice(0, MOST_REVIEWS).map(deductionFact),
    ]
      .slice(0, MOST_FACTS)
      .map(fact => fact.slice(0, LONGEST_FACT)),
  }
}

function reviewsReason(reviews: Recorded[]) {
  const labels = reviews.flatMap(review => review.labels).map(label => label.toLowerCase())
  // The set keeps each label once, in order of first appearance.
  const broken = `did not follow company policy: ${[...new Set(labels)].join(', ') || 'see the facts'}.`
  const [first, last] = [reviews[0], reviews.at(-1)]
  if (!first || !last) return ''
  const isDays = reviews.every(({ period }) => period === 'day')
  // The same object at both ends means there is just one entry.
  if (first === last)
    return `${isDays ? 'On' : 'In'} ${reviewedTimeText(first)}, ${isDays ? 'a check-in' : 'attendance'} ${broken}`
  if (isDays)
    return `On ${reviews.length} days between ${shortDay(first.day)} and ${shortDay(last.day)}, check-ins ${broken}`
  const until = reviews.map(lastReviewedDay).sort().at(-1)
  return `Between ${shortDay(first.day)} and ${shortDay(until)}, attendance ${broken}`
}

/** Of a week or a month the sentence names the time itself, and its days follow. */
function reviewFacts({ period, day, days, reason, recordedBy }: Recorded) {
  const fact = `${reason} (recorded by ${recordedBy})`
  if (period === 'day') return [`${shortDay(day, true)}: ${fact}`]
  return [fact, ...days.map(each => `${shortDay(each.day, true)}: ${each.text}`)]
}

function deductionsReason(name: string, period: string, deductions: Deduction[]) {
  // "2 Dec to 9 Dec" becomes "2 days between 2 Dec and 9 Dec".
  const when =
    deductions.length > 1 ? `${deductions.length} days between ${period.replace(' to ', ' and ')}` : period
  const reasons = deductions.map(({ reason }) => reason).join('; ')
  return `Time was taken off ${givenName(name)}'s working hours on ${when}: ${reasons}.`
}

function deductionFact({ day, minutes, reason, requestedBy, decidedBy }: Deduction) {
  // Approval is mentioned only if somebody other than the asker decided.
  const approved = decidedBy && decidedBy !== requestedBy ? `, approved by ${decidedBy}` : ''
  return `${shortDay(day, true)}: ${durationText(minutes)} taken off their hours: ${reason} (asked by ${requestedBy}${approved})`
}
