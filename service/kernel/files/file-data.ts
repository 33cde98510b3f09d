import type { FileData } from '../../../model/kernel/files'
import type { ReadCall } from '../call'
import { contentOf } from './receive-file'
import { Files } from './stored-file'

/** A kept file with its content, for methods that hand it out whole. */
export async function fileDataOf(call: ReadCall, id: string): Promise<FileData> {
  const stored = call.records(Files).need(id)
  const content = await contentOf(call.company, stored)
  return { name: stored.name, mime: stored.mime, b64: content.toString('base64') }
}
