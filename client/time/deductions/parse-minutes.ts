/*
 * Reads typed lengths into whole minutes and writes minutes out in words. The patterns match the
 * entire text, so stray characters give 0 and not a partial number.
 */
import { plural } from '../../../model/words'

/** "45", "1:30", "1.5h", "1h 30m" as minutes; 0 for what can't be read. */
export function parseMinutes(typed: string) {
  const text = typed.toLowerCase().replaceAll(/\s/g, '')
  const minutes = /^(\d{1,4})(m|mins?|minutes?)?$/.exec(text)
  if (minutes) return Number(minutes[1])
  const clock = /^(\d{1,2}):([0-5]\d)$/.exec(text)
  if (clock) return Number(clock[1]) * 60 + Number(clock[2])
  // A decimal needs its unit: "1.5h" is 90, while "1.5" alone falls through to 0. Rounding keeps
  // minutes whole, so "1.33h" gives 80.
  const hours = /^(\d{1,2}(?:\.\d+)?)(h|hrs?|hours?)$/.exec(text)
  if (hours) return Math.round(Number(hours[1]) * 60)
  const both = /^(\d{1,2})(?:h|hrs?|hours?)(\d{1,2})(?:m|mins?|minutes?)?$/.exec(text)
  return both ? Number(both[1]) * 60 + Number(both[2]) : 0
}

/** "1 minute", "2 hours", "1h 30m" */
export function minutesLong(minutes: number) {
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60]
  if (!hours) return plural(rest, 'minute')
  return rest ? `${hours}h ${rest}m` : plural(hours, 'hour')
}
