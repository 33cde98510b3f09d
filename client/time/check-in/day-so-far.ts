import { durationText } from '../../../model/durations'
import { minutesOfTime } from '../../../model/time/pattern-arithmetic'
import type { PunchState } from '../../../model/time/punch'
import { nowBd } from '../../core/bd-clock'

/** The time of day in Dhaka, on the clock the person chose. */
export const clockNow = () =>
  nowBd().toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit', timeZone: 'UTC' })

/** Minutes since a time of day; one that is still to come was yesterday's. */
export function minutesSinceDhaka(time: string, now = nowBd()) {
  const since = now.getUTCHours() * 60 + now.getUTCMinutes() - minutesOfTime(time)
  return since < 0 ? since + 1440 : since
}

/** All breaks of the day, with the one that runs. */
export function breakMinutesNow({ breakMin, onBreak, breakStartAt = '', breakSince }: PunchState) {
  if (!onBreak) return breakMin
  const started = Date.parse(breakStartAt)
  if (Number.isNaN(started)) return breakMin + (breakSince ? minutesSinceDhaka(breakSince) : 0)
  return breakMin + Math.max(0, Math.floor((Date.now() - started) / 60_000))
}

/** So many minutes over the allowance aren't worth a word. */
const TOLERANCE = 5

export function breakSummary({ breakMin, breakAllow = 0 }: PunchState) {
  if (!breakAllow) return breakMin ? `Break ${durationText(breakMin)} today.` : ''
  const over = breakMin - breakAllow
  return over > TOLERANCE
    ? `Break ${durationText(breakMin)}, ${durationText(over)} over your ${durationText(breakAllow)}.`
    : `Break ${durationText(breakMin)} of your ${durationText(breakAllow)}.`
}
