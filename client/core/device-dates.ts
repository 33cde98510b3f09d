import { dayText } from '../../model/dates'

/** Notices and the cards on Home tell the time where the device is; a day begins at midnight there. */
export const noticeMoment = (text: string) => new Date(text.length === 10 ? `${text}T00:00` : text)

/** "Mon 3 Mar" */
export const noticeDay = (text: string) => dayText(localDay(text), { weekday: true })

/** "3 Mar" */
export const noticeDate = (text: string) => dayText(localDay(text))

/** "14:05", or as the person chose to read the clock */
export const noticeTime = (text: string) =>
  noticeMoment(text).toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' })

export const noticeDateTime = (text: string) => `${noticeDay(text)}, ${noticeTime(text)}`

/** "today", "yesterday", "3 days ago", then "3 Mar" */
export function daysAgoText(text: string) {
  const days = Math.floor((Date.now() - noticeMoment(text).getTime()) / 86_400_000)
  if (days <= 0) return 'today'
  if (days === 1) return 'yesterday'
  return days < 7 ? `${days} days ago` : noticeDate(text)
}

export const daysAgoTitle = (text: string) => daysAgoText(text).replace(/^./, letter => letter.toUpperCase())

/** A moment without a zone is one in Bangladesh. */
export const stampMoment = (stamp: string) => new Date(stamp.length <= 19 ? `${stamp}+06:00` : stamp)

/** How many days ago on this device's calendar: 0 is today, -1 tomorrow. */
export const calendarDaysSince = (moment: Date) =>
  Math.round((new Date().setHours(0, 0, 0, 0) - new Date(moment).setHours(0, 0, 0, 0)) / 86_400_000)

/** "now", "5m", "3h", "2d" */
export function agoShort(stamp: string) {
  const minutes = Math.round((Date.now() - stampMoment(stamp).getTime()) / 60_000)
  if (minutes < 1) return 'now'
  if (minutes < 60) return `${minutes}m`
  const hours = Math.round(minutes / 60)
  return hours < 24 ? `${hours}h` : `${Math.round(hours / 24)}d`
}

/** The day a moment falls on here, as a Date that reads the same in UTC. */
function localDay(text: string) {
  const moment = noticeMoment(text)
  return new Date(Date.UTC(moment.getFullYear(), moment.getMonth(), moment.getDate()))
}
