import type { EarnedLine } from '../earn/earned-line'

/** A month whose statements are fixed. Reopening it removes the record and them. */
export interface ApprovedMonth {
  month: string
  /** a person's id */
  approvedBy: string
  approvedAt: string
  /** the salaries of that month carry the amounts: nobody is marked paid here */
  payWithSalary: boolean
}

/** What somebody earned in an approved month, as it was then. */
export interface FixedStatement {
  month: string
  person: string
  total: number
  lines: EarnedLine[]
  /** moment, by whom, and the reference of the transfer; empty until it's sent */
  paidAt: string
  paidBy: string
  paidRef: string
}
