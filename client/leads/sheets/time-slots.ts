import { isoDate, sameDay } from '../../../model/dates'

export type SlotKind = 'demo' | 'call'

interface PartOfDay {
  label: string
  /** hours; the end isn't part of it */
  from: number
  to: number
}

const part = (label: string, from: number, to: number): PartOfDay => ({ label, from, to })

export const PARTS_OF_DAY = {
  demo: [part('Morning', 8, 12), part('Afternoon', 12, 17), part('Evening', 17, 21), part('Night', 21, 24)],
  call: [part('Morning', 9, 12), part('Afternoon', 12, 17), part('Evening', 17, 21.5)],
} satisfies Record<SlotKind, PartOfDay[]>

const MINUTE = 60_000
export const SLOT = 30 * MINUTE
/** Two meetings lie at least so far apart. */
const MEETING_GAP = 45 * MINUTE

const atHour = (day: string, hour: number) => new Date(Date.parse(`${day}T00:00:00Z`) + hour * 60 * MINUTE)
const hourOf = (time: Date) => time.getUTCHours() + time.getUTCMinutes() / 60
const later = (time: Date, minutes: number) => new Date(time.getTime() + minutes * MINUTE)

/** The times of a part of a day that can still be chosen. */
export function slotsOf(kind: SlotKind, partAt: number, day: string, now: Date) {
  const { from = 0, to = 0 } = PARTS_OF_DAY[kind][partAt] ?? {}
  return Array.from({ length: (to - from) * 2 }, (_, place) => atHour(day, from + place / 2)).filter(
    slot => slot > later(now, 5),
  )
}

/** Today, or tomorrow once the last time of today is too close. */
export function firstDay(kind: SlotKind, now: Date) {
  const soon = later(now, 10)
  const end = PARTS_OF_DAY[kind].at(-1)?.to ?? 24
  return isoDate(soon > atHour(isoDate(now), end - 0.5) ? later(now, 1440) : now)
}

/** The part of a day that opens first: the chosen time's, else the one that is on, else the usual one. */
export function firstPart(kind: SlotKind, day: string, now: Date, value?: Date) {
  const parts = PARTS_OF_DAY[kind]
  const partAt = (time: Date) => {
    const at = parts.findIndex(({ to }) => hourOf(time) < to)
    return at < 0 ? parts.length - 1 : at
  }
  if (value && isoDate(value) === day) return partAt(value)
  const soon = later(now, 10)
  if (isoDate(now) === day) return sameDay(soon, now) ? partAt(soon) : parts.length - 1
  return kind === 'demo' ? 1 : 0
}

/** The first of the booked meetings that is too close to a time. */
export const clashAt = <Meeting extends { at: Date }>(time: Date, meetings: Meeting[]) =>
  meetings.find(({ at }) => Math.abs(at.getTime() - time.getTime()) < MEETING_GAP)
