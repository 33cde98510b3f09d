import { useEffect, useState } from 'react'
import { minutesOfTime } from '../../../../model/time/pattern-arithmetic'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'

/** Minutes since midnight while the day shown is today, counted on from the service's clock. */
export function usePresentMinute({ data: { now, today, days } }: ScheduleIndex) {
  const isToday = days[0]?.d === today
  const told = minutesOfTime(now.slice(11, 16))
  const [minute, setMinute] = useState(told)
  useEffect(() => {
    if (!isToday) return
    const since = Date.now()
    const count = () => setMinute(told + Math.floor((Date.now() - since) / 60_000))
    count()
    const timer = setInterval(count, 60_000)
    return () => clearInterval(timer)
  }, [isToday, told])
  return isToday ? minute : undefined
}
