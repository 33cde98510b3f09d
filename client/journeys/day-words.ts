import { daysBetween, shortDay, todayBd } from '../../model/dates'
import { stampMoment } from '../core/device-dates'

/** "today", "tomorrow", "Mon 5 Jan", and "Mon 5 Jan (10 days ago)" for what is over. */
export function dayWord(day: string) {
  if (!day) return ''
  const ahead = daysBetween(todayBd(), day)
  const near = NEAR[ahead]
  if (near) return near
  return ahead < 0 ? `${shortDay(day, true)} (${-ahead} days ago)` : shortDay(day, true)
}

const NEAR: Record<number, string> = { 0: 'today', 1: 'tomorrow', [-1]: 'yesterday' }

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
