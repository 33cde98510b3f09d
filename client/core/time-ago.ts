import { stampMoment } from './device-dates'

/** "just now", "5 min ago", "3 h ago", "yesterday", "4 days ago" of a moment, or of a day's beginning in Bangladesh. */
export function timeAgo(stamp: string) {
  const moment = stampMoment(stamp.length === 10 ? `${stamp}T00:00:00` : stamp)
  const minutes = Math.round((Date.now() - moment.getTime()) / 60_000)
  if (Number.isNaN(minutes)) return ''
  if (minutes < 1) return 'just now'
  if (minutes < 60) return `${minutes} min ago`
  const hours = Math.round(minutes / 60)
  if (hours < 24) return `${hours} h ago`
  const days = Math.round(hours / 24)
  return days === 1 ? 'yesterday' : `${days} days ago`
}
