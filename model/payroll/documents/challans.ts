import { isDay, monthYear } from '../../dates'
import { letterDate } from '../../letters/letter-texts'
import type { Challan, ChallanChange, PayRow } from '../pay-year'

export const NO_CHALLAN: Challan = { no: '', date: '' }

/** Numbers typed on several lines stand in one, with commas between them. */
export const cleanChallan = ({ no, date }: Challan): Challan => ({
  no: no
    .split(/[,;\r\n]+/)
    .map(part => part.trim().replaceAll(/\s+/g, ' '))
    .filter(Boolean)
    .join(', ')
    .slice(0, 120),
  date: isDay(date.trim()) ? date.trim() : '',
})

/** "2627-0012345678 (14 December 2026)" */
export const challanText = ({ no, date }: Challan) =>
  no ? `${no}${date ? ` (${letterDate(date)})` : ''}` : ''

/** What is wrong with the first of them that can't be right. */
export function checkChallans(changes: ChallanChange[], today: string) {
  for (const { m, no, date } of changes) {
    if (date && date < `${m}-01`) return `${monthYear(m)}: the challan date is before that month.`
    if (date > today) return `${monthYear(m)}: the challan date is in the future.`
    if (/[<>]/.test(no)) return `${monthYear(m)}: the challan number has characters that are not allowed.`
  }
  return ''
}

/** Whoever signs for tax that wasn't deposited answers for it: until then a certificate is a draft. */
export const missingDeposits = (rows: PayRow[], challans: Record<string, Challan>) =>
  rows.filter(({ m, tax }) => tax > 0 && !(challans[m]?.no && challans[m]?.date))
