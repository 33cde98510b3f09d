import { addDays, todayBd } from '../../model/dates'

const MORNING = '09:30'

/** When what is done every morning is done next. */
export function nextMorning(now: Date) {
  const on = (day: string) => new Date(`${day}T${MORNING}:00+06:00`)
  const today = todayBd(now)
  return on(today) > now ? on(today) : on(addDays(today, 1))
}
