import type { SecretarialMethods } from '../../model/secretarial/methods'
import { as, DAY_OR_NONE, file, id, reason, text } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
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
import { checkKeepsBook, checkReadsPapers } from './rights'

const book = { area: 'cosec', may: 'member' } as const

/** What only whoever keeps the book may do. */
const asKeeper =
  <Call extends ReadCall, Args extends unknown[], Answer>(work: (call: Call, ...args: Args) => Answer) =>
  (call: Call, ...args: Args) => {
    checkKeepsBook(call)
    return work(call, ...args)
  }

export const methods: MethodsOf<SecretarialMethods> = {
  'cosec.boot': read({
    ...book,
    title: 'Open the company book',
    takes: [],
    run(call) {
      checkReadsPapers(call)
      return shownBook(call)
    },
  }),
  'cosec.pictures': read({
    ...book,
    title: 'See what the company’s papers are drawn with',
    takes: [],
    run: asKeeper(bookPictures),
  }),
  'cosec.directory': read({
    ...book,
    title: 'See which colleagues may join the company book',
    takes: [],
    run: asKeeper(directory),
  }),

  'cosec.settings.save': change({
    ...book,
    title: 'Change what the Articles allow, the capital or the bank accounts',
    takes: [as('settings', SETTINGS)],
    run: asKeeper(saveBookSettings),
  }),
  'cosec.person.save': change({
    ...book,
    title: 'Save somebody in the company book',
    takes: [as('person', PERSON)],
    run: asKeeper(savePerson),
  }),
  'cosec.person.remove': change({
    ...book,
    title: 'Remove somebody who was added by mistake',
    takes: [id('person')],
    run: asKeeper(removePerson),
  }),
  'cosec.setup.office': change({
    ...book,
    title: 'Record who held office before the book began',
    takes: [as('office', OFFICE)],
    run: asKeeper(recordOffice),
  }),
  'cosec.setup.officeRemove': change({
    ...book,
    title: 'Remove an office that was recorded by mistake',
    takes: [id('office')],
    run: asKeeper(removeOffice),
  }),
  'cosec.setup.holding': change({
    ...book,
    title: 'Record shares that were held before the book began',
    takes: [as('holding', HOLDING)],
    run: asKeeper(recordHolding),
  }),
  'cosec.setup.holdingRemove': change({
    ...book,
    title: 'Remove a holding that was recorded by mistake',
    takes: [id('holding')],
    run: asKeeper(removeHolding),
  }),
  'cosec.allotment.void': danger({
    ...book,
    may: 'owner',
    title: 'Void an allotment',
    takes: [id('holding'), reason('reason')],
    run: voidHolding,
  }),

  'cosec.issue': change({
    ...book,
    title: 'Issue the papers of a meeting or a resolution',
    takes: [eventToIssue],
    prepare: (call, [request]) => writeEvent(call, request),
    run: asKeeper(call => issueEvent(call, call.prepared)),
  }),
  'cosec.letter.issue': change({
    ...book,
    title: 'Issue an official letter or a certified copy',
    takes: [letterToIssue],
    prepare: (call, [request]) => writeLetter(call, request),
    run: asKeeper(call => issueLetter(call, call.prepared)),
  }),
  'cosec.sign': change({
    ...book,
    title: 'File minutes that were signed on paper',
    takes: [id('meeting'), file('scan')],
    prepare(call, [, scan]) {
      checkKeepsBook(call)
      return receiveScan(call, scan)
    },
    run: asKeeper((call, event) => fileSignedMinutes(call, event, call.prepared)),
  }),
  'cosec.void': danger({
    ...book,
    title: 'Cancel a meeting or withdraw a letter',
    takes: [id('event'), reason('reason')],
    run: asKeeper(closeEvent),
  }),

  'cosec.file': read({
    ...book,
    title: 'Open a paper of the company folder',
    takes: [id('paper')],
    prepare(call, [paper]) {
      checkReadsPapers(call)
      return paperFile(call, paper)
    },
    run: call => call.prepared,
  }),
  'cosec.send': change({
    ...book,
    title: 'Email a paper of the company',
    takes: [id('paper'), recipients, message],
    run: asKeeper(sendPaper),
  }),
  'cosec.upload': change({
    ...book,
    title: 'Add a paper to the company folder',
    takes: [section, file('file'), text('title', 200), as('date', DAY_OR_NONE)],
    prepare(call, [, sent]) {
      checkKeepsBook(call)
      return receiveFile(call, sent, { types: UPLOADS })
    },
    run: asKeeper((call, section, _file, title, date) =>
      uploadPaper(call, { section, title, date }, call.prepared),
    ),
  }),
  'cosec.doc.update': change({
    ...book,
    title: 'Rename or move a paper of the company folder',
    takes: [id('paper'), as('paper', PAPER_CHANGE)],
    run: asKeeper(changePaper),
  }),
  'cosec.doc.withdraw': danger({
    ...book,
    title: 'Withdraw a paper from the company folder',
    takes: [id('paper'), reason('reason')],
    run: asKeeper(takeOutPaper),
  }),
  'cosec.register.print': read({
    ...book,
    title: 'Print a register',
    takes: [id('register')],
    prepare(call, [register]) {
      checkKeepsBook(call)
      return printRegister(call, register)
    },
    run: call => call.prepared,
  }),
  'cosec.register.save': change({
    ...book,
    title: 'File a register as it stands today',
    takes: [id('register')],
    prepare: (call, [register]) => writeRegister(call, register),
    run: asKeeper(call => fileRegister(call, call.prepared)),
  }),
}

const UPLOADS = [
  'application/pdf',
  'image/png',
  'image/jpeg',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
]
