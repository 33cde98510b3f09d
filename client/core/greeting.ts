import { wallTimeOf } from '../../model/dates'

/** By the hour in Bangladesh. */
export function greeting() {
  const hour = wallTimeOf(Date.now()).getUTCHours()
  if (hour < 12) return 'Good morning'
  return hour < 17 ? 'Good afternoon' : 'Good evening'
}
