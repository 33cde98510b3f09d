import type { MissingPapers, RecordLink, RecordPapers } from './papers'
import type { Paper } from './proof'

/** The documents that prove what is in the books; they lie in Documents. */
export interface PaperMethods {
  'acc.docs.list'(record: RecordLink): RecordPapers
  'acc.docs.link'(record: RecordLink, paper: Paper): { already: boolean }
  'acc.docs.unlink'(record: RecordLink, document: string, why: string): void
  'acc.docs.gaps.list'(): MissingPapers
  /** nobody is asked twice for the same */
  'acc.docs.ask'(record: RecordLink, ask: { people: string[]; note: string }): { asked: boolean }
}
