import { IN_INCENTIVES } from '../../../model/incentives/rights'
import type { BySchemeId } from '../../../model/incentives/statement'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'
import type { EarnedLine } from '../earn/earned-line'
import { statementsSeen } from '../sight'

/** A month whose statements are fixed. Reopening it removes the record and them. */
export interface ApprovedMonth {
  month: string
  /** a person's id */
  approvedBy: string
  approvedAt: string
  /** every owner earned something in it, so that one of those approved it */
  alone: boolean
  /** the salaries of that month carry the amounts: nobody is marked paid here */
  payWithSalary: boolean
}

export const ApprovedMonths = kind<ApprovedMonth>('incentive_month', {
  area: 'incentives',
  seenBy: seenWith(IN_INCENTIVES),
  history: true,
  columns: ['month'],
  unique: ['month'],
})

/** What somebody earned in an approved month, as it was then. */
interface FixedStatement {
  month: string
  person: string
  total: number
  byScheme: BySchemeId
  lines: EarnedLine[]
  /** moment, by whom, and the reference of the transfer; empty until it's sent */
  paidAt: string
  paidBy: string
  paidRef: string
}

export const FixedStatements = kind<FixedStatement>('incentive_statement', {
  area: 'incentives',
  seenBy: statementsSeen,
  scoped: true,
  about: 'person',
  outlives: true,
  columns: ['month', 'person', 'total', 'paidAt'],
  indexes: [
    ['month', 'person', 'total'],
    ['person', 'month'],
    ['total', 'month'],
    ['paidAt', 'month'],
  ],
})
