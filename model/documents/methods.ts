import type { FileData } from '../kernel/files'
import type { Traits } from '../read-names'
import type { FolderChange, PersonRecords, RecordFolder, RecordUpload } from './records'

export interface DocumentMethods extends RecordMethods {
  /** `download` says that it will be saved */
  'documents.open'(id: string, download?: boolean): FileData
  'documents.save'(changes: { id: string; title: string }): void
}

export const documentTraits = {
  'documents.open': 'read apart',
  'records.suggest': 'read',
} as const satisfies Traits<DocumentMethods>

interface RecordMethods {
  'records.boot'(person: string): PersonRecords
  /** where a file of this name belongs; `sure` when the name says so */
  'records.suggest'(fileName: string): { folder: string; sure: boolean }
  'records.upload'(
    upload: RecordUpload,
  ): { duplicate: { title: string } } | { path: string[]; folder: string }
  /** "auto" lets the document file itself again */
  'records.move'(document: string, folder: string): { path: string[] }
  'records.withdraw'(document: string, reason: string): void
  'records.folders.save'(change: FolderChange): { folders: Omit<RecordFolder, 'count'>[] }
}
