import { dayBegins } from '../../model/dates'
import { remembered } from '../../model/remembered'
import type { DayPlan } from '../../model/time/day-plan'
import { blocksOf, openUntil, type Stay } from '../../model/time/judged-day'
import type { ReadCall } from '../kernel/call'
import { companyPauses } from '../kernel/company-details'

/**
 * Tells whether the company was paused for some or all of a day's working time, or while somebody was still there: nobody
 * could check in or out then.
 */
export function pausedDays(call: ReadCall) {
  const pauses = companyPauses(call)
  const pausesOn = remembered((day: string) => {
    const minutesInto = (moment: string) => (Date.parse(moment) - Date.parse(dayBegins(day))) / 60_000
    return pauses
      .map(({ from, to = FOREVER }) => ({ from: minutesInto(from), to: minutesInto(to) }))
      .filter(({ from, to }) => from < LATEST_END && to > 0)
  })
  return (day: string, plan: DayPlan, stay?: Stay): 'some' | 'all' | undefined => {
    const pausesThen = pausesOn(day)
    if (!pausesThen.length) return undefined
    const { begins, ends } = workingTime(plan)
    const isPaused = (from: number, to: number) =>
      pausesThen.some(pause => pause.from < to && from < pause.to)
    if (pausesThen.some(({ from, to }) => from <= begins && ends <= to)) return 'all'
    const hasTime = plan.state !== 'off' && plan.state !== 'holiday'
    const isOpenStay = stay && stay.out === undefined && isPaused(stay.in, openUntil(stay))
    return isOpenStay || (hasTime && isPaused(begins, ends)) ? 'some' : undefined
  }
}

const FOREVER = '9999-12-31T00:00:00Z'

/** A night's shift ends on the next day. */
const LATEST_END = 2 * 1440

/** Whoever has no set hours may work from morning to night. A day off is a whole one. */
function workingTime({ state, day }: DayPlan) {
  if (state === 'off' || state === 'holiday') return { begins: 0, ends: 1440 }
  const blocks = state === 'work' && day ? blocksOf(day) : []
  return { begins: blocks[0]?.from ?? MORNING, ends: blocks.at(-1)?.to ?? NIGHT }
}

const [MORNING, NIGHT] = [6 * 60, 22 * 60]
