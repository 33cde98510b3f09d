import { addDays, daysOf, monthStart, todayBd } from '../../../model/dates'
import { inShares } from '../../../model/in-shares'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { everyone } from '../../people'
import { staff } from '../calendar'
import type { Leave } from '../leave/leave-records'
import { timeSettings } from '../settings'
import { CLOSING_HOUR } from './closed-day'
import { foundOnDays, type Reviewed, reviewDays } from './review-days'
import { foundInPeriods, reviewPeriodsOf } from './review-periods'

/** Looks at a day anew once what changed it is done; it's the service that asks then, not whoever checked in. */
export const reviewLater = (call: ChangeCall, personId: string, day: string) =>
  call.later(reviewOne, { personId, day }, { key: `${personId}|${day}` })

/** Leave explains days without a check-in; withdrawn, it leaves them to be explained. */
export function reviewLeaveLater(
  call: ChangeCall,
  { personId, start, end, approved }: Pick<Leave, 'personId' | 'start' | 'end' | 'approved'>,
) {
  if (approved) reviewLeaveLater(call, { personId, start: approved.start, end: approved.end })
  const today = todayBd(call.now)
  // nobody is asked about months that are over, but what is known of them is put right
  if (end < monthStart(today)) reviewSinceLater(call, [personId], start, end)
  else for (const day of daysOf(start, end < today ? end : today)) reviewLater(call, personId, day)
}

export const reviewOne = job<{ personId: string; day: string }>('time.review_day', {
  run(call, { personId, day }) {
    const people = peopleOf(call, [personId])
    reviewDays(call, people, [day])
    reviewPeriodsOf(call, people, [day])
    closeDaysLater(call)
  },
})

interface ManyDays {
  people: string[]
  days: string[]
  /** they are over only now: who broke a rule is asked about it */
  closing?: true
}

/** The same for a whole file of days; those long past are only put right, and told with their month. */
export const reviewManyLater = (call: ChangeCall, days: { personId: string; day: string }[], key: string) =>
  reviewEachLater(
    call,
    [...new Set(days.map(({ personId }) => personId))],
    { days: [...new Set(days.map(({ day }) => day))].sort() },
    key,
  )

/** Hours that changed for days that are past. */
export function reviewSinceLater(call: ChangeCall, people: string[], from: string, to = todayBd(call.now)) {
  const days = daysOf(from, to)
  if (days.length) reviewEachLater(call, people, { days }, randomText())
}

/** A holiday that is entered afterwards explains why nobody came. */
export function reviewEverybodyLater(call: ChangeCall, days: string[]) {
  const past = days.filter(day => day <= todayBd(call.now)).sort()
  const people = staff(call).map(({ id }) => id)
  if (past.length) reviewEachLater(call, people, { days: past }, past.join())
}

/** Whoever saves would wait while thousands are looked at, or written down one by one. */
const reviewEachLater = (call: ChangeCall, people: string[], what: Omit<ManyDays, 'people'>, key: string) =>
  call.inSteps(
    reviewShare,
    inShares(people, AT_ONCE).map(ids => ({ people: ids, ...what })),
    { key },
  )

const AT_ONCE = 200

/** Finds beside all who save for whom there is something to ask or to put right: those alone are looked at again, one by one. */
export const reviewShare = job<ManyDays, string[]>('time.review_share', {
  prepare: async (call, { people: ids, days, closing }) =>
    call.company.db.snapshot(() => {
      const people = peopleOf(call, ids)
      const all = [
        ...foundOnDays(call, people, days, { onlyKnown: !closing }),
        ...foundInPeriods(call, people, days),
      ]
      const concerned = all.filter(({ known, found }) => known || found.length)
      return [...new Set(concerned.map(({ personId }) => personId))]
    }),
  run(call, { people: _all, ...what }) {
    for (const id of call.prepared) call.later(reviewMany, { people: [id], ...what }, { key: randomText() })
  },
})

export const reviewMany = job<ManyDays>('time.review_days', {
  run(call, { people: ids, days, closing }) {
    const people = peopleOf(call, ids)
    reviewDays(call, people, days, { onlyKnown: !closing })
    reviewPeriodsOf(call, people, days)
  },
})

function peopleOf(call: ReadCall, ids: string[]): Reviewed {
  if (!timeSettings(call).attendanceOn) return []
  return ids.flatMap(id => everyone(call).byId.get(id) ?? [])
}

/** Of the time in which the service didn't run, no more is caught up on. */
const LONGEST_PAUSE = 7

/**
 * Once a day, when all shifts of the day before have ended, with the week and the month if that was their last day.
 * Forgotten check-outs of a night show a day later.
 */
export const closeDays = job<{ due: string } | null>('time.close_days', {
  run(call, data) {
    if (!timeSettings(call).attendanceOn) return
    closeNextDay(call)
    const today = todayBd(call.now)
    const due = [data?.due ?? today, addDays(today, -LONGEST_PAUSE)].sort().at(-1) as string
    const days = daysOf(addDays(due, -2), addDays(today, -1))
    const people = staff(call).map(({ id }) => id)
    reviewEachLater(call, people, { days, closing: true }, today)
  },
})

/** One that is due already isn't put off: somebody may have checked in a moment before. */
export function closeDaysLater(call: ChangeCall) {
  if (timeSettings(call).attendanceOn && !call.isDue(closeDays, 'daily')) closeNextDay(call)
}

function closeNextDay(call: ChangeCall) {
  const today = todayBd(call.now)
  const morning = closingOf(today)
  const due = morning > call.now ? today : addDays(today, 1)
  call.later(closeDays, { due }, { at: closingOf(due), key: 'daily' })
}

const closingOf = (day: string) => new Date(`${day}T${CLOSING_HOUR}:00:00+06:00`)
