import { dayText, parseIsoDate } from '../../model/dates'
import { remembered } from '../../model/remembered'
import { upperFirst } from '../../model/words'
import { ownClock } from './own-clock'
import { displayZone } from './time-zones'

/** A day begins at midnight on this device. */
const momentOf = (text: string) => new Date(isDay(text) ? `${text}T00:00` : text)

/** "Mon 3 Mar" of a day, or of a moment in the zone that the person chose */
export const ownDay = (text: string) => dayText(dayOf(text), { weekday: true })

/** "3 Mar", likewise */
export const ownDate = (text: string) => dayText(dayOf(text))

/** "14:05", on the clock and in the zone that the person chose */
export const ownTime = (text: string) =>
  momentOf(text).toLocaleTimeString('en-GB', {
    hour: '2-digit',
    minute: '2-digit',
    timeZone: isDay(text) ? undefined : displayZone(),
  })

/** "3:05 pm", or "15:05" for those who chose that clock, in the zone that the person chose */
export const momentTime = (moment: string) =>
  timeFormat(`${displayZone()} ${ownClock()}`).format(new Date(moment))

/** The day on which a moment falls for this person; Swedish dates are written as ours are kept. */
export const momentDay = (moment: string | Date) => dayFormat(displayZone()).format(new Date(moment))

/** Made once for each zone and clock: it takes longer than all the times of a conversation. */
const timeFormat = remembered((how: string) => {
  const [timeZone] = how.split(' ')
  return new Intl.DateTimeFormat('en-GB', { hour: 'numeric', minute: '2-digit', hourCycle: 'h12', timeZone })
})
const dayFormat = remembered((timeZone: string) => new Intl.DateTimeFormat('sv-SE', { timeZone }))

export const ownDateTime = (text: string) => `${ownDay(text)}, ${ownTime(text)}`

/** "today", "yesterday", "3 days ago", then "3 Mar" */
export function daysAgoText(text: string) {
  const days = Math.floor((Date.now() - momentOf(text).getTime()) / 86_400_000)
  if (days <= 0) return 'today'
  if (days === 1) return 'yesterday'
  return days < 7 ? `${days} days ago` : ownDate(text)
}

export const daysAgoTitle = (text: string) => upperFirst(daysAgoText(text))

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

/** As a Date that reads the same in UTC. */
const dayOf = (text: string) => parseIsoDate(isDay(text) ? text : momentDay(text))

const isDay = (text: string) => text.length === 10
