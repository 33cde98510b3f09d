import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { type Document, Documents } from './documents'

/** Every version of a document, the first one first. */
export function versionsOf(call: ReadCall, { id, first = id }: Rec<Document>) {
  const documents = call.records(Documents)
  // the first one may have gone with a joiner in whose record it lay
  return [documents.get(first) ?? [], documents.find({ first }, { by: 'at' })].flat()
}

/** Whatever was said of one version is said of the document. */
export function versionIds(call: ReadCall, id: string) {
  const document = call.records(Documents).get(id)
  return document ? versionsOf(call, document).map(({ id }) => id) : [id]
}

export const newestVersion = (call: ReadCall, document: Rec<Document>) =>
  versionsOf(call, document).find(({ status }) => status !== 'older') ?? document
