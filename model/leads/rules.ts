import { addDays, formatBdDateTime, isoDate, parseBdDateTime } from '../dates'
import { type Works, workdayAfter } from '../time/leave'

/** When people are called, and how often. Days count from the one on which a lead came in; hours can have a part. */
export interface LeadsRules {
  maxTries: number
  startHour: number
  stopHour: number
  t1Min: number
  t2Hrs: number
  t3Day: number
  t3Hour: number
  t4Day: number
  t4Hour: number
  t5Day: number
  t5Hour: number
  callsPerDay: number
}

export const FIRST_RULES: LeadsRules = {
  ...{ maxTries: 5, startHour: 9, stopHour: 21, t1Min: 5, t2Hrs: 3 },
  ...{ t3Day: 1, t3Hour: 11, t4Day: 3, t4Hour: 17, t5Day: 6, t5Hour: 12 },
  callsPerDay: 40,
}

type CallingHours = Pick<LeadsRules, 'startHour' | 'stopHour'>

/** The same moment, or the next one at which calls are made. */
export function intoCallingHours(moment: string, { startHour, stopHour }: CallingHours, isWorkday: Works) {
  const time = parseBdDateTime(moment) as Date
  const hour = time.getUTCHours() + time.getUTCMinutes() / 60
  const day = isoDate(time)
  if (isWorkday(day) && hour >= startHour && hour < stopHour) return moment
  const first = isWorkday(day) && hour < startHour ? day : nextWorkday(day, isWorkday)
  return atHour(first, startHour)
}

export const nextWorkday = (day: string, isWorkday: Works) => workdayAfter(day, 1, isWorkday)

export const atHour = (day: string, hour: number) =>
  formatBdDateTime(new Date(Date.parse(`${day}T00:00:00Z`) + Math.round(hour * 60) * 60_000))

const minutesAfter = (moment: string, minutes: number) =>
  formatBdDateTime(new Date((parseBdDateTime(moment) as Date).getTime() + minutes * 60_000))

/**
 * When a lead that nobody reached yet is called again. `made` calls were made; what would lie in the past is due an hour
 * from now. Nothing once all tries are used.
 */
export function nextTry(rules: LeadsRules, cameIn: string, made: number, now: string, isWorkday: Works) {
  if (made >= (rules.maxTries || 5)) return undefined
  const day = cameIn.slice(0, 10)
  const planned =
    made === 0
      ? minutesAfter(cameIn, rules.t1Min)
      : made === 1
        ? minutesAfter(cameIn, Math.round(rules.t2Hrs * 60))
        : made === 2
          ? atHour(addDays(day, rules.t3Day), rules.t3Hour)
          : made === 3
            ? atHour(addDays(day, rules.t4Day), rules.t4Hour)
            : atHour(addDays(day, rules.t5Day), rules.t5Hour)
  // a first call is due at once, however late somebody hears of it
  const due = made > 0 && planned <= now ? minutesAfter(now, 60) : planned
  return intoCallingHours(due, rules, isWorkday)
}
