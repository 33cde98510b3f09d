/*
 * Adds, moves and withdraws papers in a person's record, checking the caller's rights before each
 * write. A paper stores a folder only when it differs from the usual one for its type; otherwise
 * the field stays empty and the type decides. Folders picked by hand must be shown ones, and the
 * paths returned follow the folders as shown.
 */
import type { RecordUpload } from '../../model/documents/records'
import type { ChangeCall, ReadCall } from '../kernel/call'
import type { ReceivedFile } from '../kernel/files/receive-file'
import { Files } from '../kernel/files/stored-file'
import { refuse } from '../kernel/refusal'
import { People, scopeOf } from '../people'
import { type DocumentType, folderOf, typeInRecord, typeOfUpload } from './document-kinds'
import { Documents } from './documents'
import { fileDocument, ownFile, takeBackDocument } from './file-document'
import { papersOf } from './person-records'
import { editedDocument, mayAdd, mayEdit, mayMove } from './reach'
import { pathOf, recordFolders, shownFolder } from './record-folders'

/** Where a file of this name belongs. */
export function suggestFolder(call: ReadCall, fileName: string) {
  // "passport.pdf" fits one kind, so it suggests id_scans with sure true, unless shownFolder
  // answers with another folder. The sure flag speaks of the type, not the folder.
  const { type, sure } = typeInRecord(fileName)
  return { folder: shownFolder(recordFolders(call), folderOf(type)).key, sure }
}

/** Files added by hand are for the person and the People admins alone. */
export function addToRecord(
  call: ChangeCall,
  { personId, folder, title, force }: Pick<RecordUpload, 'personId' | 'folder' | 'title' | 'force'>,
  received: ReceivedFile,
) {
  call.records(People).need(personId)
  if (!mayAdd(scopeOf(call, personId))) refuse("You can't add to this record.", 'forbidden')
  const path = openFolder(call, folder)
  // Without force, a file already in this record stops here: nothing is filed, and the caller gets
  // the title of the paper that has it.
  const same = force ? undefined : sameFileIn(call, personId, received)
  if (same) return { duplicate: { title: same.title } }

  // "scan.pdf" put in leave becomes a leave_paper and stores no folder; "passport.pdf" put there
  // stays a passport and stores leave.
  const type = typeOfUpload(received.name, folder)
  fileDocument(call, {
    title,
    type,
    personId,
    access: 'hr',
    module: 'hub',
    folder: handPicked(folder, type),
    ...ownFile(call, received),
    by: call.me.id,
  })
  return { path, folder }
}

export function moveDocument(call: ChangeCall, id: string, folder: string) {
  const { id: newest, type } = editedDocument(call, id, mayMove)
  const picked = folder === 'auto' ? '' : handPicked(folder, type)
  // Both auto and the type's usual folder give an empty pick, which skips this check and clears an
  // earlier choice.
  if (picked) openFolder(call, picked)
  call.records(Documents).change(newest, { folder: picked })
  const folders = recordFolders(call)
  return { path: pathOf(folders, shownFolder(folders, picked || folderOf(type))) }
}

export function withdrawDocument(call: ChangeCall, id: string, why: string) {
  takeBackDocument(call, editedDocument(call, id, mayEdit).id, why)
}

/** The labels on the way to a folder that can take a paper. */
function openFolder(call: ReadCall, key: string) {
  const folders = recordFolders(call)
  const folder = shownFolder(folders, key)
  // A different key coming back from shownFolder means that the one asked for can't be used.
  return folder.key === key ? pathOf(folders, folder) : refuse('Choose a folder that is shown.')
}

/** Nothing where papers of this type lie anyway. */
const handPicked = (folder: string, type: DocumentType) => (folder === folderOf(type) ? '' : folder)

function sameFileIn(call: ReadCall, personId: string, { sha256 }: ReceivedFile) {
  // Several stored files can share one hash, so all their ids are gathered. Only this person's
  // papers are compared, so the same file in somebody else's record is no duplicate.
  const same = new Set(
    call
      .records(Files)
      .find({ sha256 })
      .map(({ id }) => id),
  )
  return papersOf(call, personId).find(({ file }) => same.has(file))
}
