import type { StatementLayout } from '../../../model/money/bank-layout'
import type { BalanceSource, ImportStatus, StatementProblem } from '../../../model/money/bank-statement'
import { kind } from '../../kernel/store/kind'
import type { TypedBalances } from './prove'
import type { ReadStatement } from './reading/read-rows'

/** A statement that somebody uploaded. */
export interface StatementFile {
  place: string
  name: string
  /** its content, by which the same file is known again */
  sha256: string
  document: string
  status: ImportStatus
  from: string
  to: string
  /** how many lines it brought */
  lines: number
  source: BalanceSource
  /** the day and the balance that it gave its account */
  balance: { day: string; amount: number } | null
  problem: StatementProblem | null
  by: string
  at: string
}

export const Imports = kind<StatementFile>('acc_import', {
  area: 'money',
  history: true,
  columns: ['place', 'sha256', 'status', 'at'],
  indexes: [['place', 'sha256'], ['status', 'at'], ['at']],
})

/** What was read from a statement that is kept aside; it goes once the statement is in the books. */
export interface KeptStatement {
  statement: ReadStatement
  /** nothing for a PDF */
  layout: StatementLayout | null
  table: string[][]
  typed: TypedBalances
  excluded: { row: number; reason: string; by: string }[]
  /** who corrected a row, once for each time */
  fixes: string[]
}

export const KeptStatements = kind<KeptStatement>('acc_import_rows', {
  area: null,
  personal: ['statement', 'table'],
})

/** How exports with the same titles are read. */
export const Layouts = kind<StatementLayout & { titles: string }>('acc_layout', {
  area: 'money',
  columns: ['titles'],
  indexes: [['titles']],
})

export interface BankLine {
  import: string
  place: string
  date: string
  /** in hundredths of its account's currency; less than nothing when money left */
  amount: number
  description: string
  ref: string
  /** what the account held after it */
  balance: number | null
  state: 'waiting' | 'sorted' | 'excluded'
  /** the entry that it is in the books with; of one that waits again, the one that was undone */
  journal: string
  /** why it was left out */
  reason: string
  by: string
  at: string
  /** its file was taken back: the same line may come in again */
  withdrawn: boolean
}

export const BankLines = kind<BankLine>('acc_bank_line', {
  area: 'money',
  history: true,
  personal: ['description', 'ref'],
  columns: ['import', 'place', 'date', 'amount', 'state', 'journal'],
  indexes: [['place', 'date', 'amount'], ['state', 'date'], ['import', 'state'], ['journal']],
})

export const bankKinds = [Imports, KeptStatements, Layouts, BankLines]
