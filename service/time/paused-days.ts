import { dayBegins } from '../../model/dates'
import { remembered } from '../../model/remembered'
import type { DayPlan } from '../../model/time/day-plan'
import { blocksOf } from '../../model/time/judged-day'
import type { ReadCall } from '../kernel/call'
import { companyPauses } from '../kernel/company-details'

/** Tells whether the company was paused for some of a day's working time: nobody could check in or out then. */
export function pausedDays(call: ReadCall) {
  const pauses = companyPauses(call)
  const pausesOn = remembered((day: string) => {
    const minutesInto = (moment: string) => (Date.parse(moment) - Date.parse(dayBegins(day))) / 60_000
    return pauses
      .map(({ from, to = FOREVER }) => ({ from: minutesInto(from), to: minutesInto(to) }))
      .filter(({ from, to }) => from < LATEST_END && to > 0)
  })
  return (day: string, plan: DayPlan) => {
    const pausesThen = pausesOn(day)
    if (!pausesThen.length) return false
    const { begins, ends } = workingTime(plan)
    return pausesThen.some(({ from, to }) => from < ends && begins < to)
  }
}

const FOREVER = '9999-12-31T00:00:00Z'

/** A night's shift ends on the next day. */
const LATEST_END = 2 * 1440

/** Whoever has no set hours may work at any time of the day. */
function workingTime({ state, day }: DayPlan) {
  const blocks = state === 'work' && day ? blocksOf(day) : []
  return { begins: blocks[0]?.from ?? 0, ends: blocks.at(-1)?.to ?? 1440 }
}
