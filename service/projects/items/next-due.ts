import { addDays, monthEnd, monthStart } from '../../../model/dates'
import type { Repeat } from '../../../model/projects/work'

const STEPS: Record<Exclude<Repeat, ''>, { days?: number; months?: number }> = {
  daily: { days: 1 },
  weekly: { days: 7 },
  monthly: { months: 1 },
  quarterly: { months: 3 },
  yearly: { months: 12 },
}

/** The first day after today on which repeating work is due again; from today on where it had no date. */
export function nextDue(due: string, repeat: Exclude<Repeat, ''>, today: string) {
  const { days = 0, months = 0 } = STEPS[repeat]
  const from = due || today
  // counted from the first date each time: the 31st stays the 31st where a month has one
  for (let times = 1; ; times++) {
    const next = months ? sameDayLater(from, months * times) : addDays(from, days * times)
    if (next > today) return next
  }
}

function sameDayLater(day: string, months: number) {
  const [last, wanted] = [monthEnd(day, months), addDays(monthStart(day, months), Number(day.slice(8)) - 1)]
  return wanted < last ? wanted : last
}
