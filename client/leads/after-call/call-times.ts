import { addDays, formatBdDateTime, isoDate } from '../../../model/dates'
import { atHour } from '../../../model/leads/rules'
import { nowBd } from '../../core/bd-clock'
import { callBackPicks } from '../sheets/call-back-picks'
import type { CallLogForm } from './call-log-form'

/** When to call back, as it stands at this moment; nothing where the rules decide, or no time is picked yet. */
export function callBackAt({ when, pickedTime }: CallLogForm) {
  if (when === 'pick') return pickedTime && `${pickedTime.slice(0, 16)}:00`
  const time = callBackPicks().find(({ id }) => id === when)?.at
  return time ? formatBdDateTime(time) : ''
}

export const tomorrowAtTen = () => atHour(addDays(isoDate(nowBd()), 1), 10)

export const REVISIT_PICKS = {
  '2w': { label: 'In 2 weeks', days: 14 },
  '1m': { label: 'In 1 month', days: 30 },
  '3m': { label: 'In 3 months', days: 91 },
  pick: { label: 'Pick a date', days: 0 },
} as const
export type RevisitPick = keyof typeof REVISIT_PICKS

/** When to ask again; nothing while no day is picked. */
export function revisitAt({ revisit, revisitDay }: CallLogForm) {
  const day = revisit === 'pick' ? revisitDay : addDays(isoDate(nowBd()), REVISIT_PICKS[revisit].days)
  return day && atHour(day, 10)
}
