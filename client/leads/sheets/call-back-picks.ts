/*
 * Works out quick times for a call and moves those outside the calling hours to the next opening.
 */
import { addDays, isoDate, parseIsoDate } from '../../../model/dates'
import { nowBd } from '../../core/bd-clock'
import { hourOfDay } from '../../core/own-clock'

const HOUR = 3_600_000
const at = (day: string, hour: number) => new Date(parseIsoDate(day).getTime() + hour * HOUR)

interface QuickTime {
  id: string
  label: string
  at: Date
}

/** When people usually ask to be called again. */
export function callBackPicks(now = nowBd()): QuickTime[] {
  const today = isoDate(now)
  const tomorrow = addDays(today, 1)
  const evening = at(today, 18)
  return [
    { id: '1h', label: 'In 1 hour', at: new Date(now.getTime() + HOUR) },
    now < evening
      ? { id: 'eve', label: `This evening ${hourOfDay(18)}`, at: evening }
      : { id: 'eve', label: `Tomorrow ${hourOfDay(18)}`, at: at(tomorrow, 18) },
    { id: 'tom', label: `Tomorrow ${hourOfDay(10)}`, at: at(tomorrow, 10) },
  ]
}

type CallHours = [start: number, stop: number]

export function isInCallHours(time: Date, [start, stop]: CallHours) {
  // Minutes count as parts of an hour and both ends belong to the window: with 10 to 18, 18:00 is
  // inside and 18:30, as 18.5, is not.
  const hour = time.getUTCHours() + time.getUTCMinutes() / 60
  return start <= hour && hour <= stop
}

/** The same, each at a time when the company calls; those that meet there are one. */
export function quickTimesWithin(hours: CallHours, now = nowBd()): QuickTime[] {
  const [start, stop] = hours
  const today = isoDate(now)
  const moved = callBackPicks(now).map(time => {
    if (isInCallHours(time.at, hours)) return time
    const day = isoDate(time.at)
    // Past closing moves to the next day's start, before opening to the same day's.
    const next = time.at > at(day, stop) ? addDays(day, 1) : day
    const label = `${next === today ? 'This morning' : 'Tomorrow'} ${hourOfDay(start)}`
    return { ...time, label, at: at(next, start) }
  })
  // Keeps the first of equal times. At 21:00 with hours 10 to 20, "In 1 hour" moves to tomorrow at
  // 10, so the third pick, the same moment, is dropped.
  return moved.filter(
    (time, place) => moved.findIndex(other => other.at.getTime() === time.at.getTime()) === place,
  )
}
