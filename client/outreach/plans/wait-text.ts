/*
 * Turns a wait in minutes into short words, rounded to the nearest hour or day.
 */
import { plural } from '../../../model/words'

export const HOUR = 60
export const DAY = 24 * HOUR

/** "After 2 days", from minutes */
export function waitText(minutes: number) {
  // The limits are tried from small to large, so the order matters: 0 is "Right away", 59 stays in
  // minutes, 90 rounds to "After 2 h", and 2100 is 1.46 days, so "After 1 day".
  if (!minutes) return 'Right away'
  if (minutes < HOUR) return `After ${minutes} min`
  if (minutes < DAY) return `After ${Math.round(minutes / HOUR)} h`
  return `After ${plural(Math.round(minutes / DAY), 'day')}`
}
