import { MONTH_NAMES } from '../../../model/dates'

/** "March" of 2026-03 */
export const monthName = (month: string) => MONTH_NAMES[Number(month.slice(5, 7)) - 1]
