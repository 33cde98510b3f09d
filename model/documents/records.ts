import type { DocumentSource, Validity } from './document'

/** The documents about one person, filed in the company's one tree of folders. */
export interface PersonRecords {
  person: { id: string; name: string; self: boolean }
  total: number
  can: { upload: boolean; folders: boolean }
  folders: RecordFolder[]
  items: RecordFile[]
}

export interface RecordFolder {
  /** stays when the folder is renamed, as other pages open it by this */
  key: string
  label: string
  /** what belongs there, in the plural */
  hint?: string
  /** of a subfolder; there are two levels */
  parent?: string
  hidden?: boolean
  /** with the documents of its subfolders */
  count: number
}

export interface RecordFile {
  id: string
  title: string
  kindLabel: string
  /** where it shows, and the labels on the way there */
  folder: string
  path: string[]
  file?: { name: string; size: number; mime: string }
  module: DocumentSource
  moduleLabel: string
  by: string
  /** the day on the document; it may have none */
  issued: string
  /** when it was filed */
  at: string
  expires: string
  validity?: Validity
  canMove: boolean
  /** may be renamed and withdrawn */
  canEdit: boolean
  /** lies in another folder than its kind files itself into */
  picked: boolean
}

/** A change of the company's folders: another name, hidden or shown, or a new one. */
export type FolderChange =
  { key: string; label: string } | { key: string; hidden: boolean } | { parent: string; label: string }

export interface RecordUpload {
  personId: string
  folder: string
  name: string
  mime: string
  b64: string
  title: string
  /** also when the record holds the same file already */
  force: boolean
}

export const LARGEST_RECORD_FILE = 20 * 1024 * 1024
export const LONGEST_FOLDER_NAME = 60

/** Papers of a hidden top folder show here. */
export const OTHER_FOLDER = 'other'

export function folderIndex<Folder extends Omit<RecordFolder, 'count'>>(folders: Folder[]) {
  const shown = folders.filter(({ hidden }) => !hidden)
  return {
    tops: shown.filter(({ parent }) => !parent),
    subs: (key: string) => shown.filter(({ parent }) => parent === key),
    get: (key?: string) => folders.find(folder => folder.key === key),
  }
}

/** The top folders a list offers: Other only once there is something in it. */
export const topFolders = (folders: RecordFolder[]) =>
  folderIndex(folders).tops.filter(({ key, count }) => key !== OTHER_FOLDER || count)

/** A top folder holds the documents of its subfolders too. */
export const inFolder = (
  { folder }: Pick<RecordFile, 'folder'>,
  key: string,
  folders: Omit<RecordFolder, 'count'>[],
) => folder === key || folderIndex(folders).get(folder)?.parent === key
