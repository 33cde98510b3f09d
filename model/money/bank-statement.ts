import type { StatementLayout } from './bank-layout'

/** One line of a statement; amounts are in hundredths of its account's currency. */
export interface StatementRow {
  /** its row in the file, or its place in a PDF, from 1 */
  n: number
  date: string
  description: string
  ref: string
  /** less than nothing when money left */
  amount_p: number
  /** what the account held after it */
  balance_p: number | null
}

export type ImportPreview =
  | {
      kind: 'table'
      header: string[]
      /** the first rows of the file */
      rows: string[][]
      guess: StatementLayout
      saved?: { id: string; name: string }
    }
  | { kind: 'pdf'; pdf: PdfPreview }

export type PdfPreview =
  | {
      read: false
      why: string
      /** a model could copy its rows */
      model?: { scan: boolean; ok: boolean; why: string }
    }
  | {
      read: true
      proved: boolean
      rows: number
      period: { from: string; to: string }
      first_problem: string
      opening_p: number | null
      sample: StatementRow[]
    }

export interface StatementUpload {
  place_id: string
  /** a recognised layout, or one that somebody chose; a PDF needs none */
  profile: { id?: string | undefined; spec?: StatementLayout | undefined }
  /** the kept-aside statement that this file corrects */
  replaces?: string | undefined
  /** older statements follow, so a gap before this one is none */
  catch_up?: boolean | undefined
  /** a model may copy its rows where nobody knows its layout */
  ai?: boolean | undefined
}

/** A long statement comes in step by step. */
export interface StatementProgress {
  /** how many of its lines are there */
  coming?: { done: number; total: number } | undefined
  /** sentences about what happened to some of the lines */
  notes: string[]
}

export interface ImportOutcome extends StatementProgress {
  status: ImportStatus
  import_id: string
  new_lines: number
  /** lines that were there already */
  dup_lines: number
  period: { from: string; to: string }
  balance_source: BalanceSource
  problem?: StatementProblem | undefined
}

export type BalanceSource = 'file' | 'typed'

export const IMPORT_STATUS_LABELS = {
  imported: 'In the books',
  quarantined: 'Needs a fix',
  superseded: 'Replaced or taken back',
  discarded: 'Discarded',
} as const
export type ImportStatus = keyof typeof IMPORT_STATUS_LABELS

/** Where a statement stops adding up. */
export interface StatementProblem {
  row?: number | undefined
  text: string
  cause?: string | undefined
}

export interface StatementImport {
  id: string
  status: ImportStatus
  place_id: string
  place_name: string
  currency: string
  file_name: string
  doc_id: string
  problem: StatementProblem | null
  /** the rows of the file around the problem, and the number of the first of them */
  around: string[][]
  around_from: number
  pdf: PdfReading | null
  profile: StatementLayout | null
  /** may leave rows out */
  finance: boolean
  excluded: { row: number; reason: string; by_name: string }[]
}

export interface PdfReading {
  checks: StatementProblem[]
  opening_p: number | null
  closing_p: number | null
  totals: { out_p: number; in_p: number } | null
  rows: StatementRow[]
  /** who corrected rows, once for each correction */
  fixes: string[]
  /** an AI model copied the rows */
  by_model: boolean
}

/** A correction of what was read from a PDF. */
export type RowFix =
  | { n: number; remove: true }
  | {
      n: number
      /** a missing row, before the one that has this number */
      insert?: true | undefined
      date: string
      amount_p: number
      balance_p: number
      description: string
    }

export interface UploadedStatement {
  id: string
  status: ImportStatus
  place_name: string
  file_name: string
  period_from: string
  period_to: string
  new_lines: number
  by_name: string
  doc_id: string
  /** how many of its lines are in the books */
  sorted: number
  /** how many of its new lines aren't there, and whether any still come */
  missing: number
  coming: boolean
}
