import { calendarDaysSince, stampMoment } from '../../../core/device-dates'

/** "2 of your phones and 1 browser"; empty without any. */
export function devicesText(phones: number, browsers: number) {
  const parts = [
    phones === 1 ? 'your phone' : phones && `${phones} of your phones`,
    browsers === 1 ? '1 browser' : browsers && `${browsers} browsers`,
  ]
  return parts.filter(Boolean).join(' and ')
}

/** "14:05", "09:00 tomorrow", "Tue 29 Dec, 14:05" */
export function pauseEndText(until: string) {
  const end = stampMoment(until)
  const time = end.toLocaleTimeString([], { hour: 'numeric', minute: '2-digit' })
  const days = -calendarDaysSince(end)
  if (days === 0) return time
  if (days === 1) return `${time} tomorrow`
  return `${end.toLocaleDateString([], { weekday: 'short', day: 'numeric', month: 'short' })}, ${time}`
}

/** "never", "just now", "5 min ago", "3 h ago", then the day */
export function deviceAgeText(stamp: string) {
  if (!stamp) return 'never'
  const moment = stampMoment(stamp)
  const seconds = (Date.now() - moment.getTime()) / 1000
  if (seconds < 90) return 'just now'
  if (seconds < 3_600) return `${Math.round(seconds / 60)} min ago`
  if (seconds < 86_400) return `${Math.round(seconds / 3_600)} h ago`
  return moment.toLocaleDateString([], { day: 'numeric', month: 'short' })
}

/** Nine in the morning of the next day here. */
export function tomorrowAtNine() {
  const morning = new Date()
  morning.setDate(morning.getDate() + 1)
  morning.setHours(9, 0, 0, 0)
  return morning.toISOString()
}
