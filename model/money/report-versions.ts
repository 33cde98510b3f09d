import type { ReportDataset, ReportKind, ReportParams } from './reports'

export type VersionStatus = 'published' | 'superseded' | 'void'

/** The figures of a report, kept for good. */
export interface ReportSnapshot {
  id: string
  kind: ReportKind
  params: ReportDataset['params']
  by: string
  published_at: string
  /** made before the books were set up */
  provisional: boolean
  /** how many entries made since change its figures */
  stale: number
  status: VersionStatus
  /** why it was replaced or withdrawn */
  status_reason: string
  /** of financial statements: who approved them, and when */
  final: { by: string; at: string } | null
}

export interface VersionMethods {
  /** newest first */
  'acc.snapshot.list'(kind: ReportKind): { items: ReportSnapshot[] }
  'acc.snapshot.get'(id: string): { report: ReportDataset; version: ReportSnapshot }
  'acc.snapshot.publish'(kind: ReportKind, params: ReportParams): { provisional: boolean }
  /** puts a new one in its place, and answers how many figures changed */
  'acc.snapshot.regenerate'(id: string): { changed: number }
  'acc.snapshot.void'(id: string, reason: string): void
  'acc.statements.final'(id: string): void
}
