/*
 * Ties each method name to who may call it, which arguments it takes and the function that does
 * the work. Methods that receive, open or pack files do so in prepare, and run then picks the
 * result up from call.prepared. The names under documents. mostly ask for a member of the docs
 * area and those under records. for the people area, with an admin needed to change folders. These
 * gates are about areas and roles; questions about a single document are left to the functions
 * called.
 */
import { z } from 'zod'
import { LARGEST_DOCUMENT } from '../../model/documents/hub'
import type { DocumentMethods } from '../../model/documents/methods'
import { LARGEST_RECORD_FILE } from '../../model/documents/records'
import { as, FILE, flag, id, listOf, optional, person, reason, text } from '../kernel/arguments'
import { openedFileData } from '../kernel/files/file-data'
import { receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { ASK, ASKED, CHANGES, FILTER, FOLDER_CHANGE, HUB_UPLOAD, SOME, TYPE_NAME, UPLOAD } from './arguments'
import { addToRecord, moveDocument, suggestFolder, withdrawDocument } from './change-records'
import { addKind } from './document-kinds'
import { addDocument } from './hub/add-documents'
import { archiveDocument, deleteDocument, saveDocument } from './hub/change-documents'
import { documentDetail } from './hub/document-detail'
import { documentsBoot } from './hub/documents-boot'
import { listDocuments } from './hub/list-documents'
import { packDocuments } from './hub/pack-documents'
import { askForDocument, cancelRequest } from './hub/requests'
import { starDocument } from './hub/stars'
import { addVersion } from './hub/versions'
import { logOpened, logPacked } from './log-opened'
import { personRecords } from './person-records'
import { seenDocument } from './reach'
import { changeFolders, recordFolders } from './record-folders'
import { fileAsSuggested } from './sorting/file-documents'
import { acceptPlacement, filingStatus, readAgain, rejectPlacement, undoPlacement } from './sorting/filing'
import { holdDocuments, releaseDocuments } from './sorting/holds'
import { proposeSorting } from './sorting/sort-run'

/** Of people's records; each document says itself who may see it. */
const area = 'people'
/**
 * Shared by all entries under documents. except open and save, which ask only for 'member'. A
 * change here moves the gate of all the others at once.
 */
const hub = { area: 'docs', role: 'member' } as const

/**
 * Used by documents.upload, documents.version and records.upload alike, so a type added here is
 * let into all three. The openxmlformats entry is only the beginning of the full types of Word,
 * Excel and PowerPoint files, so the list cannot be read as complete types to compare for
 * equality.
 */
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

/**
 * The order in takes matters: prepare gets the arguments as one array, run gets them one by one
 * after the call. For documents.version that is [document, file] in prepare and document, file in
 * run.
 */
export const methods: MethodsOf<DocumentMethods> = {
  'documents.boot': read({
    may: hub,
    title: 'Open Documents',
    takes: [],
    run: documentsBoot,
  }),
  'documents.list': read({
    may: hub,
    title: 'List documents',
    takes: [as('filter', FILTER)],
    run: listDocuments,
  }),
  'documents.get': read({
    may: hub,
    title: "See a document's details",
    takes: [id('document')],
    run: documentDetail,
  }),
  'documents.open': read({
    title: 'Open a document',
    may: 'member',
    takes: [id('document'), optional(flag('download'))],
    // The caller names a document and never a file: the file is taken from the record that
    // seenDocument returns, so that check comes before any data is opened.
    prepare: (call, [document]) => openedFileData(call, seenDocument(call, document).file),
    // Reading leaves no trace by itself; the note is made by mark, where logOpened uses the
    // download flag to choose between "Saved from their record" and "Opened in their record".
    run: call => call.prepared,
    mark: logOpened,
    markViewAs: true,
  }),
  'documents.upload': change({
    may: hub,
    title: 'Add a document',
    takes: [as('file', HUB_UPLOAD)],
    prepare: (call, [file]) => receiveFile(call, file, { types: TYPES, most: LARGEST_DOCUMENT }),
    // addDocument needs both: the argument as it was sent and what receiveFile made of the file.
    run: (call, upload) => addDocument(call, upload, call.prepared),
  }),
  'documents.save': change({
    title: "Change a document's details",
    may: 'member',
    takes: [as('changes', CHANGES)],
    run: saveDocument,
  }),
  'documents.accept': change({
    may: hub,
    title: 'File uploads as suggested',
    takes: [listOf(id('documents'))],
    // Files without revs, unlike documents.sort.apply, which calls the same function and can hand
    // them on.
    run: (call, ids) => fileAsSuggested(call, ids),
  }),
  'documents.version': change({
    may: hub,
    title: 'Add a new version of a document',
    takes: [id('document'), as('file', FILE)],
    // Only the file matters at this point, so the document before it in the array is skipped.
    prepare: (call, [, file]) => receiveFile(call, file, { types: TYPES, most: LARGEST_DOCUMENT }),
    // The file argument is left out here, since addVersion works with the received file and takes
    // the name of the new version from it.
    run: (call, document) => addVersion(call, document, call.prepared),
  }),
  'documents.star': change({
    may: hub,
    title: 'Star a document',
    takes: [id('document'), flag('yes')],
    run: starDocument,
  }),
  'documents.archive': change({
    may: hub,
    title: 'Archive a document',
    takes: [id('document'), flag('yes')],
    run: archiveDocument,
  }),
  'documents.delete': danger({
    may: hub,
    title: 'Delete a document for good',
    takes: [id('document'), text('reason', 1000)],
    run: deleteDocument,
  }),
  'documents.pack': read({
    may: hub,
    title: 'Download documents as one ZIP',
    takes: [listOf(id('documents'), 1000), optional(text('name'))],
    prepare: (call, [ids]) => packDocuments(call, ids),
    run: call => call.prepared,
    // Calls logOpened with download set for every document that seenAmong returns, so an identity
    // paper saved within a ZIP is noted like one saved alone.
    mark: (call, ids, _name) => logPacked(call, ids),
    markViewAs: true,
  }),
  'documents.sort.hold': change({
    may: hub,
    title: 'Sort documents by hand',
    takes: [as('documents', ASKED)],
    run: holdDocuments,
  }),
  'documents.sort.run': read({
    may: hub,
    title: 'See what sorting suggests',
    takes: [as('documents', ASKED)],
    run: proposeSorting,
  }),
  'documents.sort.apply': change({
    may: hub,
    title: 'Rename and file documents as suggested',
    takes: [as('documents', SOME.extend({ revs: z.array(z.int()).max(1000).optional() }))],
    // revs is an optional list of at most 1000 whole numbers, sent beside the ids; without it this
    // does the same as documents.accept.
    run: (call, { ids, revs }) => fileAsSuggested(call, ids, revs),
  }),
  'documents.sort.reclaim': change({
    may: hub,
    title: 'Take the filing of a document back',
    takes: [id('document')],
    run(call, document) {
      // The filing is taken back before the document is held for sorting, and the caller gets the
      // answer of the hold, not of the undo.
      undoPlacement(call, document)
      // holdDocuments works on a list, so the single document goes in as a list of one.
      return holdDocuments(call, { ids: [document] })
    },
  }),
  'documents.sort.release': change({
    may: hub,
    title: 'Let go of documents that were being sorted',
    takes: [as('documents', SOME)],
    run: releaseDocuments,
  }),
  'documents.router.list': read({
    may: hub,
    title: 'See what was filed by itself',
    takes: [],
    run: filingStatus,
  }),
  'documents.router.run': change({
    may: hub,
    title: 'Read documents again',
    takes: [as('documents', ASKED)],
    run: readAgain,
  }),
  'documents.router.accept': change({
    may: hub,
    title: 'File a document where it is suggested',
    takes: [id('placement')],
    run: acceptPlacement,
  }),
  'documents.router.reject': change({
    may: hub,
    title: 'Say that a document belongs elsewhere',
    takes: [id('placement'), text('reason', 500)],
    run: rejectPlacement,
  }),
  'documents.router.undo': change({
    may: hub,
    title: 'Take a filing back',
    takes: [id('placement')],
    run: undoPlacement,
  }),
  'documents.ask': change({
    may: hub,
    title: 'Ask people for a document',
    takes: [as('request', ASK)],
    run: askForDocument,
  }),
  'documents.ask.cancel': change({
    may: hub,
    title: 'Cancel a request for a document',
    takes: [id('request')],
    run: cancelRequest,
  }),
  'documents.type.add': change({
    may: hub,
    title: 'Add a type of documents',
    takes: [as('name', TYPE_NAME)],
    run(call, name) {
      const { key, label } = addKind(call, name)
      // Only these two fields are answered, whatever else the kind carries.
      return { key, label }
    },
  }),

  'records.boot': read({
    title: "Open somebody's record",
    may: { area, role: 'member' },
    takes: [person('person')],
    run: personRecords,
  }),
  'records.suggest': read({
    title: 'See where a file belongs',
    may: { area, role: 'member' },
    takes: [text('name', 300)],
    run: suggestFolder,
  }),
  'records.upload': change({
    title: 'Add a file to a record',
    may: { area, role: 'member' },
    takes: [as('file', UPLOAD)],
    // Takes the same types as the uploads to the hub, but has a size limit of its own.
    prepare: (call, [file]) => receiveFile(call, file, { types: TYPES, most: LARGEST_RECORD_FILE }),
    run: (call, upload) => addToRecord(call, upload, call.prepared),
  }),
  'records.move': change({
    title: 'Move a document to another folder',
    may: { area, role: 'member' },
    takes: [id('document'), id('folder')],
    run: moveDocument,
  }),
  'records.withdraw': danger({
    title: 'Withdraw a document from a record',
    may: { area, role: 'member' },
    takes: [id('document'), reason('reason')],
    run: withdrawDocument,
  }),
  'records.folders.save': change({
    title: 'Change the folders of records',
    may: { area, role: 'admin' },
    takes: [as('folder', FOLDER_CHANGE)],
    run(call, change) {
      changeFolders(call, change)
      // Read after the change, so the answer is the list with the change in it; the other way
      // round the caller would get the folders from before.
      return { folders: recordFolders(call) }
    },
  }),
}
