import type { FileData } from '../kernel/files'
import type { Traits } from '../traits'
import type {
  DocumentAsk,
  DocumentChanges,
  DocumentDetail,
  DocumentFilter,
  DocumentPage,
  DocumentsBoot,
  DocumentUpload,
} from './hub'
import type { FolderChange, PersonRecords, RecordFolder, RecordUpload } from './records'
import type { FilingStatus, SortAsked, SortHold, SortRunItem } from './sorting'

export interface DocumentMethods extends RecordMethods, SortingMethods {
  /** `download` says that it will be saved */
  'documents.open'(id: string, download?: boolean): FileData
  'documents.boot'(): DocumentsBoot
  'documents.list'(filter: DocumentFilter): DocumentPage
  'documents.get'(id: string): DocumentDetail
  'documents.upload'(upload: DocumentUpload): { id: string } | { duplicate: { id: string; title: string } }
  /** files an upload that waits in To sort */
  'documents.save'(changes: DocumentChanges): void
  /** files each as it was suggested */
  'documents.accept'(ids: string[]): { filed: number }
  /** answers the record of the new version */
  'documents.version'(id: string, file: FileData): { id: string }
  'documents.star'(id: string, yes: boolean): void
  'documents.archive'(id: string, yes: boolean): void
  'documents.delete'(id: string, reason: string): void
  'documents.pack'(ids: string[], name?: string): FileData & { count: number }
  /** with the id of the request where only one person was asked */
  'documents.ask'(ask: DocumentAsk): { asked: number; id?: string | undefined }
  'documents.ask.cancel'(request: string): void
  'documents.type.add'(name: string): { key: string; label: string }
}

interface SortingMethods {
  /** keeps automatic filing away for some minutes, and tells what became of each */
  'documents.sort.hold'(asked: SortAsked): { items: SortHold[] }
  'documents.sort.run'(asked: SortAsked): { items: SortRunItem[] }
  /** renames and files each as proposed; none, where one isn't any more what somebody saw by its `revs` */
  'documents.sort.apply'(asked: { ids: string[]; revs?: number[] | undefined }): {
    filed: number
    ids: string[]
  }
  /** takes a filing back */
  'documents.sort.reclaim'(id: string): { items: SortHold[] }
  'documents.sort.release'(asked: { ids: string[] }): void
  'documents.router.list'(): FilingStatus
  'documents.router.run'(asked: SortAsked): void
  'documents.router.accept'(placement: string): void
  'documents.router.reject'(placement: string, reason: string): void
  'documents.router.undo'(placement: string): void
}

export const documentTraits = {
  'documents.open': 'read apart',
  'documents.pack': 'read apart',
  'documents.version': 'change',
  'documents.sort.run': 'read anew',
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
