import { addDays, isDay, MONTH_ABBR, monthLater } from '../../../model/dates'

/** Minutes of a duration as people write it: 7.5, 7:30, 7h30, "7 hours 30 minutes", 90m. */
export function readDuration(text: string, unit: 'hours' | 'minutes') {
  const tidy = text
    .trim()
    .toLowerCase()
    .replaceAll(/hours?|hrs?/g, 'h')
    .replaceAll(/minutes?|mins?/g, 'm')
    .replaceAll(/\s/g, '')
    .replace(',', '.')
  if (/^\d+(\.\d+)?$/.test(tidy)) return Math.round(Number(tidy) * (unit === 'hours' ? 60 : 1))
  const [, hours, minutes] = /^(\d+):(\d{1,2})$/.exec(tidy) ?? []
  if (hours) return Number(minutes) < 60 ? Number(hours) * 60 + Number(minutes) : undefined
  const [, long, rest = '0'] = /^(\d+(?:\.\d+)?)h(?:(\d{1,2})m?)?$/.exec(tidy) ?? []
  if (long) return Math.round(Number(long) * 60 + Number(rest))
  const [, short] = /^(\d+)m$/.exec(tidy) ?? []
  return short ? Number(short) : undefined
}

export const readNumber = (text: string) => (/^\s*\d+(\.\d+)?\s*$/.test(text) ? Number(text) : undefined)

/** "09:30" of a time as people write it: 9, 930, 9.30, 9h30, 5:30pm. */
export function readTime(text: string) {
  const [, written = '', half] =
    /^(.*?)(?:([ap])\.?(?:m\.?)?)?$/.exec(text.replaceAll(/\s/g, '').toLowerCase()) ?? []
  const tidy = written.replaceAll(/[.h]/g, ':').replace(/:$/, '')
  const [, hourText, minuteText = '0'] =
    /^(\d{1,2})(?::(\d{1,2}))?$/.exec(tidy) ?? /^(\d{1,2})(\d\d)$/.exec(tidy) ?? []
  if (!hourText) return undefined
  let hour = Number(hourText)
  const minute = Number(minuteText)
  if (half) {
    if (hour < 1 || hour > 12) return undefined
    hour = (hour % 12) + (half === 'p' ? 12 : 0)
  }
  if (hour > 23 || minute > 59) return undefined
  return [hour, minute].map(part => String(part).padStart(2, '0')).join(':')
}

/**
 * A day as people write it: 24 Dec 2026, 24/12/26, 24.12, 2026-12-24. One written without its year is this year's.
 * Of two digits, a year is the last one that ended so, up to ten years ahead.
 */
export function readDay(text: string, today: string) {
  const tidy = text.trim().toLowerCase()
  if (isDay(tidy)) return tidy
  const [, day = '', monthText = '', yearText = ''] =
    /^(\d{1,2})(?:st|nd|rd|th)?[\s/.,-]*([a-z]{3,}|(?<=\D)\d{1,2})(?:[\s/.,-]+(\d{4}|\d\d))?$/.exec(tidy) ??
    /^(\d\d)(\d\d)(\d{4})$/.exec(tidy) ??
    []
  const named = MONTH_ABBR.findIndex(name => monthText.startsWith(name.toLowerCase())) + 1
  const month = named || Number(monthText)
  const year = yearText.length === 2 ? fullYear(yearText, today) : yearText || today.slice(0, 4)
  const read = `${year}-${String(month).padStart(2, '0')}-${day.padStart(2, '0')}`
  // 31 Jun is no day
  return isDay(read) && addDays(read, 0) === read ? read : undefined
}

/** A month as people write it: Oct 2026, 10/26, 102026, 2026-10. One without its year is the last one of that name. */
export function readMonth(text: string, today: string) {
  const apart = text
    .trim()
    .replace(/^(\d{4})\W+(\w+)$/, '$2 $1')
    .replace(/^(\d\d)(\d{4})$/, '$1 $2')
  const month = readDay(`1 ${apart}`, today)?.slice(0, 7)
  const isAhead = month && month > today.slice(0, 7) && !/\d/.test(text)
  return isAhead ? monthLater(month, -12) : month
}

function fullYear(ending: string, today: string) {
  const latest = Number(today.slice(0, 4)) + 10
  return String(latest - ((latest - Number(ending)) % 100))
}
