import type { FileRef } from '../../../model/kernel/files'
import type { ChangeCall, ReadCall } from '../call'
import { job } from '../job'
import { refuse } from '../refusal'
import { linkTo } from './file-links'
import { dropFile, keepFile } from './keep-file'
import type { ReceivedFile } from './receive-file'
import { Files } from './stored-file'

const DAY = 86_400_000

type KeptFile = FileRef & { id: string }

/** Keeps a file for what its sender is about to write; what never becomes part of anything goes after a day. */
export function keepUpload(call: ChangeCall, received: ReceivedFile): KeptFile {
  const file = keepFile(call, received, { owner: uploadOf(call) })
  call.later(unusedUpload, file.id, { at: new Date(call.now.getTime() + DAY), key: file.id })
  return { ...linkTo(call, file), id: file.id }
}

/** Makes files that the caller sent part of a record. */
export function attachFiles(call: ChangeCall, ids: string[], owner: string): string[] {
  const files = call.records(Files)
  for (const id of new Set(ids)) {
    if (files.get(id)?.owner !== uploadOf(call)) refuse('This file is gone. Send it again.', 'notfound')
    files.change(id, { owner })
  }
  return [...new Set(ids)]
}

/** The same for a record that has files: those it no longer names go. */
export function changeFiles(
  call: ChangeCall,
  { owner, before, after }: { owner: string; before: string[]; after: string[] },
): string[] {
  const added = after.filter(id => !before.includes(id))
  attachFiles(call, added, owner)
  for (const id of before) if (!after.includes(id)) dropFile(call, id)
  return [...new Set(after)]
}

/** Files that another record has and keeps, for a new one. */
export const copyFiles = (call: ChangeCall, ids: string[], owner: string): string[] =>
  ids.flatMap(id => {
    const { id: _id, ...file } = call.records(Files).get(id) ?? { id: '' }
    return 'sha256' in file ? call.records(Files).add({ ...file, owner }).id : []
  })

/** Links to the files of a record; only for whoever may see it. */
export const storedFiles = (call: ReadCall, ids: string[]): KeptFile[] =>
  ids.flatMap(id => {
    const file = call.records(Files).get(id)
    return file ? { ...linkTo(call, file), id } : []
  })

const uploadOf = ({ me }: ReadCall) => `work_upload:${me.id}`

export const unusedUpload = job('projects.upload', {
  always: true,
  run(call: ChangeCall, id: string) {
    if (call.records(Files).get(id)?.owner.startsWith('work_upload:')) dropFile(call, id)
  },
})
