import { firstMinutes, usualHours, WEEKDAYS, weekOrder } from '../../../../model/time/pattern-arithmetic'
import type { EditedPattern, PatternDay, TimeSpan } from '../../../../model/time/work-pattern'

export const OFFICE_HOURS: TimeSpan = { start: '09:00', end: '18:00' }

/** Switches a weekday on or off; on, it takes its own hours or the usual ones. */
export function toggleDay(body: EditedPattern, weekday: number): PatternDay[] {
  const usual = usualHours(body) ?? OFFICE_HOURS
  return body.days.map((day, place) => {
    if (place !== weekday) return day
    if (day.on) return { ...day, on: false }
    const isTimed = body.arrangement === 'fixed'
    return {
      ...day,
      on: true,
      segments: day.segments.length || !isTimed ? day.segments : [usual],
      ...(!isTimed && { minutes: day.minutes ?? (firstMinutes(body) || 480) }),
    }
  })
}

/** As many working days as asked for: those ticked stay, open days join before closed ones. */
export function withDayCount(
  body: EditedPattern,
  count: number,
  { weeklyOff, weekStart }: { weeklyOff: number[]; weekStart: number },
): PatternDay[] {
  const order = weekOrder(weekStart)
  const preferred = [
    ...order.filter(day => !weeklyOff.includes(day)),
    ...order.filter(day => weeklyOff.includes(day)),
  ]
  const ticked = preferred.filter(day => body.days[day]?.on)
  const others = preferred.filter(day => !body.days[day]?.on)
  const chosen = new Set([...ticked, ...others].slice(0, count))
  const minutes = firstMinutes(body) || 480
  return WEEKDAYS.map(weekday => {
    const day = body.days[weekday] ?? { on: false, segments: [] }
    return { ...day, on: chosen.has(weekday), minutes: day.minutes ?? minutes }
  })
}

/** Gives every working day the same first block. A second one stays if it comes after: within the hours, it would count twice. */
export const withUsualHours = (days: PatternDay[], hours: TimeSpan) =>
  days.map(day => {
    const later = day.segments.slice(1).filter(({ start }) => start >= hours.end)
    return day.on ? { ...day, segments: [hours, ...later] } : day
  })
