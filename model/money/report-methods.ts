/*
 * Declares the calls for reading, exporting and configuring reports, joined with those for saved
 * versions, packs and audit folders into one interface. A traits table beside it is checked
 * against that interface, so the two have to change together.
 */
import type { FileData } from '../kernel/files'
import type { Traits } from '../traits'
import { type AuditFolderMethods, auditFolderTraits } from './audit-folders'
import { type PackMethods, packTraits } from './packs'
import type { VersionMethods } from './report-versions'
import type { ReportDataset, ReportKind, ReportParams } from './reports'
import type { ExpensesBy, Framework } from './statements'

export interface ReportMethods extends VersionMethods, PackMethods, AuditFolderMethods {
  'acc.report.get'(kind: ReportKind, params: ReportParams): ReportDataset
  /** as the books stand, or as a saved version has it */
  'acc.export.pdf'(kind: ReportKind, params: ReportParams, version: string | null): FileData
  /** a workbook */
  'acc.export.report'(kind: ReportKind, params: ReportParams, version: string | null): FileData
  'acc.statements.settings'(change: { framework?: Framework; expenses_by?: ExpensesBy }): void
}

/**
 * The spreads come first, so an entry written out here wins over one of the same name from packs
 * or audit folders.
 */
export const reportTraits = {
  ...packTraits,
  ...auditFolderTraits,
  'acc.export.pdf': 'read apart',
  'acc.export.report': 'read apart',
} as const satisfies Traits<ReportMethods>
