import { addDays, monthStart } from '../../../model/dates'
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

/** Opens a review for each day that breaks a rule, unless only known ones count, and clears what no longer holds. */
export function reviewDays(call: ChangeCall, people: Reviewed, days: string[], { onlyKnown = false } = {}) {
  const [first, last] = [days[0], days.at(-1)]
  if (!first || !last) return
  const from = monthStart(first)
  const personId = people.length === 1 ? people[0]?.id : undefined
  const judge = dayJudge(call, from, last, personId)
  const policy = timePolicy(call)
  const isSettlingIn = settlingDays(call)
  const reviews = new Map(
    call
      .records(Reviews)
      .find({ day: { from, to: last }, ...(personId && { personId }) })
      .map(review => [`${review.personId}|${review.period}|${review.day}`, review]),
  )
  for (const person of people)
    for (const day of days) {
      const known = reviews.get(`${person.id}|day|${day}`)
      if (!known && onlyKnown) continue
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
