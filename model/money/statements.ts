import type { Poisha } from '../poisha'

export const FRAMEWORKS = { ifrs_sme: 'IFRS for SMEs', ifrs: 'IFRS' } as const
export type Framework = keyof typeof FRAMEWORKS

export const EXPENSES_BY = { nature: 'By nature', function: 'By function' } as const
export type ExpensesBy = keyof typeof EXPENSES_BY

export type StatementKey = 'fp' | 'pl' | 'ce' | 'cf' | 'notes'

/** What financial statements hold beside their lines, whose keys begin with the statement's own. */
export interface StatementsExtra {
  statements: { key: StatementKey; title: string; sub: string; explain: string }[]
  period: { from: string; to: string; year_end: string }
  framework: Framework
  expenses_by: ExpensesBy
  /** a sentence on the figures of the year before */
  comparatives: string
  /** changes in equity */
  soce: { columns: string[]; blocks: { key: string; label: string; rows: StatementRow[] }[] }
  notes: StatementNote[]
  /** what a person should settle or add */
  needs: string[]
}

export interface StatementRow {
  label: string
  kind?: 'line' | 'total'
  values_p: Poisha[]
}

export interface StatementNote {
  title: string
  paras: string[]
  table?: { columns: string[]; rows: StatementRow[] }
}
