import type { ChangeCall } from '../call'
import type { ReceivedFile } from './receive-file'
import { type FileAccess, Files } from './stored-file'
import { sweepLater } from './sweep'
import { dropUpload } from './uploads'

/** Makes a received file part of a record. */
export function keepFile(
  call: ChangeCall,
  { upload, ...file }: ReceivedFile,
  { owner, access = 'record' }: { owner: string; access?: FileAccess },
) {
  sweepLater(call)
  if (upload) call.later(dropUpload, upload, { key: upload })
  return call.records(Files).add({ ...file, owner, access })
}

/** Its links end at once; the content goes with the next sweep, unless another file has the same. */
export function dropFile(call: ChangeCall, id: string) {
  sweepLater(call)
  call.records(Files).remove(id)
}
