import { sumOf } from '../../numbers'
import type { PayRow } from '../pay-year'
import { ofEachHead, PAY_HEADS, type PayHead } from '../salary-line'

/** As pay documents name the heads, in the order in which they list them: first what is paid in cash. */
export const PRINTED_HEADS: Record<PayHead, string> = {
  basic: 'Basic pay',
  hra: 'House rent allowance',
  med: 'Medical allowance',
  conv: 'Conveyance allowance',
  oth: 'Other allowances',
  bonus: 'Bonus, arrear, leave, overtime',
  np: 'Others (non-perquisite)',
  nacc: 'Accommodation (non-cash)',
  nconv: 'Conveyance (non-cash)',
  noth: 'Other non-cash benefits',
  pf: 'Employer contribution to PF',
}
const ORDER = Object.keys(PRINTED_HEADS) as PayHead[]

export const CASH_HEADS = ORDER.filter(head => PAY_HEADS[head].cash)
export const OTHER_HEADS = ORDER.filter(head => !PAY_HEADS[head].cash)
/** A month like any other has these. */
export const MONTHLY_HEADS: PayHead[] = ['basic', 'hra', 'med', 'conv', 'oth']

export function summed(rows: PayRow[]) {
  return {
    amounts: ofEachHead(head => sumOf(rows, row => row.amounts[head] || 0)),
    total: sumOf(rows, row => row.total),
    advance: sumOf(rows, row => row.advance ?? 0),
    apart: sumOf(rows, row => row.apart ?? 0),
    tax: sumOf(rows, row => row.tax),
    employeePf: sumOf(rows, row => row.employeePf),
    loan: sumOf(rows, row => row.loan),
  }
}
