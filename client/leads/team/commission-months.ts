import { fiscalYearOf, monthLater, todayBd } from '../../../model/dates'

/** The times for which commission is shown. */
export const COMMISSION_MONTHS = {
  3: 'Last 3 months',
  6: 'Last 6 months',
  12: 'Last 12 months',
  fy: 'This FY (Jul–Jun)',
  lastfy: 'Last FY',
} as const
export type CommissionMonths = `${keyof typeof COMMISSION_MONTHS}`

/** The first and the last month. */
export function commissionMonths(id: CommissionMonths, today = todayBd()) {
  const to = today.slice(0, 7)
  const year = fiscalYearOf(today)
  if (id === 'fy') return { from: `${year}-07`, to }
  if (id === 'lastfy') return { from: `${year - 1}-07`, to: `${year}-06` }
  return { from: monthLater(to, 1 - Number(id)), to }
}
