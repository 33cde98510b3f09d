import type { FileData } from '../kernel/files'

/** People come in from a spreadsheet, and leave as one. */
export interface PeopleCsvMethods {
  /** whether each row can be invited, and what keeps it from that */
  'connectors.people.check'(rows: PersonRow[]): PeopleCheck
  /** checks again, then invites whom it can */
  'connectors.people.import'(rows: PersonRow[]): PeopleImportResult
  /** sealed columns only with a reason, which is noted for each person */
  'connectors.people.export'(columns: string[], reason: string): PeopleExportFile
  'connectors.people.pdf'(columns: string[], reason: string): FileData
  /** where long numbers keep all their digits: spreadsheets round those of a CSV */
  'connectors.people.xlsx'(columns: string[], reason: string): FileData
}

/** As it was typed, by what the columns are for; with the department, where the file tells that in place of what they do. */
export type PersonRow = Partial<Record<PersonColumn | 'department', string>>

export const PERSON_COLUMNS = [
  'name',
  'email',
  'fn',
  'title',
  'phone',
  'start',
  'reportsTo',
  'type',
  'basis',
] as const
export type PersonColumn = (typeof PERSON_COLUMNS)[number]

export const MOST_ROWS = 100

export interface PeopleCheck {
  /** how many can be invited */
  ok: number
  rows: CheckedPerson[]
}

/** With the day that was read from how it was written. */
interface CheckedPerson extends RowResult {
  email: string
  start: string
}

export interface PeopleImportResult {
  invited: number
  results: RowResult[]
}

export interface RowResult {
  /** its place among those sent, from 1 */
  row: number
  ok: boolean
  name: string
  error: string
}

export interface PeopleExportFile {
  filename: string
  csv: string
  count: number
}

export interface PeopleCsvOverview {
  people: {
    /** how many work here */
    count: number
    /** how many are joining: a download holds them as well */
    joining: number
    /** moments, empty for never */
    lastImport: string
    lastImportN: number
    lastExport: string
    options: { functions: string[] }
    /** columns that a download can have, by name */
    plain: string[]
    sensitive: string[]
    defaults: string[]
  }
}
