import { calendarDaysSince, ownDate } from '../../core/device-dates'

/** "today", "yesterday" or "tomorrow", else "3 Jan", of a day or a moment. */
export function relativeDay(text = '') {
  const moment = new Date(text.length === 10 ? `${text}T00:00` : text)
  if (!text || Number.isNaN(moment.getTime())) return ''
  return NEAR[calendarDaysSince(moment)] ?? ownDate(text)
}

const NEAR: Record<number, string> = { 0: 'today', 1: 'yesterday', [-1]: 'tomorrow' }
