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
