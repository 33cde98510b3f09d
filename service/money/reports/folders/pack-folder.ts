/*
 * Builds a folder's archive as a job in two steps: the first gathers and zips the content, the
 * second stores the zip and notes it on the folder's record. The record may be removed at some
 * point between, so both steps look for it.
 */
import { zipSync } from 'fflate'
import { keepFile } from '../../../kernel/files/keep-file'
import { MB, type ReceivedFile, receiveFile } from '../../../kernel/files/receive-file'
import { job } from '../../../kernel/job'
import { folderContent } from './folder-content'
import { AuditFolders } from './folder-records'

interface Packed {
  archive: ReceivedFile
  files: number
  missing: number
}

export const packFolder = job<{ folder: string }, Packed | undefined>('money.folder', {
  async prepare(call, { folder }) {
    const wanted = call.records(AuditFolders).get(folder)
    if (!wanted) return undefined
    const { files, missing } = await folderContent(call, wanted.asOf)
    // what is in it is packed already, pictures and workbooks alike
    const zip = zipSync(Object.fromEntries(files), { level: 0 })
    const archive = await receiveFile(
      call,
      {
        name: `Books up to ${wanted.asOf}.zip`,
        mime: 'application/zip',
        b64: Buffer.from(zip).toString('base64'),
      },
      { most: 300 * MB },
    )
    // The size of the map is the number of entries zipped, as its names are unique.
    return { archive, files: files.size, missing }
  },
  run(call, { folder }) {
    // Without its folder the archive is not kept, since nothing would point to it.
    if (!call.prepared || !call.records(AuditFolders).get(folder)) return
    const { archive, files, missing } = call.prepared
    // a link to it ends within minutes: whoever shares the folder can stop that
    const { id } = keepFile(call, archive, { owner: `audit:${folder}`, access: 'identity' })
    // Setting the file is what makes the folder ready, so the counts are written in the same
    // change.
    call.records(AuditFolders).change(folder, { file: id, files, missing })
  },
})
