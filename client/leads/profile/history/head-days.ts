/*
 * Gives a day name to an entry only if its date differs from that of the entry before, so entries
 * must come sorted by time.
 */
import { addDays, dayLabel, isoDate, parseIsoDate } from '../../../../model/dates'
import { nowBd } from '../../../core/bd-clock'
import type { TimelineEntry } from './timeline'

/** Names the day of each entry that begins one. */
export function headDays(entries: TimelineEntry[]) {
  // The first entry is compared with undefined, so it gets a heading even when its date is empty:
  // “Earlier”.
  const days = entries.map(({ at }) => at.slice(0, 10))
  return entries.map((entry, place) => ({
    entry,
    day: days[place] === days[place - 1] ? undefined : nameOf(days[place] ?? ''),
  }))
}

function nameOf(day: string) {
  const today = isoDate(nowBd())
  if (day === today) return 'Today'
  if (day === addDays(today, -1)) return 'Yesterday'
  return day ? dayLabel(parseIsoDate(day)) : 'Earlier'
}
