import type { DueLead } from './plan-day'

interface HourStrip {
  first: number
  last: number
  ticks: number[]
  /** where a moment stands, from 0 to 1 */
  placeOf(time: Date): number
}

const hourOf = (time: Date) => time.getUTCHours() + time.getUTCMinutes() / 60

/** The hours of a day in which something happens. */
export function hourStrip([start, stop]: [number, number], times: Date[]): HourStrip {
  const hours = times.map(hourOf)
  const first = Math.min(start || 9, 9, ...hours.map(Math.floor))
  const last = Math.max(stop || 21, 12, ...hours.map(Math.ceil))
  const every = last - first > 9 ? 3 : 2
  return {
    first,
    last,
    ticks: Array.from({ length: Math.floor((last - first) / every) + 1 }, (_, tick) => first + tick * every),
    placeOf: time => Math.min(1, Math.max(0, (hourOf(time) - first) / (last - first))),
  }
}

const LANES = 3
const APART = 0.04

interface PlacedDot extends DueLead {
  place: number
  lane: number
}

/** Dots of nearly one time stand over each other, as far as there is room; the others are only counted. */
export function placeDots(due: DueLead[], { placeOf }: HourStrip) {
  const ends = Array.from({ length: LANES }, () => Number.NEGATIVE_INFINITY)
  const dots: PlacedDot[] = []
  for (const one of due.toSorted((one, other) => one.at.getTime() - other.at.getTime())) {
    const place = placeOf(one.at)
    const lane = ends.findIndex(end => place - end >= APART)
    if (lane < 0) continue
    ends[lane] = place
    dots.push({ ...one, place, lane })
  }
  return { dots, left: due.length - dots.length }
}
