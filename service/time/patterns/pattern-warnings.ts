/*
 * Turns a pattern into sentences about long days, long weeks and missing days off, and tells
 * whether it touches the night. A pattern is split into its single weeks first, so a rotation is
 * judged week by week, and a sentence that two weeks share is given once.
 */
import {
  minutesOfTime,
  plannedDayMinutes,
  WEEKDAYS,
  weeklyMinutes,
  weeksOf,
  workingDays,
} from '../../../model/time/pattern-arithmetic'
import type { WorkPattern } from '../../../model/time/work-pattern'

const MOST_A_DAY = 10 * 60
const MOST_A_WEEK = 48 * 60

/** What the Labour Act would say to a pattern, in any of its weeks. */
export const patternWarnings = (pattern: WorkPattern) => [...new Set(weeksOf(pattern).flatMap(weekWarnings))]

function weekWarnings(pattern: WorkPattern) {
  // Only more than the limit counts: a day of exactly 600 planned minutes gives no warning.
  const longDay = WEEKDAYS.some(weekday => plannedDayMinutes(pattern, weekday) > MOST_A_DAY)
  const worked = workingDays(pattern).length
  return [
    longDay && 'Some days are longer than 10 hours.',
    weeklyMinutes(pattern) > MOST_A_WEEK && 'More than 48 hours a week count as overtime.',
    worked === 7 && 'There is no day off in the week.',
    worked === 6 &&
      !hasHalfDay(pattern) &&
      'Shops and offices owe one and a half days off a week; one is enough in factories.',
  ].filter(warning => warning !== false)
}

function hasHalfDay(pattern: WorkPattern) {
  // The shortest working day has to be at most half of the longest: beside days of 480 minutes,
  // one of 240 is a half day and one of 300 is not.
  const days = workingDays(pattern).map(weekday => plannedDayMinutes(pattern, weekday))
  return Math.min(...days) <= Math.max(...days) / 2
}

/** Whether anybody on it works between ten at night and six in the morning. */
export function isNightWork({ days }: WorkPattern) {
  return days.some(
    ({ on, segments }) =>
      on &&
      segments.some(({ start, end }) => {
        const [from, until] = [minutesOfTime(start), minutesOfTime(end)]
        // An end at or before the start means the span crosses midnight. 14:00 to 22:00 is no
        // night work, 14:00 to 22:30 is.
        return until <= from || from < SIX || until > TEN_PM
      }),
  )
}

const SIX = 6 * 60
const TEN_PM = 22 * 60
