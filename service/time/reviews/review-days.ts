import { addDays, monthStart } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { Person } from '../../../model/people/person'
import { daysOf } from '../../../model/time/leave'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { dayJudge, type PersonsDay } from '../attendance/judged-days'
import { timePolicy } from '../policy'
import { timeSettings } from '../settings'
import { dayFindings } from './day-findings'
import { openReview, updateReview } from './keep-review'
import { Reviews } from './review-records'

export type Reviewed = readonly Readonly<Rec<Person>>[]

/** Of a single person no others' records are read. */
export const ofOnly = ([one, other]: Reviewed): { personId?: string } =>
  one && !other ? { personId: one.id } : {}

/** Looks at the days anew that have a review. */
export function reviewKnownDays(call: ChangeCall, people: Reviewed, days: string[]) {
  const reviews = call.records(Reviews).find({ period: 'day', day: { from: days[0], to: days.at(-1) } })
  for (const [day, known] of groupBy(reviews, review => review.day)) {
    const concerned = new Set(known.map(({ personId }) => personId))
    if (days.includes(day))
      reviewDays(
        call,
        people.filter(({ id }) => concerned.has(id)),
        [day],
      )
  }
}

/** Opens a review for each day that breaks a rule, and clears what no longer holds. */
export function reviewDays(call: ChangeCall, people: Reviewed, days: string[]) {
  const [first, last] = [days[0], days.at(-1)]
  if (!first || !last || !people.length) return
  const from = monthStart(first)
  const judge = dayJudge(call, from, last, ofOnly(people).personId)
  const policy = timePolicy(call)
  const isSettlingIn = settlingDays(call)
  const reviews = new Map(
    call
      .records(Reviews)
      .find({ day: { from, to: last }, ...ofOnly(people) })
      .map(review => [`${review.personId}|${review.period}|${review.day}`, review]),
  )
  for (const person of people)
    for (const day of days) {
      const known = reviews.get(`${person.id}|day|${day}`)
      const judged = judge(person, day)
      const before = () => daysOf(monthStart(day), addDays(day, -1)).map(each => judge(person, each))
      const found = dayFindings(judged, before, policy)
      if (known) updateReview(call, known, found)
      else if (found.length && !isSettlingIn(person, day, judged)) {
        const told = reviews.get(`${person.id}|month|${monthStart(day)}`)?.reasons ?? []
        const news = found.filter(({ key }) => !told.some(reason => reason.key === key && !reason.cleared))
        openReview(call, { personId: person.id, period: 'day', day, found: news })
      }
    }
}

const SETTLING_IN = 7

/** Somebody's first days, and the first with other hours, are noted quietly. */
export function settlingDays(call: ReadCall) {
  const { settlingIn } = timeSettings(call)
  return ({ startDate }: Pick<Person, 'startDate'>, day: string, { plan }: Pick<PersonsDay, 'plan'>) =>
    settlingIn && [startDate, plan.rule?.from].some(from => from && day < addDays(from, SETTLING_IN))
}
