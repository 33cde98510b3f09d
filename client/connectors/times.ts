import { dayText, parseIsoDate } from '../../model/dates'
import { plural } from '../../model/words'
import { momentDay, ownDate, ownTime } from '../core/device-dates'

/** "just now", "5 min ago", "3 h ago", "12 days ago", then "3 Nov 2026"; empty for never */
export function agoText(moment: string) {
  if (!moment) return ''
  const seconds = Math.max(0, (Date.now() - Date.parse(moment)) / 1000)
  if (seconds < 45) return 'just now'
  if (seconds < 3600) return `${Math.round(seconds / 60)} min ago`
  if (seconds < 86_400) return `${Math.round(seconds / 3600)} h ago`
  const days = Math.round(seconds / 86_400)
  return days < 31 ? `${plural(days, 'day')} ago` : dayText(parseIsoDate(momentDay(moment)), { year: true })
}

/** "23 Oct, 08:15"; empty for never */
export const stampText = (moment: string) => (moment ? `${ownDate(moment)}, ${ownTime(moment)}` : '')
