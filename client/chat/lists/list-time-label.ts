/*
 * Shortens the time of a message for a list row: the older it is, the coarser the label.
 */
import { daysBetween, parseIsoDate } from '../../../model/dates'
import { momentDay } from '../../core/device-dates'
import { messageDayLabel, messageTimeLabel } from '../data/times'

/** "3:05 pm", "Yesterday", "Mon", "3 Mar", "3 Mar 24" */
export function listTimeLabel(at: string, now = new Date()) {
  const label = messageDayLabel(at, now)
  if (label === 'Today') return messageTimeLabel(at)
  if (label === 'Yesterday') return label
  const [day, today] = [momentDay(at), momentDay(now)]
  // Six days at most: a seventh would give today's own weekday name, which could be taken for
  // today.
  const isThisWeek = daysBetween(day, today) <= 6
  const isThisYear = day.slice(0, 4) === today.slice(0, 4)
  return parseIsoDate(day).toLocaleDateString('en-GB', {
    timeZone: 'UTC',
    ...(isThisWeek
      ? { weekday: 'short' }
      : { day: 'numeric', month: 'short', ...(!isThisYear && { year: '2-digit' }) }),
  })
}
