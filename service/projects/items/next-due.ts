import { addDays, daysBetween, monthEnd, monthStart } from '../../../model/dates'
import { monthsBetween } from '../../../model/periods'
import type { Repeat } from '../../../model/projects/work'

const STEPS: Record<Exclude<Repeat, ''>, { days?: number; months?: number }> = {
  daily: { days: 1 },
  weekly: { days: 7 },
  monthly: { months: 1 },
  quarterly: { months: 3 },
  yearly: { months: 12 },
}

/**
 * The first day after today on which repeating work is due again; from today on where it had no date. `day` is the one
 * of the month that was chosen, where a short month had to bring it forward.
 */
export function nextDue(due: string, repeat: Exclude<Repeat, ''>, today: string, day = 0) {
  const { days, months = 0 } = STEPS[repeat]
  const from = due || today
  if (days) return addDays(from, days * Math.max(1, Math.floor(daysBetween(from, today) / days) + 1))
  // counted from the first date each time: the 31st stays the 31st where a month has one
  const times = Math.max(1, Math.floor(monthsBetween(from, today) / months))
  const later = (count: number) => dayOfMonth(monthStart(from, months * count), day || Number(from.slice(8)))
  const next = later(times)
  return next > today ? next : later(times + 1)
}

function dayOfMonth(start: string, day: number) {
  const [last, wanted] = [monthEnd(start), addDays(start, day - 1)]
  return wanted < last ? wanted : last
}
