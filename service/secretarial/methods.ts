/*
 * Maps the names of the company book's methods to the right that each needs, the arguments it
 * takes and the function that does the work. Arguments reach prepare as one array and run one by
 * one, both in the order of takes, so a change to takes must be matched in both. Where a method
 * has a prepare, that receives files or writes papers first, and run picks up the outcome from
 * call.prepared. Methods that only look things up are made with read, the others with change or
 * danger.
 */
import type { SecretarialMethods } from '../../model/secretarial/methods'
import { KEEPS_BOOK, READS_BOOK } from '../../model/secretarial/rights'
import { as, DAY_OR_NONE, file, id, reason, text } from '../kernel/arguments'
import { receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { HOLDING, message, OFFICE, PAPER_CHANGE, PERSON, recipients, SETTINGS, section } from './arguments'
import { bookPictures, shownBook } from './book/company-book'
import { directory, removePerson, savePerson } from './book/people'
import { saveBookSettings } from './book/settings'
import { recordHolding, recordOffice, removeHolding, removeOffice, voidHolding } from './book/setup'
import { eventToIssue, letterToIssue } from './issue/arguments'
import { issueEvent, writeEvent } from './issue/issue-event'
import { issueLetter, writeLetter } from './issue/issue-letter'
import { fileRegister, printRegister, writeRegister } from './issue/issue-register'
import { closeEvent } from './minutes/close-event'
import { fileSignedMinutes, receiveScan } from './minutes/sign-minutes'
import { paperFile } from './papers/file-paper'
import { changePaper, takeOutPaper, uploadPaper } from './papers/folder'
import { sendPaper } from './papers/send-paper'

/**
 * Spread into the right for voiding an allotment, where the role is raised from member to owner.
 * The other methods use READS_BOOK or KEEPS_BOOK as they are.
 */
const book = { area: 'cosec', role: 'member' } as const

/**
 * Methods made with danger take a reason as their last argument, and their functions receive it
 * last: 'cosec.void' ends in closeEvent(call, event, reason).
 */
export const methods: MethodsOf<SecretarialMethods> = {
  'cosec.boot': read({
    may: READS_BOOK,
    title: 'Open the company book',
    takes: [],
    run: shownBook,
  }),
  'cosec.pictures': read({
    may: KEEPS_BOOK,
    title: 'See what the company’s papers are drawn with',
    takes: [],
    run: bookPictures,
  }),
  'cosec.directory': read({
    may: KEEPS_BOOK,
    title: 'See which colleagues may join the company book',
    takes: [],
    run: directory,
  }),

  'cosec.settings.save': change({
    may: KEEPS_BOOK,
    title: 'Change what the Articles allow, the capital or the bank accounts',
    takes: [as('settings', SETTINGS)],
    run: saveBookSettings,
  }),
  'cosec.person.save': change({
    may: KEEPS_BOOK,
    title: 'Save somebody in the company book',
    takes: [as('person', PERSON)],
    run: savePerson,
  }),
  'cosec.person.remove': change({
    may: KEEPS_BOOK,
    title: 'Remove somebody who was added by mistake',
    takes: [id('person')],
    run: removePerson,
  }),
  'cosec.setup.office': change({
    may: KEEPS_BOOK,
    title: 'Record who held office before the book began',
    takes: [as('office', OFFICE)],
    run: recordOffice,
  }),
  'cosec.setup.officeRemove': change({
    may: KEEPS_BOOK,
    title: 'Remove an office that was recorded by mistake',
    takes: [id('office')],
    run: removeOffice,
  }),
  'cosec.setup.holding': change({
    may: KEEPS_BOOK,
    title: 'Record shares that were held before the book began',
    takes: [as('holding', HOLDING)],
    run: recordHolding,
  }),
  'cosec.setup.holdingRemove': change({
    may: KEEPS_BOOK,
    title: 'Remove a holding that was recorded by mistake',
    takes: [id('holding')],
    run: removeHolding,
  }),
  'cosec.allotment.void': danger({
    may: { ...book, role: 'owner' },
    title: 'Void an allotment',
    takes: [id('holding'), reason('reason')],
    run: voidHolding,
  }),

  'cosec.issue': change({
    may: KEEPS_BOOK,
    title: 'Issue the papers of a meeting or a resolution',
    takes: [eventToIssue],
    prepare: (call, [request]) => writeEvent(call, request),
    // Takes no request, because prepare has already worked it into what call.prepared holds.
    // Reading the request again here could record something other than what was written.
    run: call => issueEvent(call, call.prepared),
  }),
  'cosec.letter.issue': change({
    may: KEEPS_BOOK,
    title: 'Issue an official letter or a certified copy',
    takes: [letterToIssue],
    prepare: (call, [request]) => writeLetter(call, request),
    run: call => issueLetter(call, call.prepared),
  }),
  'cosec.sign': change({
    may: KEEPS_BOOK,
    title: 'File minutes that were signed on paper',
    takes: [id('meeting'), file('scan')],
    // Skips the meeting and looks at the scan alone, so an unreadable picture is refused before
    // fileSignedMinutes asks about the meeting's status or who is filing.
    prepare(call, [, scan]) {
      return receiveScan(call, scan)
    },
    // The scan is also the third argument, as it was sent. It is left out here because
    // fileSignedMinutes needs the received file that prepare returned.
    run: (call, event) => fileSignedMinutes(call, event, call.prepared),
  }),
  'cosec.void': danger({
    may: KEEPS_BOOK,
    title: 'Cancel a meeting or withdraw a letter',
    takes: [id('event'), reason('reason')],
    run: closeEvent,
  }),

  'cosec.file': read({
    may: READS_BOOK,
    title: 'Open a paper of the company folder',
    takes: [id('paper')],
    prepare(call, [paper]) {
      return paperFile(call, paper)
    },
    // The file was fetched in prepare, so nothing is left to do but hand it over.
    run: call => call.prepared,
  }),
  'cosec.send': change({
    may: KEEPS_BOOK,
    title: 'Email a paper of the company',
    takes: [id('paper'), recipients, message],
    run: sendPaper,
  }),
  'cosec.upload': change({
    may: KEEPS_BOOK,
    title: 'Add a paper to the company folder',
    takes: [section, file('file'), text('title', 200), as('date', DAY_OR_NONE)],
    // Takes the second argument only. The section, title and date matter once the file is put in
    // the folder, which is left to run.
    prepare(call, [, sent]) {
      return receiveFile(call, sent, { types: UPLOADS })
    },
    // _file keeps the place of the file as it was sent, so that title and date line up with takes.
    // What gets filed is the received one in call.prepared.
    run: (call, section, _file, title, date) => uploadPaper(call, { section, title, date }, call.prepared),
  }),
  'cosec.doc.update': change({
    may: KEEPS_BOOK,
    title: 'Rename or move a paper of the company folder',
    takes: [id('paper'), as('paper', PAPER_CHANGE)],
    run: changePaper,
  }),
  'cosec.doc.withdraw': danger({
    may: KEEPS_BOOK,
    title: 'Withdraw a paper from the company folder',
    takes: [id('paper'), reason('reason')],
    run: takeOutPaper,
  }),
  'cosec.register.print': read({
    may: KEEPS_BOOK,
    title: 'Print a register',
    takes: [id('register')],
    prepare(call, [register]) {
      return printRegister(call, register)
    },
    run: call => call.prepared,
  }),
  'cosec.register.save': change({
    may: KEEPS_BOOK,
    title: 'File a register as it stands today',
    takes: [id('register')],
    // The register is written here and filed in run, whereas 'cosec.register.print' hands its
    // outcome straight back and is a read.
    prepare: (call, [register]) => writeRegister(call, register),
    run: call => fileRegister(call, call.prepared),
  }),
}

/**
 * Wider than what receiveScan accepts for signed minutes: Word and Excel files may be uploaded
 * too. It can stand below methods because it is read only when an upload is prepared, after this
 * module has loaded.
 */
const UPLOADS = [
  'application/pdf',
  'image/png',
  'image/jpeg',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
]
