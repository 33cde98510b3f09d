import type { SkippedRow } from '../../../model/time/attendance'
import { kind } from '../../kernel/store/kind'
import type { Attendance } from './attendance-records'

/** A day as an import saved it, with what it replaced. */
export interface ImportedDay {
  personId: string
  day: string
  before: Attendance | null
  rev: number
}

/** A file with times kept elsewhere. */
export const AttendanceImports = kind<{
  by: string
  at: string
  /** the rows that were to be saved, and those that couldn't be */
  rows: number[]
  skipped: SkippedRow[]
}>('attendance_import_file', { area: null, columns: ['at'], indexes: [['at']] })

/** What was saved of one at once, to be undone. */
export const ImportShares = kind<{
  import: string
  at: string
  rows: number[]
  skipped: SkippedRow[]
  days: ImportedDay[]
  undone: boolean
  /** days that changed since, which undoing left as they were */
  kept: number
}>('attendance_import', {
  area: null,
  columns: ['import', 'at', 'undone'],
  indexes: [['import', 'undone'], ['at']],
  // one that an older build saved whole has no file of its own
  upgrades: [share => ({ import: '', rows: [], skipped: [], kept: 0, ...share })],
})
