import {
  addDays,
  dayLabel,
  daysBetween,
  dayText,
  isoDate,
  parseBdDateTime,
  parseIsoDate,
  todayBd,
  wallTimeOf,
} from '../../model/dates'
import { timeOfDay } from './own-clock'

/** What the service's clock showed, and when by this device's; without one the device is believed. */
let server: { time: Date; heardAt: number } | undefined
let officialDay = ''

/** Takes the service's wall time over, so that a device with a wrong clock still tells the right one. */
export function setServerClock(text: string) {
  const time = parseBdDateTime(text)
  server = time && { time, heardAt: Date.now() }
}

/** The wall time in Bangladesh now. */
export function nowBd() {
  return server ? new Date(server.time.getTime() + Date.now() - server.heardAt) : wallTimeOf(Date.now())
}

/** "Today 3:05 pm", "Tomorrow 9:00 am", else "Sun 3 Mar, 3:05 pm" */
export function whenText(time: Date) {
  const clock = timeOfDay(time)
  const day = isoDate(time)
  const today = isoDate(nowBd())
  if (day === today) return `Today ${clock}`
  return day === addDays(today, 1) ? `Tomorrow ${clock}` : `${dayLabel(time)}, ${clock}`
}

/** The same inside a sentence. */
export const whenTextInline = (time: Date) =>
  whenText(time).replace(/^(Today|Tomorrow)/, word => word.toLowerCase())

/** "5 min ago", "30 h ago", "2 days ago" */
export function agoText(time: Date) {
  const minutes = Math.max(0, Math.floor((nowBd().getTime() - time.getTime()) / 60_000))
  if (minutes < 60) return `${minutes} min ago`
  return minutes < 2_880 ? `${Math.floor(minutes / 60)} h ago` : `${Math.floor(minutes / 1_440)} days ago`
}

/** The day that filings are counted from, once the service has told it. */
export function setComplianceToday(day: string) {
  officialDay = day
}

export const complianceToday = () => officialDay || todayBd()

/** Days until a filing is due; one without a date comes after every other. */
export const daysUntil = (day: string | undefined) => (day ? daysBetween(complianceToday(), day) : 9_999)

/** "Sun 3 Mar", with its year when that isn't this one */
export function dueDateText(day: string | undefined, forceYear = false) {
  if (!day) return ''
  const year = forceYear || day.slice(0, 4) !== complianceToday().slice(0, 4)
  return dayText(parseIsoDate(day), { weekday: true, year })
}
