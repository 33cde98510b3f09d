import type { FileData } from '../../../model/kernel/files'
import type { ReadCall } from '../call'
import { contentAt, contentOf } from './receive-file'
import { Files } from './stored-file'

/** A kept file with its content, such as for a mail. */
export async function fileDataOf(call: ReadCall, id: string): Promise<FileData> {
  const stored = call.records(Files).need(id)
  const content = await contentOf(call.company, stored)
  return { name: stored.name, mime: stored.mime, b64: content.toString('base64') }
}

/**
 * The same as the answer to whoever opens it. Where that goes straight to them, the content joins it only there: from process
 * to process, forty who open a large one would wait for a minute.
 */
export async function openedFileData(call: ReadCall, id: string): Promise<FileData> {
  if (!call.joinsContent) return fileDataOf(call, id)
  const stored = call.records(Files).need(id)
  call.content = contentAt(call.company, stored)
  return { name: stored.name, mime: stored.mime, b64: '' }
}
