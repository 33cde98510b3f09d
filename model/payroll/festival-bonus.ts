import { monthsAfter } from '../dates'

/** What keeps a festival bonus from somebody; their first day may be unknown. */
export type NoBonus = 'new' | 'leaves' | 'grade' | 'unknown'

interface Stay {
  startDate: string
  lastDay?: string | undefined
  /** whether their level has festival bonuses; taken to be so where nothing is said */
  hasBonuses?: boolean | undefined
}

/** A bonus is due before a festival to whoever has been here for a year by then, to the day, and still is. */
export function whyNoBonus(
  { startDate, lastDay, hasBonuses = true }: Stay,
  festival: string,
): NoBonus | undefined {
  if (!hasBonuses) return 'grade'
  if (lastDay && lastDay < festival) return 'leaves'
  if (!startDate) return 'unknown'
  return monthsAfter(startDate, 12) <= festival ? undefined : 'new'
}
