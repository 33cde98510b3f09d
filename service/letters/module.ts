/*
 * Ties letters into the kernel as a single module: the methods people call, the kinds of records
 * kept, the jobs, and the pages open to the public. Control mostly comes from the kernel, which
 * uses these entries to find the code for a call, an event or an address. When somebody leaves or
 * is erased, or a signing ends, the handlers pass the same call on to the requests or signatures
 * code. A check page opened under /v/ ends up in checkPage the same way.
 */
import type { Module } from '../kernel/module'
import { companyOnPaper } from './brand/company-on-paper'
import { Letterheads } from './brand/kept-letterhead'
import { Pictures } from './brand/pictures'
import { brand } from './brand/sample-brand'
import { Signatories } from './brand/signatories'
import { methods } from './methods'
import { checkPage } from './numbers/check-page'
import { Counters, References } from './numbers/references'
import { requestMethods } from './requests/methods'
import { closeRequestsOf, eraseLettersTo, LetterRequests } from './requests/requests'
import { delivery, hiding } from './sending/copies'
import { askNoMoreForWithdrawn } from './sending/follow'
import { Copies, IssuedDocuments } from './sending/issued-documents'
import { hearOfSignature, signInInk } from './sending/letter-signatures'
import { orderedLetter } from './sending/letters-in-work'
import { sendingMethods } from './sending/methods'
import { recipientsOf } from './sending/recipients-of'
import { sentBefore } from './sending/sample'
import { Settings } from './settings'
import { ownLetterSkills } from './skills/own-letter-skills'
import { readingSkills } from './skills/reading-skills'
import { Templates } from './templates/templates'
import { waits } from './waits'

/**
 * The three method tables are spread into one, so a name must occur in only one of them: with a
 * double, the later table would silently win.
 */
export const letters: Module = {
  name: 'letters',
  methods: { ...methods, ...sendingMethods, ...requestMethods },
  kinds: [
    Copies,
    Counters,
    IssuedDocuments,
    LetterRequests,
    Letterheads,
    Pictures,
    References,
    Settings,
    Signatories,
    Templates,
  ],
  jobs: [delivery, hiding, orderedLetter, signInInk],
  waits,
  skills: [...ownLetterSkills, ...readingSkills],
  catchUp: { 'letters.withdrawn': askNoMoreForWithdrawn },
  gavePaperTo: recipientsOf,
  on: {
    'person.left': (call, { person }) => closeRequestsOf(call, person),
    'person.erased': (call, { person }) => eraseLettersTo(call, person),
    'signing.ended': hearOfSignature,
  },
  sample: [brand, sentBefore],
  publicPages: { v: checkPage },
  // Only the owner is shown this step. Whether it is done is read from the address each time and
  // not stored, so emptying the address opens the step again.
  firstSteps: call =>
    call.me.role === 'owner'
      ? [
          {
            id: 'address',
            label: "Add your company's address",
            hint: 'Letters, pay slips and certificates print it.',
            done: Boolean(companyOnPaper(call).address),
            page: 'settings.company',
          },
        ]
      : [],
  reports: { 'docs.register': 'Issued documents' },
  notifies: {
    documents: {
      'docs.sent': { label: 'Your company sends you a document' },
      'docs.answered': { label: 'A letter you asked for is issued or declined' },
      'docs.asked': { label: 'Somebody asks for a letter', may: { area: 'docs', role: 'admin' } },
      'docs.withdrawn': { label: 'A letter to you is withdrawn' },
      'docs.unwritten': {
        label: "A letter you sent couldn't be written",
        may: { area: 'docs', role: 'manager' },
      },
      'docs.reminded': { label: 'You are reminded to read a document' },
    },
  },
}
