import { addDays, todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'

/** At this hour all shifts of the day before have ended. */
export const CLOSING_HOUR = 10

/** The latest day of which everything is known. */
export const lastClosedDay = ({ now }: ReadCall) =>
  addDays(todayBd(now.getTime() - CLOSING_HOUR * 3_600_000), -1)
