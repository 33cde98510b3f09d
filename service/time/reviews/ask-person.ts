import { addDays, dayBegins, dayOfMoment, daysOf, shortDay, todayBd } from '../../../model/dates'
import { stillHolding } from '../../../model/time/reviews'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { attendanceOn, hoursOf, isOpen, workdayNow } from '../attendance/punch'
import { momentOf } from '../attendance/punch-state'
import { companyCalendar, plannedPerson, workdays } from '../calendar'
import { leaveTaken } from '../leave/leave-taken'
import { timeSettings } from '../settings'
import { isAboutPlace } from './day-findings'
import { type Review, Reviews } from './review-records'

/** The service asks people while they work, and once a day at most, however much it finds. */
export function askPerson(call: ChangeCall, review: Rec<Review>) {
  const { id, personId, day, period } = review
  const reasons = stillHolding(review.reasons)
  const { autoAsk, autoAskLocation } = timeSettings(call)
  if (!autoAsk || (!autoAskLocation && reasons.some(({ key }) => isAboutPlace(key)))) return
  const at = nextAtWork(call, personId, addDays(dayOfMoment(review.openedAt), LONGEST_WAIT))
  if (!at) return
  const now = call.now.toISOString()
  if (at > now) return call.later(askLater, { id }, { at: new Date(at), key: id })

  call.records(Reviews).change(id, { personAskedAt: now })
  const when = period === 'day' ? `${shortDay(day, true)}: ` : ''
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'review.asked',
    text: `${when}${reasons[0]?.facts[0]}. Tell your manager what happened.`,
    link: `time.review?id=${id}`,
  })
}

/** Unless somebody was faster: the reviewer asked or closed it, or the person explained. */
export const askLater = job<{ id: string }>('time.ask_person', {
  run(call, { id }) {
    const review = call.records(Reviews).get(id)
    if (review?.status === 'open' && !review.personAskedAt) askPerson(call, review)
  },
})

/** When somebody works who has no set hours. */
const USUAL_HOURS = { start: 9 * 60, end: 18 * 60 }

/** After so many days the service asks no more: the reviewer does, where it still matters. */
const LONGEST_WAIT = 31

/** The next moment, or this one, at which somebody works whom the service didn't ask on the same day. */
function nextAtWork(call: ReadCall, personId: string, until: string) {
  const person = everyone(call).byId.get(personId)
  if (!person) return undefined
  const today = todayBd(call.now)
  const now = call.now.toISOString()
  const earliest = wasAskedOn(call, personId, today) ? dayBegins(addDays(today, 1)) : now
  const attendance = attendanceOn(call, personId, workdayNow(call, personId))
  if (earliest === now && attendance && isOpen(call, attendance)) return now

  // a night that began yesterday may go on
  const from = addDays(today, -1)
  const works = workdays(call)(personId)
  const leave = new Set(leaveTaken(call, from, until, personId).map(({ day }) => day))
  for (const day of daysOf(from, until)) {
    if (!works(day) || leave.has(day)) continue
    const hours = hoursOf(companyCalendar(call).plannedDay(plannedPerson(person), day)) ?? USUAL_HOURS
    const start = momentOf(day, hours.start)
    if (momentOf(day, hours.end) > earliest) return start > earliest ? start : earliest
  }
  return undefined
}

const wasAskedOn = (call: ReadCall, personId: string, day: string) =>
  call
    .records(Reviews)
    .find({ personId })
    .some(({ personAskedAt }) => dayOfMoment(personAskedAt) === day)
