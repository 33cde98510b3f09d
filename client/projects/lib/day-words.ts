import {
  dayMonthShort,
  dayOfMoment,
  daysBetween,
  dayText,
  parseIsoDate,
  todayBd,
  WEEKDAY_ABBR,
  weekdayOf,
} from '../../../model/dates'

/** "3 Nov" of a day or a moment, with the year unless it's this one */
export function formatDay(text: string) {
  const day = text.length > 10 ? dayOfMoment(text) : text
  return day && dayText(parseIsoDate(day), { year: day.slice(0, 4) !== todayBd().slice(0, 4) })
}

/** "just now", "5m ago", "3h ago", "2d ago", then the day */
export function agoLabel(moment: string) {
  const minutes = Math.round((Date.now() - Date.parse(moment)) / 60_000)
  // the clock of a device may be behind
  if (minutes <= 0) return 'just now'
  if (minutes < 60) return `${minutes}m ago`
  const hours = Math.round(minutes / 60)
  if (hours < 24) return `${hours}h ago`
  const days = Math.round(hours / 24)
  return days < 30 ? `${days}d ago` : formatDay(moment)
}

export type DueTone = 'bad' | 'warn' | 'plain' | 'muted'

export function dueLabel(due: string, today: string): { text: string; tone: DueTone } {
  if (!due) return { text: '', tone: 'muted' }
  const days = daysBetween(today, due)
  if (days < 0) return { text: days === -1 ? 'Yesterday' : `${-days} days late`, tone: 'bad' }
  if (days === 0) return { text: 'Today', tone: 'warn' }
  if (days === 1) return { text: 'Tomorrow', tone: 'plain' }
  if (days < 7) return { text: WEEKDAY_ABBR[weekdayOf(due)] as string, tone: 'plain' }
  return { text: dayMonthShort(due), tone: 'muted' }
}
