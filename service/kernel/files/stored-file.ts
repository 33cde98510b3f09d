import type { ReadCall } from '../call'
import { kind } from '../store/kind'
import type { ReceivedFile } from './receive-file'

export interface StoredFile extends ReceivedFile {
  /** the record it belongs to, such as `leave:k3f9…` */
  owner: string
  access: FileAccess
}

/** How long a link to it lives: see `linkTo`. */
export type FileAccess = 'identity' | 'record' | 'face'

export const Files = kind<StoredFile>('file', {
  area: 'files',
  personal: ['name'],
  columns: ['owner', 'sha256'],
  indexes: [['owner'], ['sha256']],
})

/** For a paper that is written anew in its place. */
export const nameOfPdf = (call: ReadCall, file: string) =>
  call
    .records(Files)
    .need(file)
    .name.replace(/\.pdf$/i, '')
