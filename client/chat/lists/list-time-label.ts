import { messageDayLabel, messageTimeLabel } from '../data/times'

/** "3:05pm", "Yesterday", "Mon", "3 Mar", "3 Mar 24" */
export function listTimeLabel(at: string, now = new Date()) {
  const day = messageDayLabel(at, now)
  if (day === 'Today') return messageTimeLabel(at)
  if (day === 'Yesterday') return day
  const date = new Date(at)
  const sixDaysAgo = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 6)
  if (date >= sixDaysAgo) return date.toLocaleDateString('en-GB', { weekday: 'short' })
  const isThisYear = date.getFullYear() === now.getFullYear()
  return date.toLocaleDateString('en-GB', {
    ...{ day: 'numeric', month: 'short' },
    ...(!isThisYear && { year: '2-digit' }),
  })
}
