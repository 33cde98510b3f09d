import { daysBetween, shortDay, todayBd } from '../../model/dates'

/** "today", "tomorrow", "Mon 5 Jan", and "Mon 5 Jan (10 days ago)" for what is over. */
export function dayWord(day: string) {
  if (!day) return ''
  const ahead = daysBetween(todayBd(), day)
  const near = NEAR[ahead]
  if (near) return near
  return ahead < 0 ? `${shortDay(day, true)} (${-ahead} days ago)` : shortDay(day, true)
}

const NEAR: Record<number, string> = { 0: 'today', 1: 'tomorrow', [-1]: 'yesterday' }
