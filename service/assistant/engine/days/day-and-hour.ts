import { isOnlyHour } from '../../../kernel/time-of-day'
import type { Clock } from './named-days'
import { daysIn } from './read-days'

/** "Tuesday at 3", "শনিবার ৯টায়", "8 tay robibar": a day with an hour, and nothing else */
export function dayAndHour(typed: string, clock: Clock) {
  const text = typed.replace(/[\s.!।]+$/u, '').replace(/^(?:on|make it) /i, '')
  const [day, ...others] = daysIn(text, clock)
  if (!day || others.length) return undefined
  const before = text.slice(0, day.at).trim()
  const hour = `${before} ${text.slice(day.end).replace(/^(?:e|te|তে|এ|,)(?= )/iu, '')}`.trim()
  return isOnlyHour(hour) ? { day: text.slice(day.at, day.end), hour } : undefined
}
