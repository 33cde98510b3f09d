import { hasStarted } from '../../model/people/person'
import type { Module } from '../kernel/module'
import { everyone } from '../people'
import { Documents } from './documents'
import { fileAgreement, fileJoiningPapers } from './joining-papers'
import { methods } from './methods'
import { FolderChanges } from './record-folders'
import { sample } from './sample'
import { search } from './search'

export const documents: Module = {
  name: 'documents',
  methods,
  kinds: [Documents, FolderChanges],
  jobs: [fileAgreement],
  begin(call) {
    for (const person of everyone(call).list) if (hasStarted(person)) fileJoiningPapers(call, person.id)
  },
  on: {
    'person.joined': (call, { person }) => fileJoiningPapers(call, person),
  },
  search,
  sample,
}
