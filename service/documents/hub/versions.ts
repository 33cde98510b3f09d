/*
 * Adds a file as the next version of a document: its details are copied into a new record, the
 * earlier record is marked older, and stars and links are carried over before the new one is
 * handed on for reading.
 */
import type { ChangeCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { Documents } from '../documents'
import { ownFile } from '../file-document'
import { linkDocument, linksOf } from '../links'
import { editedDocument, mayEdit } from '../reach'
import { readLater } from '../reading/read-document'
import { moveStars } from './stars'

/** The new file gets a record of its own, which takes the place of the one before on all lists. */
export function addVersion(call: ChangeCall, id: string, received: ReceivedFile) {
  const { id: earlier, ...newest } = editedDocument(call, id, mayEdit)
  const documents = call.records(Documents)
  const at = call.now.toISOString()
  // What follows the spread overrides the copied details. Without first and version, document d1
  // gets a successor with first d1 and version 2.
  const { id: added } = documents.add({
    ...newest,
    words: '',
    readAt: undefined,
    names: [received.name, ...(newest.names ?? []).slice(1)],
    first: newest.first ?? earlier,
    version: (newest.version ?? 1) + 1,
    ...ownFile(call, received),
    at,
    changedAt: at,
    by: call.me.id,
  })
  // Comes after the copy, which therefore still has the earlier status.
  documents.change(earlier, { status: 'older' })
  moveStars(call, earlier, added)
  for (const link of linksOf(call, earlier)) linkDocument(call, added, link)
  readLater(call, added)
  return { id: added }
}
