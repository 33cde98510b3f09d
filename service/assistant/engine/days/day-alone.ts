import type { Clock } from './named-days'
import { daysIn } from './read-days'

/** The day or the days that a text names, where it says nothing else */
export function dayAlone(text: string, clock: Clock) {
  const [day, ...others] = daysIn(text, clock)
  return day?.at === 0 && day.end === text.length && !others.length ? day : undefined
}
