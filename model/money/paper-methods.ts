import type { Traits } from '../traits'
import type {
  LandedDocument,
  MissingPapers,
  MoneyRoute,
  MoneyUseResult,
  PaperInMoney,
  RecordLink,
  RecordPapers,
  SuggestedLink,
  UsedAs,
} from './papers'
import type { Paper } from './proof'

/** The documents that prove what is in the books; they lie in Documents. */
export interface PaperMethods {
  'acc.docs.list'(record: RecordLink): RecordPapers
  'acc.docs.link'(record: RecordLink, paper: Paper): { already: boolean }
  'acc.docs.unlink'(record: RecordLink, document: string, why: string): void
  'acc.docs.facts.get'(document: string): PaperInMoney
  'acc.docs.route.get'(document: string): MoneyRoute
  'acc.docs.use'(document: string, use: UsedAs): MoneyUseResult
  /** reads it now, whatever else waits to be read */
  'acc.docs.analyse'(document: string): void
  'acc.docs.landed'(documents: string[]): { items: LandedDocument[]; can: { link: boolean } }
  'acc.docs.links.list'(): { items: SuggestedLink[] }
  /** it is not suggested again */
  'acc.docs.link.reject'(record: RecordLink, document: string, why?: string): void
  'acc.docs.gaps.list'(): MissingPapers
  /** nobody is asked twice for the same */
  'acc.docs.ask'(record: RecordLink, ask: { people: string[]; note: string }): { asked: boolean }
}

export const paperTraits = {
  'acc.docs.landed': 'read anew',
} as const satisfies Traits<PaperMethods>
