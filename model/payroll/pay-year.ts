import type { PayProfile } from './pay-profile'
import type { PayHead } from './salary-line'

/** All that was paid in an income year, without what was voided. */
export interface PayYear {
  /** its July */
  fy: string
  rows: PayRow[]
  emps: PayProfile[]
  /** by month */
  ch: Record<string, Challan>
}

/** One person's month. */
export interface PayRow {
  id: string
  m: string
  name: string
  tin: string
  total: number
  /** of it, what was paid ahead */
  advance?: number
  /** beside it, commission that was paid by itself */
  apart?: number
  tax: number
  employeePf: number
  loan: number
  /** of it, what had been paid too much of earlier months */
  overpaid?: Record<string, number>
  amounts: Record<PayHead, number>
  /** its eTDS file was made */
  file?: boolean
}

/** What the tax office is told of it: an advance is in the pay that it is kept back from. */
export const incomeOf = ({ total, advance = 0, apart = 0 }: Pick<PayRow, 'total' | 'advance' | 'apart'>) =>
  total - advance + apart

/** Where a month's tax was deposited. */
export interface Challan {
  /** several with ", " between them */
  no: string
  date: string
}
export interface ChallanChange extends Challan {
  m: string
  /** what stood there as somebody began to type */
  was?: Challan | undefined
}
