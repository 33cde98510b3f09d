/*
 * Keeps one record of the last import and export, which the people methods write to, and joins it
 * with head counts and the offered columns into the people part of the connectors overview.
 */
import type { PeopleCsvOverview } from '../../../model/connectors/people-csv'
import { FUNCTIONS } from '../../../model/people/choices'
import { hasStarted } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'
import { listedPeople, peopleColumns } from '../../people'

/** When people last came in from a spreadsheet, or left as one. */
interface LastFiles {
  lastImport: string
  lastImportN: number
  lastExport: string
}

export const PeopleFiles = kind<LastFiles>('people_files', { area: 'settings', seenBy: seenWith('owner') })

export const peopleFiles = single(PeopleFiles, 'last', { lastImport: '', lastImportN: 0, lastExport: '' })

export function peopleCsvOverview(call: ReadCall): PeopleCsvOverview {
  // The revision belongs to the stored record and is left out of the answer.
  const { rev: _rev, ...last } = peopleFiles.get(call)
  const listed = listedPeople(call)
  const count = listed.filter(hasStarted).length
  // Whoever is listed and hasn't started counts as joining: 8 listed with 6 started leaves 2.
  const joining = listed.length - count
  return { people: { ...last, count, joining, options: { functions: FUNCTIONS }, ...peopleColumns(call) } }
}
