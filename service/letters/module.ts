import type { Module } from '../kernel/module'
import { Letterheads } from './brand/kept-letterhead'
import { Pictures } from './brand/pictures'
import { Signatories } from './brand/signatories'
import { methods } from './methods'
import { Counters, References } from './numbers/references'
import { delivery, hiding } from './sending/copies'
import { Copies, IssuedDocuments } from './sending/issued-documents'
import { sendingMethods } from './sending/methods'
import { Settings } from './settings'
import { Templates } from './templates/templates'
import { waits } from './waits'

export const letters: Module = {
  name: 'letters',
  methods: { ...methods, ...sendingMethods },
  kinds: [
    Copies,
    Counters,
    IssuedDocuments,
    Letterheads,
    Pictures,
    References,
    Settings,
    Signatories,
    Templates,
  ],
  jobs: [delivery, hiding],
  waits,
  reports: { 'docs.register': 'Issued documents' },
  notifies: {
    documents: {
      'docs.sent': { label: 'Your company sends you a document' },
      'docs.reminded': { label: 'You are reminded to read a document' },
    },
  },
}
