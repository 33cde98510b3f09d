/*
 * Writes times for applicants: a fixed wall time as text, a clock that ticks for components, and
 * the time left until something in words.
 */
import { useEffect, useState } from 'react'
import { clockText, dayLabel, MONTH_NAMES, WEEKDAY_NAMES } from '../../../model/dates'
import { plural } from '../../../model/words'

/** "Thu 5 Mar, 3:00 pm" of a wall time in Dhaka, whatever offset it carries; the long form writes the names out. */
export function formatDhakaTime(value: string, long = false) {
  if (!value) return ''
  // "2026-03-05T15:00:00+06:00" is cut to its first 19 characters and read as UTC, so the UTC
  // getters give 15:00 on any device, whatever its own time zone.
  const time = new Date(`${value.slice(0, 19)}Z`)
  const day = long
    ? `${WEEKDAY_NAMES[time.getUTCDay()]} ${time.getUTCDate()} ${MONTH_NAMES[time.getUTCMonth()]}`
    : dayLabel(time)
  return `${day}, ${clockText(time)}`
}

export function useNow(interval = 1000) {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), interval)
    return () => clearInterval(timer)
  }, [interval])
  return now
}

/**
 * Only the two largest units are named: 5,400,000 ms is 90 minutes and gives "in 1 h 30 min",
 * while 26 hours become 1 day and 2 h, without minutes.
 */
export function timeUntil(ms: number) {
  if (ms <= 0) return 'now'
  const minutes = Math.floor(ms / 60_000)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (days) return `in ${plural(days, 'day')} ${hours % 24} h`
  return hours ? `in ${hours} h ${minutes % 60} min` : `in ${minutes} min`
}
