import type { Module } from '../kernel/module'
import { delivery, hiding } from './sending/copies'
import { Copies, IssuedDocuments } from './sending/issued-documents'
import { sendingMethods } from './sending/methods'

export const letters: Module = {
  name: 'letters',
  methods: sendingMethods,
  kinds: [IssuedDocuments, Copies],
  jobs: [delivery, hiding],
  notifies: {
    documents: {
      'docs.sent': { label: 'Your company sends you a document' },
      'docs.reminded': { label: 'You are reminded to read a document' },
    },
  },
}
