import type { PayHead } from '../../../model/payroll/salary-line'

/** What days on which somebody wasn't there cost them: never more than the basic of the month. */
export const cutFor = (
  days: number,
  { amounts, basic }: { amounts: Record<PayHead, number>; basic: number },
) => Math.min(amounts.basic, Math.round((basic / DAYS_A_MONTH) * days))

/** A day's pay is a thirtieth of the month's basic, however long the month is. */
const DAYS_A_MONTH = 30
