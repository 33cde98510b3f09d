import { timesOnClock } from '../../../model/clock'
import { parseIsoDate } from '../../../model/dates'
import { remembered } from '../../../model/remembered'
import { noticeTime } from '../../core/device-dates'
import { ownClock } from '../../core/own-clock'
import { displayZone } from '../../core/time-zones'

/** "3:05 pm", or "15:05" for those who chose that clock */
export const messageTimeLabel = (at: string) => timesOnClock(noticeTime(at), ownClock() || '12')

export function messageDayLabel(at: string, now = new Date()) {
  const days = messageAge(at, now)
  if (days === 0) return 'Today'
  if (days === 1) return 'Yesterday'
  const day = messageDay(at)
  const year = isSameYear(day, messageDay(now)) ? undefined : 'numeric'
  return day
    .toLocaleDateString('en-GB', { weekday: 'long', day: 'numeric', month: 'long', year, timeZone: 'UTC' })
    .replace(',', '')
}

/** How many days ago its reader's calendar has it. */
export const messageAge = (at: string, now: Date) =>
  (messageDay(now).getTime() - messageDay(at).getTime()) / 86_400_000

/** The day to which its time belongs, in the zone of whoever reads it; as a Date that reads the same in UTC. */
export const messageDay = (at: string | Date) => parseIsoDate(daysIn(displayZone()).format(new Date(at)))

// Swedish dates are written as ours are kept
const daysIn = remembered((timeZone: string) => new Intl.DateTimeFormat('sv-SE', { timeZone }))

export const isSameYear = (one: Date, other: Date) => one.getUTCFullYear() === other.getUTCFullYear()
