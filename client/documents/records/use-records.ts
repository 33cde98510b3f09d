import { createContext, useContext } from 'react'
import type { PersonRecords, RecordFile, RecordFolder } from '../../../model/documents/records'

/** The open record, for the parts of its page. */
interface RecordsView {
  records: PersonRecords
  /** none shows all documents */
  folder: RecordFolder | undefined
  select(key?: string): void
  /** lets somebody pick a file, if they may add one */
  addFile?: () => void
  /** opens the form for a change of one file */
  change(what: FileChange, file: RecordFile): void
}

export type FileChange = 'move' | 'rename' | 'withdraw'

export const RecordsContext = createContext<RecordsView | undefined>(undefined)

export function useRecords() {
  const view = useContext(RecordsContext)
  if (!view) throw new Error('This belongs on the page of a record')
  return view
}
