import type { FileData } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { BankReadingSettings } from './bank-reading'
import type {
  AutoSortedLine,
  BankDecision,
  Decided,
  DoneWay,
  LeftOutLine,
  LinesToSort,
  NewOpenItem,
  OpenItem,
  ReviewFilter,
  ReviewInbox,
  SortWays,
} from './bank-review'
import type { NewRule, RuleLogEntry, SortingRule } from './bank-rule'
import type {
  ImportOutcome,
  ImportPreview,
  RowFix,
  StatementImport,
  StatementProgress,
  StatementUpload,
  UploadedStatement,
} from './bank-statement'

/** Bank and wallet statements, from the file to the books. */
export interface BankMethods {
  'acc.import.preview'(file: FileData): ImportPreview
  'acc.import.upload'(upload: StatementUpload, file: FileData): ImportOutcome
  'acc.import.get'(id: string): StatementImport
  'acc.import.progress'(id: string): StatementProgress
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

  'acc.review.inbox'(only: ReviewFilter): ReviewInbox
  'acc.review.waiting'(from: string, to: string): LinesToSort
  /** has a model read what these lines are, 50 at most; nothing is sorted by it */
  'acc.suggest.categorise'(ids: string[]): { suggested: number }
  'acc.bank.options'(id: string): SortWays
  /** refused when a like entry is in the books, unless it is said to be a new payment */
  'acc.bank.decide'(id: string, decision: BankDecision, more: { new?: boolean; always?: boolean }): Decided
  'acc.bank.exclude'(id: string, reason: string): void
  'acc.bank.unexclude'(id: string, reason: string): void
  /** lines that were left out */
  'acc.bank.list'(asked: PageAsked): Page<LeftOutLine>
  /** without a way, all that were sorted without a tap */
  'acc.done.list'(how: DoneWay | '', asked: PageAsked): Page<AutoSortedLine>
  /** lines go back to To review, with what they made undone; tells how many wait for approval first */
  'acc.done.undo'(ids: string[], reason: string): { waits: number }

  /** of shares that are counted twice: the journal that somebody wrote */
  'acc.journal.undo'(id: string, reason: string): void

  'acc.ai.get'(): BankReadingSettings
  'acc.ai.set'(descriptions: boolean): void
  'acc.ai.pages'(pages: boolean): void

  'acc.rule.list'(): { items: SortingRule[] }
  'acc.rule.get'(id: string): { log: RuleLogEntry[] }
  'acc.rule.create'(rule: NewRule): void
  'acc.rule.save'(id: string, rule: NewRule): void
  'acc.rule.pause'(id: string, pause: boolean): void
  'acc.rule.autopost'(id: string, on: boolean): void

  'acc.openitems.list'(): { items: OpenItem[] }
  'acc.openitem.add'(item: NewOpenItem): void
  'acc.openitem.cancel'(key: string): void
  /** an account or wallet number, by which their lines are known */
  'acc.party.keyAdd'(id: string, number: string): void
}

export const bankTraits = {
  'acc.import.progress': 'read anew',
  'acc.review.inbox': 'read',
  'acc.review.waiting': 'read',
} as const satisfies Traits<BankMethods>
