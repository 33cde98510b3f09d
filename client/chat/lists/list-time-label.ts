import { isSameYear, messageAge, messageDay, messageDayLabel, messageTimeLabel } from '../data/times'

/** "3:05 pm", "Yesterday", "Mon", "3 Mar", "3 Mar 24" */
export function listTimeLabel(at: string, now = new Date()) {
  const days = messageAge(at, now)
  if (days === 0) return messageTimeLabel(at)
  if (days === 1) return messageDayLabel(at, now)
  const day = messageDay(at)
  if (days < 7) return day.toLocaleDateString('en-GB', { weekday: 'short', timeZone: 'UTC' })
  return day.toLocaleDateString('en-GB', {
    ...{ day: 'numeric', month: 'short', timeZone: 'UTC' },
    ...(!isSameYear(day, messageDay(now)) && { year: '2-digit' }),
  })
}
