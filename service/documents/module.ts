/*
 * Describes the documents module to the kernel: its methods, kinds of records, jobs, skills,
 * search and samples, and what it does when something happens to a person. Joining files that
 * person's papers, leaving cancels the requests to them, and forgetting erases their ID scans.
 */
import { hasStarted } from '../../model/people/person'
import type { Module } from '../kernel/module'
import { everyone } from '../people'
import { OwnKinds } from './document-kinds'
import { Documents } from './documents'
import { forgetNumbers } from './forget-numbers'
import { hideUnfiledPapers } from './hub/change-documents'
import { cancelRequestsTo, Requests, waitingRequests } from './hub/requests'
import { Stars } from './hub/stars'
import { eraseIdScans, fileAgreement, fileJoiningPapers } from './joining-papers'
import { DocumentLinks, giveBackOpenPapers } from './links'
import { methods } from './methods'
import { giveFilesToDocuments } from './older-files'
import { readInTurn, reading, unreadDocuments } from './reading/read-document'
import { FolderChanges } from './record-folders'
import { papers } from './sample-papers'
import { records } from './sample-records'
import { search } from './search'
import { askingSkills } from './skills/asking-skills'
import { filingSkills } from './skills/filing-skills'
import { findSkills } from './skills/find-skills'
import { Holds } from './sorting/hold-records'
import { Placements } from './sorting/placement-records'

/**
 * fileJoiningPapers puts fileAgreement off with call.later, which is why that job stands under
 * jobs beside reading. Under catchUp, four functions need nothing but the call and are given as
 * they are; documents.words is wrapped because readInTurn also wants the unread documents and the
 * word 'older'.
 */
export const documents: Module = {
  name: 'documents',
  methods,
  kinds: [Documents, DocumentLinks, FolderChanges, Holds, OwnKinds, Placements, Requests, Stars],
  notifies: {
    documents: {
      'document.asked': { label: 'Somebody asks you for a document' },
      'document.sent': { label: 'Somebody sends a document you asked for' },
    },
  },
  jobs: [fileAgreement, reading],
  waits: { 'document.request': waitingRequests },
  skills: [...findSkills, ...filingSkills, ...askingSkills],
  catchUp: {
    'documents.files': giveFilesToDocuments,
    'documents.taken': giveBackOpenPapers,
    'documents.unfiled': hideUnfiledPapers,
    'documents.numbers': forgetNumbers,
    'documents.words': call => readInTurn(call, unreadDocuments(call), 'older'),
  },
  begin(call) {
    // Whoever has not started is skipped here; the person.joined event below runs the same
    // function for them.
    for (const person of everyone(call).list) if (hasStarted(person)) fileJoiningPapers(call, person.id)
  },
  on: {
    'person.joined': (call, { person }) => fileJoiningPapers(call, person),
    'person.left': (call, { person }) => cancelRequestsTo(call, person),
    'person.forgetting': (call, { person }) => eraseIdScans(call, person),
  },
  search: [search],
  sample: [records, papers],
}
