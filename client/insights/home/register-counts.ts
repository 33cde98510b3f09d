/*
 * Turns the day's counts by status into sums that the Home tiles and the today card share.
 */
import { sumOf } from '../../../model/numbers'
import type { DayOverview } from '../../../model/time/attendance'
import type { DayStatus } from '../../../model/time/judged-day'

type Counts = DayOverview['counts']

/**
 * A status that is absent from the counts adds 0.
 */
export const withStatus = (counts: Counts, ...statuses: DayStatus[]) =>
  sumOf(statuses, status => counts[status] ?? 0)

/**
 * Includes people on leave and those with the day off.
 */
export const everybody = (counts: Counts) => sumOf(Object.values(counts))

/** Half a day's leave counts both as away and as working. */
export const countRegister = (counts: Counts) => ({
  in: withStatus(counts, 'present', 'late', 'half'),
  late: withStatus(counts, 'late'),
  away: withStatus(counts, 'leave', 'half_leave'),
  working: everybody(counts) - withStatus(counts, 'off', 'holiday', 'leave'),
})
