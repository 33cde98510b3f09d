import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { type Document, Documents } from './documents'

/** Every version of a document, the first one first. */
export function versionsOf(call: ReadCall, { id, first = id }: Rec<Document>) {
  const documents = call.records(Documents)
  return [documents.need(first), ...documents.find({ first }, { by: 'at' })]
}

export const newestVersion = (call: ReadCall, document: Rec<Document>) =>
  versionsOf(call, document).find(({ status }) => status !== 'older') ?? document
