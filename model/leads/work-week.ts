import { WEEKDAY_ABBR, WEEKDAY_NAMES } from '../dates'

/** The days on which a sales team works, as weeks of ad spend are counted. */
export interface WorkWeek {
  /** weekday number of its first day, Sunday being 0 */
  start: number
  /** days from there to the last working day */
  lastWork: number
  label: string
}

const USUAL: WorkWeek = { start: 6, lastWork: 5, label: 'Saturday to Thursday' }

/** It begins after the days off before the longest run of working days. */
export function workWeekOf(offDays: string[]): WorkWeek {
  const off = offDays.map(day => WEEKDAY_ABBR.indexOf(day)).filter(day => day >= 0)
  const isOff = (day: number) => off.includes(day % 7)
  if (!off.length || new Set(off).size === 7) return USUAL
  let start = 0
  let longest = 0
  for (const day of off) {
    let run = 0
    while (run < 7 && !isOff(day + 1 + run)) run++
    if (run > longest) [longest, start] = [run, (day + 1) % 7]
  }
  const lastWork = [6, 5, 4, 3, 2, 1, 0].find(days => !isOff(start + days)) ?? 0
  return { start, lastWork, label: `${WEEKDAY_NAMES[start]} to ${WEEKDAY_NAMES[(start + lastWork) % 7]}` }
}
