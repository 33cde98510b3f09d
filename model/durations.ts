/** "45 min", "2.5 h", "12 h", "2 d" */
export function minutesText(minutes?: number | null) {
  if (minutes == null) return '–'
  if (minutes < 60) return `${Math.round(minutes)} min`
  if (minutes >= 1_440) return `${Math.round(minutes / 1_440)} d`
  return `${Number((minutes / 60).toFixed(minutes < 600 ? 1 : 0))} h`
}

/** "2h 5m", "2h", "45m" */
export function durationText(minutes: number) {
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60]
  return [hours && `${hours}h`, (rest || !hours) && `${rest}m`].filter(Boolean).join(' ')
}

/** "8s", "2m 5s"; nothing for no time at all */
export function formatDuration(ms = 0) {
  if (!(ms > 0)) return ''
  const seconds = Math.max(1, Math.round(ms / 1000))
  return seconds < 60 ? `${seconds}s` : `${Math.floor(seconds / 60)}m ${seconds % 60}s`
}
