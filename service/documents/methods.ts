import { z } from 'zod'
import { LONGEST_TITLE } from '../../model/documents/document'
import type { DocumentMethods } from '../../model/documents/methods'
import { LARGEST_RECORD_FILE, LONGEST_FOLDER_NAME } from '../../model/documents/records'
import { as, FILE, flag, id, optional, person, reason, text } from '../kernel/arguments'
import { fileDataOf } from '../kernel/files/file-data'
import { receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { addToRecord, moveDocument, renameDocument, suggestFolder, withdrawDocument } from './change-records'
import { seenDocument } from './documents'
import { logOpened } from './log-opened'
import { personRecords } from './person-records'
import { changeFolders, recordFolders } from './record-folders'

/** Every document so far is about a person. */
const area = 'people'

const TYPES = [
  'application/pdf',
  'image/png',
  'image/jpeg',
  'image/webp',
  'application/msword',
  'application/vnd.openxmlformats-officedocument',
  'application/vnd.ms-excel',
  'text/csv',
  'text/plain',
]

const TITLE = z.string().trim().min(1).max(LONGEST_TITLE)
const LABEL = z.string().trim().min(1).max(LONGEST_FOLDER_NAME)
const UPLOAD = FILE.extend({ personId: z.string(), folder: z.string(), title: TITLE, force: z.boolean() })
const FOLDER_CHANGE = z.union([
  z.strictObject({ key: z.string(), label: LABEL }),
  z.strictObject({ key: z.string(), hidden: z.boolean() }),
  z.strictObject({ parent: z.string(), label: LABEL }),
])

export const methods: MethodsOf<DocumentMethods> = {
  'documents.open': read({
    title: 'Open a document',
    area,
    may: 'member',
    takes: [id('document'), optional(flag('download'))],
    prepare: (call, [document]) => fileDataOf(call, seenDocument(call, document).file),
    run: call => call.prepared,
    mark: logOpened,
    markViewAs: true,
  }),
  'documents.save': change({
    title: 'Rename a document',
    area,
    may: 'member',
    takes: [as('changes', z.object({ id: z.string(), title: TITLE }))],
    run: (call, { id, title }) => renameDocument(call, id, title),
  }),

  'records.boot': read({
    title: "Open somebody's record",
    area,
    may: 'member',
    takes: [person('person')],
    run: personRecords,
  }),
  'records.suggest': read({
    title: 'See where a file belongs',
    area,
    may: 'member',
    takes: [text('name', 300)],
    run: suggestFolder,
  }),
  'records.upload': change({
    title: 'Add a file to a record',
    area,
    may: 'member',
    takes: [as('file', UPLOAD)],
    prepare: (call, [file]) => receiveFile(call, file, { types: TYPES, most: LARGEST_RECORD_FILE }),
    run: (call, upload) => addToRecord(call, upload, call.prepared),
  }),
  'records.move': change({
    title: 'Move a document to another folder',
    area,
    may: 'member',
    takes: [id('document'), id('folder')],
    run: moveDocument,
  }),
  'records.withdraw': danger({
    title: 'Withdraw a document from a record',
    area,
    may: 'member',
    takes: [id('document'), reason('reason')],
    run: withdrawDocument,
  }),
  'records.folders.save': change({
    title: 'Change the folders of records',
    area,
    may: 'admin',
    takes: [as('folder', FOLDER_CHANGE)],
    run(call, change) {
      changeFolders(call, change)
      return { folders: recordFolders(call) }
    },
  }),
}
