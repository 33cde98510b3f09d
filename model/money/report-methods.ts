import type { FileData } from '../kernel/files'
import type { Traits } from '../read-names'
import type { ReportDataset, ReportKind, ReportParams } from './reports'
import type { ExpensesBy, Framework } from './statements'

export interface ReportMethods {
  'acc.report.get'(kind: ReportKind, params: ReportParams): ReportDataset
  'acc.export.pdf'(kind: ReportKind, params: ReportParams): FileData
  /** a workbook */
  'acc.export.report'(kind: ReportKind, params: ReportParams): FileData
  'acc.statements.settings'(change: { framework?: Framework; expenses_by?: ExpensesBy }): void
}

export const reportTraits = {
  'acc.export.pdf': 'read apart',
  'acc.export.report': 'read apart',
} as const satisfies Traits<ReportMethods>
