import { addDays, weekdayOf } from '../dates'
import { sumOf } from '../numbers'
import { remembered } from '../remembered'
import type { PatternDay, TimeSpan, WorkPattern } from './work-pattern'

const DAY = 1440

/** "09:05" */
export const isTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text)

/** Minutes since midnight; 0 for what is no time of day. */
export const minutesOfTime = remembered((time: string) => {
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)/.exec(time) ?? []
  return Number(hours ?? 0) * 60 + Number(minutes ?? 0)
})

/** "09:05"; minutes before midnight and after it come round again. */
export function timeOfMinutes(minutes: number) {
  const ofDay = ((Math.round(minutes) % DAY) + DAY) % DAY
  return [Math.floor(ofDay / 60), ofDay % 60].map(part => String(part).padStart(2, '0')).join(':')
}

export const isOvernight = ({ start, end }: TimeSpan) => minutesOfTime(end) <= minutesOfTime(start)

export const spanMinutes = (span: TimeSpan) =>
  minutesOfTime(span.end) - minutesOfTime(span.start) + (isOvernight(span) ? DAY : 0)

/** The weekday a week starts on: the first open day after a closed one, Sunday when there is none. */
export function weekStartOf(closed: number[]) {
  const before = WEEKDAYS.find(day => closed.includes(day) && !closed.includes((day + 1) % 7))
  return before === undefined ? 0 : (before + 1) % 7
}

export const weekOrder = (start: number) => WEEKDAYS.map(day => (day + start) % 7)

export const workingDays = ({ days }: WorkPattern) => WEEKDAYS.filter(weekday => days[weekday]?.on)

export function plannedDayMinutes(pattern: WorkPattern, weekday: number) {
  return minutesOfDay(pattern, pattern.days[weekday])
}

/** The minutes a pattern expects on one of its days. */
export function minutesOfDay({ arrangement, breakMin, breakPaid }: WorkPattern, day?: PatternDay) {
  if (!day?.on) return 0
  if (arrangement === 'flex_day') return day.minutes ?? 0
  if (arrangement !== 'fixed' && arrangement !== 'rotating') return 0
  const worked = sumOf(day.segments, spanMinutes)
  return Math.max(0, worked - (breakPaid ? 0 : (day.breakMin ?? breakMin)))
}

export function weeklyMinutes(pattern: WorkPattern) {
  const { arrangement, anyDays, daysPerWeek, weekMin } = pattern
  if (arrangement === 'weekly') return weekMin ?? 0
  if (arrangement === 'flex_day' && anyDays) return firstMinutes(pattern) * (daysPerWeek ?? 5)
  return sumOf(WEEKDAYS, weekday => plannedDayMinutes(pattern, weekday))
}

/** The hours a day of the first day that has any. */
export const firstMinutes = ({ days }: WorkPattern) => days.find(day => day.minutes)?.minutes ?? 0

/** The start and end met on most working days; the earliest weekday's when two are met as often. */
export function usualHours(pattern: WorkPattern): TimeSpan | undefined {
  const met = timedDays(pattern).map(({ segments }) => ({
    start: (segments[0] as TimeSpan).start,
    end: (segments.at(-1) as TimeSpan).end,
  }))
  const timesMet = (hours: TimeSpan) => met.filter(other => sameSpan(hours, other)).length
  return met.reduce<TimeSpan | undefined>(
    (usual, hours) => (!usual || timesMet(hours) > timesMet(usual) ? hours : usual),
    undefined,
  )
}

/** The pattern as it is in each week: only a cycle has several. */
export const weeksOf = (pattern: WorkPattern): WorkPattern[] =>
  Array.from({ length: Math.ceil(pattern.days.length / 7) }, (_, week) => ({
    ...pattern,
    days: pattern.days.slice(week * 7, week * 7 + 7),
  }))

export const daysDiffer = (pattern: WorkPattern) =>
  new Set(
    workingDays(pattern).map(weekday => JSON.stringify(pattern.days[weekday]?.segments.map(Object.values))),
  ).size > 1

export const hasSplitShift = (pattern: WorkPattern) => timedDays(pattern).some(day => day.segments.length > 1)

/** The first day after this one on which a week starts. */
export function nextWeekStart(day: string, weekStart: number) {
  return addDays(day, (weekStart - weekdayOf(day) + 7) % 7 || 7)
}

export function changeStartDay(
  mode: 'today' | 'next' | 'pick',
  picked: string,
  today: string,
  weekStart: number,
) {
  if (mode === 'today') return today
  return mode === 'next' ? nextWeekStart(today, weekStart) : picked
}

export const WEEKDAYS = [0, 1, 2, 3, 4, 5, 6]

const timedDays = ({ days }: WorkPattern) => days.slice(0, 7).filter(day => day.on && day.segments.length)
export const sameSpan = (one: TimeSpan, other: TimeSpan) => one.start === other.start && one.end === other.end
