import type { FileData } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type {
  ImportOutcome,
  ImportPreview,
  RowFix,
  StatementImport,
  StatementUpload,
  UploadedStatement,
} from './bank-statement'

/** Bank and wallet statements, from the file to the books. */
export interface BankMethods {
  'acc.import.preview'(file: FileData): ImportPreview
  'acc.import.upload'(upload: StatementUpload, file: FileData): ImportOutcome
  'acc.import.get'(id: string): StatementImport
  'acc.import.fixRow'(id: string, fix: RowFix): ImportOutcome
  /** the balances printed on the statement, in hundredths */
  'acc.import.typed'(
    id: string,
    balances: { opening_p: number | null; closing_p: number | null },
  ): ImportOutcome
  'acc.import.exclude'(id: string, left: { row: number; reason: string }): ImportOutcome
  'acc.import.discard'(id: string): void
  'acc.import.list'(asked: PageAsked): Page<UploadedStatement>
  'acc.import.withdraw'(id: string, reason: string): void
}
