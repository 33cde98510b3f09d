/*
 * Writes the moment of a message for reading, as a clock time or as the name of its day, with both
 * days taken by the device's calendar.
 */
import { daysBetween, parseIsoDate } from '../../../model/dates'
import { momentDay, momentTime } from '../../core/device-dates'

/** "3:05pm", or "15:05" for those who chose that clock */
export const messageTimeLabel = (at: string) => momentTime(at).replace(/\s/, '')

/** "Today", "Yesterday", "Monday 3 March" */
export function messageDayLabel(at: string, now = new Date()) {
  const [day, today] = [momentDay(at), momentDay(now)]
  const days = daysBetween(day, today)
  if (days === 0) return 'Today'
  if (days === 1) return 'Yesterday'
  // Only another year is named: seen in 2025, a day in 2024 gets its year.
  const year = day.slice(0, 4) === today.slice(0, 4) ? undefined : 'numeric'
  return parseIsoDate(day)
    .toLocaleDateString('en-GB', { weekday: 'long', day: 'numeric', month: 'long', year, timeZone: 'UTC' })
    .replace(',', '')
}
