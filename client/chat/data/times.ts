import { clockText, wallTimeOf } from '../../../model/dates'
import { onClock } from '../../core/own-clock'

/** "3:05pm", or "15:05" for those who chose that clock */
export const messageTimeLabel = (at: string) => onClock(clockText(wallTimeOf(Date.parse(at))))

export function messageDayLabel(at: string, now = new Date()) {
  const date = new Date(at)
  const days = Math.round((midnight(now) - midnight(date)) / 86_400_000)
  if (days === 0) return 'Today'
  if (days === 1) return 'Yesterday'
  const year = date.getFullYear() === now.getFullYear() ? undefined : 'numeric'
  return date
    .toLocaleDateString('en-GB', { weekday: 'long', day: 'numeric', month: 'long', year })
    .replace(',', '')
}

const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime()
