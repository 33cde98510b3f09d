import type { RecordLink, RecordPapers } from './papers'
import type { Paper } from './proof'

/** The documents that prove what is in the books; they lie in Documents. */
export interface PaperMethods {
  'acc.docs.list'(record: RecordLink): RecordPapers
  'acc.docs.link'(record: RecordLink, paper: Paper): { already: boolean }
  'acc.docs.unlink'(record: RecordLink, document: string, why: string): void
}
