/*
 * Compares the days of a group of people with the rules and tells, for each person and day
 * concerned, which review is known and what it should say now. foundOnDays does this as a
 * generator that only reads, so it can also be used to look ahead; reviewDays takes what it yields
 * and does the writing. The judge, the policy and the reviews are fetched once for the whole group
 * and then used for each person and day. The days have to come in ascending order, as the first
 * and the last are taken for the bounds.
 */
import { addDays, daysOf, monthStart } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import type { ReviewReason } from '../../../model/time/reviews'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { dayJudge, type PersonsDay } from '../attendance/judged-days'
import { companyCalendar, plannedPerson } from '../calendar'
import type { Whose } from '../leave/leave-records'
import { timePolicy } from '../policy'
import { timeSettings } from '../settings'
import { lastClosedDay } from './closed-day'
import { dayFindings } from './day-findings'
import { openReview, updateReview } from './keep-review'
import { type Review, Reviews } from './review-records'

export type Reviewed = readonly Readonly<Rec<Person>>[]

/** No others' records are read. */
export const ofOnly = (people: Reviewed): { personId?: Whose } => ({
  personId: people.length === 1 ? people[0]?.id : { in: people.map(({ id }) => id) },
})

/** What a review says now, or a new one would. */
export interface Found {
  personId: string
  known: Rec<Review> | undefined
  found: ReviewReason[]
}

interface Asked {
  /** nothing new is opened */
  onlyKnown?: boolean
}

/** Opens a review for each day that breaks a rule, unless only known ones are looked at, and clears what no longer holds. */
export function reviewDays(call: ChangeCall, people: Reviewed, days: string[], asked: Asked = {}) {
  for (const { known, ...judged } of foundOnDays(call, people, days, asked))
    if (known) updateReview(call, known, judged.found)
    else openReview(call, { ...judged, period: 'day' })
}

export function* foundOnDays(
  call: ReadCall,
  people: Reviewed,
  days: string[],
  { onlyKnown = false }: Asked,
): Generator<Found & { day: string }> {
  const reviews = reviewsAround(call, people, days)
  // A week's or month's review puts false into the set, which matches no day.
  const reviewed = new Set([...reviews.values()].map(({ period, day }) => period === 'day' && day))
  // This narrows the days for the group as a whole. A day stays if anyone has a review of it, so
  // each person is checked again below.
  const asked = onlyKnown ? days.filter(day => reviewed.has(day)) : days
  const [first, last] = [asked[0], asked.at(-1)]
  if (!first || !last) return
  const judge = dayJudge(call, monthStart(first), last, ofOnly(people).personId)
  const policy = timePolicy(call)
  const isSettlingIn = settlingDays(call)
  const closed = lastClosedDay(call)
  for (const person of people)
    for (const day of asked) {
      const { id: personId } = person
      const known = reviews.get(`${personId}|day|${day}`)
      if (!known && onlyKnown) continue
      const judged = judge(person, day)
      // Passed as a function, so the earlier days are judged only if the findings call for them.
      const before = () => daysOf(monthStart(day), addDays(day, -1)).map(each => judge(person, each))
      const found = dayFindings(judged, { before, policy, isClosed: day <= closed })
      if (known) yield { personId, day, known, found }
      else if (found.length && !isSettlingIn(person, day, judged)) {
        const told = reviews.get(`${personId}|month|${monthStart(day)}`)?.reasons ?? []
        // What the month's review tells and still holds isn't told again by the day. A finding
        // cleared there counts as news, and the list may end up empty.
        const news = found.filter(({ key }) => !told.some(reason => reason.key === key && !reason.cleared))
        yield { personId, day, known, found: news }
      }
    }
}

/** The reviews of these days and of their months. */
function reviewsAround(call: ReadCall, people: Reviewed, days: string[]) {
  const [first, last] = [days[0], days.at(-1)]
  // A month's review is filed under its first day. For 10 to 12 December this reads from the 1st,
  // or that review would be missed.
  const day = { from: first && monthStart(first), to: last }
  const reviews = first && people.length ? call.records(Reviews).find({ day, ...ofOnly(people) }) : []
  return new Map(reviews.map(review => [`${review.personId}|${review.period}|${review.day}`, review]))
}

const SETTLING_IN = 7

/**
 * Somebody's first days, and the first on another pattern, are noted quietly. Whoever comes back to their own after
 * temporary hours knows it already.
 */
export function settlingDays(call: ReadCall) {
  const { settlingIn } = timeSettings(call)
  const { ruleOn } = companyCalendar(call)
  return (person: Readonly<Rec<Person>>, day: string, { plan }: Pick<PersonsDay, 'plan'>) => {
    if (!settlingIn) return false
    if (person.startDate && day < addDays(person.startDate, SETTLING_IN)) return true
    // On a pattern that began on 1 December, the 7th is compared with 30 November, finds another
    // pattern and is quiet. The 8th is compared with the 1st, finds the same one and counts.
    const before = ruleOn(plannedPerson(person), addDays(day, -SETTLING_IN))
    return Boolean(plan.rule && before && !before.temporary && before.patternId !== plan.rule.patternId)
  }
}
