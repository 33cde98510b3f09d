import { dayBegins } from '../../model/dates'
import { remembered } from '../../model/remembered'
import type { DayPlan } from '../../model/time/day-plan'
import { blocksOf, openUntil, type Stay } from '../../model/time/judged-day'
import type { ReadCall } from '../kernel/call'
import { companyPauses } from '../kernel/company-details'

/**
 * Tells whether the company was paused for some of a day's working time, or while somebody was still there: nobody could
 * check in or out then.
 */
export function pausedDays(call: ReadCall) {
  const pauses = companyPauses(call)
  const pausesOn = remembered((day: string) => {
    const minutesInto = (moment: string) => (Date.parse(moment) - Date.parse(dayBegins(day))) / 60_000
    return pauses
      .map(({ from, to = FOREVER }) => ({ from: minutesInto(from), to: minutesInto(to) }))
      .filter(({ from, to }) => from < LATEST_END && to > 0)
  })
  return (day: string, plan: DayPlan, stay?: Stay) => {
    const pausesThen = pausesOn(day)
    if (!pausesThen.length) return false
    const isPaused = (begins: number, ends: number) =>
      pausesThen.some(({ from, to }) => from < ends && begins < to)
    if (stay && stay.out === undefined && isPaused(stay.in, openUntil(stay))) return true
    const { begins, ends } = workingTime(plan)
    return isPaused(begins, ends)
  }
}

const FOREVER = '9999-12-31T00:00:00Z'

/** A night's shift ends on the next day. */
const LATEST_END = 2 * 1440

/** Whoever has no set hours may work at any time of the day. A day off has no such time: only a pause of all of it counts. */
function workingTime({ state, day }: DayPlan) {
  if (state === 'off' || state === 'holiday') return { begins: 1440, ends: 0 }
  const blocks = state === 'work' && day ? blocksOf(day) : []
  return { begins: blocks[0]?.from ?? 0, ends: blocks.at(-1)?.to ?? 1440 }
}
