import { dayNumber, monthAbbr, monthLater, monthStart } from '../../../model/dates'

const MONTHS = 8

/** Eight months around today, from the one before; a day has its place among them in per cent. */
export function timelineScale(today: string) {
  const from = monthStart(today, -1)
  const to = monthStart(from, MONTHS)
  const placeOf = (day: string) => {
    const place = ((dayNumber(day) - dayNumber(from)) / (dayNumber(to) - dayNumber(from))) * 100
    return Math.min(100, Math.max(0, place))
  }
  const months = Array.from({ length: MONTHS }, (_, later) => {
    const month = monthLater(from, later)
    const year = month.endsWith('-01') ? ` ${month.slice(2, 4)}` : ''
    return { month, name: monthAbbr(month) + year, isNow: today.startsWith(month) }
  })
  return { from, to, months, placeOf }
}

export type TimelineScale = ReturnType<typeof timelineScale>
