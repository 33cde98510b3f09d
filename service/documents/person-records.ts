/*
 * Puts together what the caller sees of somebody's record: the folders with their counts, the
 * documents in them and what may be done there. The caller's scope is worked out first, since it
 * can refuse the whole request and later decides the rights on each document. Documents are looked
 * up through call.seen, so the total and the counts cover only what that returns for this caller.
 */
import { bdMoment, todayBd } from '../../model/dates'
import { validityOf } from '../../model/documents/document'
import { inFolder, type PersonRecords, type RecordFile } from '../../model/documents/records'
import type { Scope } from '../../model/people/profile-fields'
import type { ReadCall } from '../kernel/call'
import { Files } from '../kernel/files/stored-file'
import { refuse } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { everyone, People, scopeOf } from '../people'
import { documentKinds, folderOf } from './document-kinds'
import { type Document, Documents } from './documents'
import { mayAdd, mayEdit, mayMove } from './reach'
import { pathOf, recordFolders, shownFolder } from './record-folders'
import { sourceLabel } from './source-label'

/** Somebody's record as the caller may see it: a manager's part is smaller, and colleagues have none. */
export function personRecords(call: ReadCall, personId: string): PersonRecords {
  const scope = scopeOf(call, personId)
  if (scope === 'directory') refuse("You can't see this record.", 'forbidden')
  const folders = recordFolders(call)
  const items = papersOf(call, personId).map(recordFiles(call, scope))
  const counted = folders.map(folder => ({
    ...folder,
    count: items.filter(item => inFolder(item, folder.key, folders)).length,
  }))
  // A folder without a parent stands for its own, so the manager's filter covers identity, pay and
  // the folders directly beneath them. With a count of 0 these are left out, with 1 they stay.
  return {
    person: {
      id: personId,
      name: call.records(People).need(personId).name,
      self: personId === call.me.id,
    },
    total: items.length,
    can: { upload: mayAdd(scope), folders: scope === 'all' },
    // a manager would take them for empty
    folders:
      scope === 'manager'
        ? counted.filter(({ key, parent = key, count }) => count || !['identity', 'pay'].includes(parent))
        : counted,
    items,
  }
}

/** What lies in somebody's record, as far as the caller may see it; the newest first. */
export const papersOf = (call: ReadCall, personId: string) =>
  call.seen(Documents).find({ personId, status: 'filed' }, { by: 'at', down: true })

/**
 * Returns the function that turns one document into a row, so folders, names, labels and today's
 * date are fetched once and shared by all rows.
 */
function recordFiles(call: ReadCall, scope: Scope) {
  const folders = recordFolders(call)
  const { nameOf } = everyone(call)
  const today = todayBd(call.now)
  const labels = new Map(documentKinds(call).map(({ key, label }) => [key, label]))
  return (document: Rec<Document>): RecordFile => {
    const { id, title, type, file, module, by, issued, at, expires } = document
    // A folder set on the document wins over the one that follows from its type, and picked below
    // is true only in that case.
    const folder = shownFolder(folders, document.folder || folderOf(type))
    // Without a stored file the row simply has no file field; the document is still listed and
    // counted.
    const stored = call.records(Files).get(file)
    return {
      id,
      title,
      kindLabel: labels.get(type) ?? '',
      folder: folder.key,
      path: pathOf(folders, folder),
      ...(stored && { file: { name: stored.name, size: stored.size, mime: stored.mime } }),
      module,
      moduleLabel: sourceLabel(module),
      by: nameOf(by),
      issued,
      at: bdMoment(new Date(at)),
      expires,
      validity: validityOf(expires, today),
      canMove: mayMove(call, scope, document),
      canEdit: mayEdit(call, scope, document),
      picked: Boolean(document.folder),
    }
  }
}
