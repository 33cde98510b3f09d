import { clockText, DHAKA_OFFSET, MONTH_NAMES, parseIsoDate, todayBd, WEEKDAY_NAMES } from '../dates'

/** Calls are booked on Dhaka's clock, whatever the device's is: `2026-12-24T14:30`. */
const wallTime = (at: string) => new Date(`${at.slice(0, 16)}Z`)

/** The moment itself. */
export const dhakaMs = (at: string) => wallTime(at).getTime() - DHAKA_OFFSET

export const addMinutesDhaka = (at: string, minutes: number) =>
  new Date(wallTime(at).getTime() + minutes * 60_000).toISOString().slice(0, 16)

/** "2:30 pm" */
export const timeOfText = (at: string) => clockText(wallTime(at))

/** "Tuesday 5 March" */
export function longDateText(day: string) {
  const date = parseIsoDate(day.slice(0, 10))
  return `${WEEKDAY_NAMES[date.getUTCDay()]} ${date.getUTCDate()} ${MONTH_NAMES[date.getUTCMonth()]}`
}

/** "Tuesday 5 March, 11:00 am to 11:30 am" */
export const callWhenText = (at: string, minutes = 0) =>
  `${longDateText(at)}, ${timeOfText(at)}${minutes ? ` to ${timeOfText(addMinutesDhaka(at, minutes))}` : ''}`

export const isCallOver = (
  { startsAt, minutes }: { startsAt: string; minutes: number },
  now: Date | number = Date.now(),
) => dhakaMs(addMinutesDhaka(startsAt, minutes)) < Number(now)

/** The day that is offered to somebody who is hired: a week from now. */
export const defaultStartDate = () => todayBd(Date.now() + 7 * 86_400_000)
