import { shortDate } from '../../model/dates'
import { momentDay } from '../core/device-dates'

/** "never", "just now", "2 min ago", "3 h ago", "5 d ago", then the day */
export function sinceText(moment: string) {
  if (!moment) return 'never'
  const seconds = Math.max(0, (Date.now() - Date.parse(moment)) / 1000)
  if (seconds < 60) return 'just now'
  if (seconds < 3600) return `${Math.round(seconds / 60)} min ago`
  if (seconds < DAY) return `${Math.round(seconds / 3600)} h ago`
  if (seconds < 7 * DAY) return `${Math.round(seconds / DAY)} d ago`
  return shortDate(momentDay(moment))
}

const DAY = 86_400
