import type { Traits } from '../traits'
import type {
  AckKind,
  AskedEntry,
  BooksCheck,
  CloseMonth,
  CloseMonthList,
  CloseRunResult,
  ManualJournalDraft,
  MissingPosting,
  WeeklyChores,
} from './close'
import type { EvidenceCounts, EvidenceMap, PlaceMonthEvidence, StatementDetails } from './evidence'
import type { Paper } from './proof'

/** The books of a month close one after another; months are named as `YYYY-MM`. */
export interface CloseMethods {
  'acc.close.list'(): CloseMonthList
  'acc.close.get'(month: string): CloseMonth
  /** soft keeps out those without Finance alone */
  'acc.close.run'(month: string, mode: 'full' | 'soft'): CloseRunResult
  'acc.close.ack'(month: string, kind: AckKind, reason: string): void
  'acc.period.unsoftClose'(month: string): void
  /** for whoever has nobody else with Finance to ask */
  'acc.period.reopen'(month: string, reason: string): void
  'acc.period.reopenRequest'(month: string, reason: string): void
  'acc.period.reopenApprove'(id: string): void
  'acc.period.reopenDecline'(id: string, reason: string): void

  'acc.manual.draft'(journal: ManualJournalDraft): void
  'acc.manual.approve'(id: string): void
  'acc.manual.decline'(id: string, reason: string): void
  /** entries that somebody else has to approve, and what became of the last ones; newest first */
  'acc.asked.list'(): AskedEntry[]
  /** an entry for a month that was closed */
  'acc.review.approve'(id: string): void
  'acc.review.discard'(id: string, reason: string): void

  /** `withMatches` false leaves out the count of proposals, for a page that has it */
  'acc.evidence.summary'(withMatches?: boolean): EvidenceCounts
  'acc.evidence.grid.get'(): EvidenceMap
  'acc.place.month.get'(place: string, month: string): PlaceMonthEvidence
  /** covers every payment of the month; the holder alone gives that of their own account */
  'acc.place.statement'(place: string, month: string, statement: Paper, more: StatementDetails): void
  /** why the payments of a month have no evidence */
  'acc.place.ack'(place: string, month: string, reason: string): void

  'acc.monitors.run'(): { ok: boolean; results: BooksCheck[] }
  'acc.sync.summary'(): { items: MissingPosting[] }
  'acc.sync.retry'(): { n: number }
  'acc.weekly.get'(): WeeklyChores
}

export const closeTraits = {
  'acc.monitors.run': 'read anew',
} as const satisfies Traits<CloseMethods>
