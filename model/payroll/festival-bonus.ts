import { monthsBetween } from '../periods'

/** A festival bonus is due after a year of service, from the month in which somebody began. */
export const hasBonusDue = (start: string, today: string) => monthsBetween(start, today) >= 12
