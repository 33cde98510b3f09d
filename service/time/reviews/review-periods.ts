import { addDays, monthStart } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { lastReviewedDay, type ReviewedTime } from '../../../model/time/reviews'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyCalendar } from '../calendar'
import { dayCounter } from '../hours/counted-days'
import { timePolicy } from '../policy'
import { lastClosedDay } from './closed-day'
import { openReview, updateReview } from './keep-review'
import { monthFindings, weekFindings } from './period-findings'
import { type Found, ofOnly, type Reviewed, settlingDays } from './review-days'
import { Reviews } from './review-records'

/**
 * Looks at the weeks and months around these days that are over: opens a review for who broke a rule that only the whole
 * period shows, and clears what no longer holds.
 */
export function reviewPeriodsOf(call: ChangeCall, people: Reviewed, days: string[]) {
  for (const { known, ...judged } of foundInPeriods(call, people, days))
    if (known) updateReview(call, known, judged.found)
    else openReview(call, judged)
}

export function* foundInPeriods(call: ReadCall, people: Reviewed, days: string[]) {
  for (const time of endedPeriods(call, days)) yield* foundIn(call, people, time)
}

function endedPeriods(call: ReadCall, days: string[]): ReviewedTime[] {
  const { weekStart } = companyCalendar(call)
  const closed = lastClosedDay(call)
  const starts = (startOf: (day: string) => string) => [...new Set(days.map(startOf))]
  return [
    ...starts(weekStart).map(day => ({ period: 'week' as const, day })),
    ...starts(day => monthStart(day)).map(day => ({ period: 'month' as const, day })),
  ].filter(time => lastReviewedDay(time) <= closed)
}

/** What a day's review told already isn't told again, and nobody is asked about a time long past. */
function* foundIn(call: ReadCall, all: Reviewed, time: ReviewedTime): Generator<Found & ReviewedTime> {
  const { period, day: from } = time
  const to = lastReviewedDay(time)
  const reviews = groupBy(
    call.records(Reviews).find({ day: { from, to }, ...ofOnly(all) }),
    review => review.personId,
  )
  const isLatest = lastReviewedDay({ period, day: addDays(to, 1) }) > lastClosedDay(call)
  // a week that was cut short has the next one's review among its days
  const isOfPeriod = (review: ReviewedTime) => review.period === period && review.day === from
  const isKnown = ({ id }: { id: string }) => reviews.get(id)?.some(isOfPeriod)
  const people = isLatest ? all : all.filter(isKnown)
  if (!people.length) return
  const count = dayCounter(call, from, to, ofOnly(people))
  const policy = timePolicy(call)
  const isSettlingIn = settlingDays(call)
  for (const person of people) {
    const counted = count(person)
    const days = counted.days.filter(day => !isSettlingIn(person, day.day, day))
    const weeks = days.length === counted.days.length ? counted.weeks : []
    const found =
      period === 'month'
        ? monthFindings(from, days, policy)
        : weeks.flatMap(week => weekFindings(week, policy))
    const own = reviews.get(person.id) ?? []
    const known = own.find(isOfPeriod)
    const told = own.flatMap(review => (review.period === 'day' ? review.reasons : []))
    const news = found.filter(
      ({ key }) =>
        known?.reasons.some(reason => reason.key === key) ||
        !told.some(reason => reason.key === key && !reason.cleared),
    )
    if (known || isLatest) yield { personId: person.id, ...time, known, found: news }
  }
}
