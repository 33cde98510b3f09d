import { shortDay } from '../../../model/dates'

// posts are planned in the time of the device on which they are written

/** "Sun 3 Mar, 14:05" */
export const postTimeText = (moment: string) =>
  moment && `${shortDay(localDay(moment), true)}, ${localTime(moment)}`

/** "14:05", on the clock that the person chose */
export const localTime = (moment: string) =>
  new Date(moment).toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' })

/** As a field for day and time holds it. */
export function localDateTimeValue(moment: string | Date) {
  const date = new Date(moment)
  return new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString().slice(0, 16)
}

export const localDay = (moment: string | Date) => localDateTimeValue(moment).slice(0, 10)

/** The moment at which a local day and time come, as "2026-03-01T10:00". */
export const momentOfLocal = (value: string) => new Date(value).toISOString()
