import type { SortDocument } from '../../../model/money/sorting'
import type { Document } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { Files } from '../../kernel/files/stored-file'
import type { Rec } from '../../kernel/store/kind'

/** The paper that a proposal rests on, with what its picture needs. */
export function sortDocument(call: ReadCall, { id, title, type, file: stored }: Rec<Document>): SortDocument {
  const file = call.records(Files).get(stored)
  return { id, title, type, ...(file && { file: { name: file.name, mime: file.mime, size: file.size } }) }
}
