/*
 * Checks and imports lists of people, and hands out the team as CSV, PDF or Excel. Check and
 * import take rows of the same shape, and a check leaves nothing behind. The downloads work in two
 * steps: `run` checks the request and notes the export, then `answer` fetches the table and makes
 * the file from it.
 */
import { z } from 'zod'
import { MOST_ROWS, PERSON_COLUMNS, type PeopleCsvMethods } from '../../../model/connectors/people-csv'
import { CSV_MARK, csvText } from '../../../model/csv'
import { todayBd } from '../../../model/dates'
import { listedGrades } from '../../grades'
import { as, text } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { drawReport } from '../../kernel/pdf/report'
import { workbook, XLSX } from '../../kernel/workbook'
import { checkColumns, checkRows, importPeople, peopleTable } from '../../people'
import { peopleFiles } from './people-files'

/**
 * A row may leave out columns, but a key that isn't in the list fails the whole call, as does a
 * cell of more than 1000 characters.
 */
const ROWS = z
  .array(z.partialRecord(z.enum([...PERSON_COLUMNS, 'department']), z.string().max(1000)))
  .max(MOST_ROWS, `Import up to ${MOST_ROWS} people at a time.`)
/**
 * This limits just the size. Which headings exist depends on the company's own fields too, so
 * checkColumns settles that during the call.
 */
const columns = as('columns', z.array(z.string().max(80)).max(100))

export const peopleCsvMethods: MethodsOf<PeopleCsvMethods> = {
  'connectors.people.check': read({
    title: 'Check a list of people before inviting them',
    may: 'owner',
    takes: [as('rows', ROWS)],
    // The parsed person is taken out of the answer and just the start date is kept, so the owner
    // sees how it was read. A row without a person gets an empty one.
    run(call, rows) {
      const checked = checkRows(call, rows)
      return {
        ok: checked.filter(({ ok }) => ok).length,
        rows: checked.map(({ person, ...row }) => ({ ...row, start: person?.start ?? '' })),
      }
    },
  }),
  'connectors.people.import': danger({
    title: 'Invite people from a list',
    may: 'owner',
    takes: [as('rows', ROWS)],
    run(call, rows) {
      const imported = importPeople(call, rows)
      // An import that invites nobody leaves the last note as it was: after one with 2 and a
      // repeat with 0, the overview still says 2.
      if (imported.invited)
        peopleFiles.save(call, { lastImport: call.now.toISOString(), lastImportN: imported.invited })
      return imported
    },
  }),
  'connectors.people.export': change({
    title: 'Download the team as a spreadsheet',
    may: 'owner',
    takes: [columns, text('reason', 200)],
    run(call, chosen, reason) {
      noteExport(call, chosen, reason)
      return { filename: `people-${todayBd(call.now)}.csv`, csv: '', count: 0 }
    },
    // The headings go in as the first line and aren't counted, so 6 people make 7 lines and a
    // count of 6.
    async answer(call, file, [chosen, reason]) {
      const rows = await peopleTable(call, { columns: chosen, reason, gradeOf: listedGrades(call) })
      return { ...file, csv: CSV_MARK + csvText([chosen, ...rows]), count: rows.length }
    },
  }),
  'connectors.people.pdf': change({
    title: 'Download the team as a PDF',
    may: 'owner',
    takes: [columns, text('reason', 200)],
    run(call, chosen, reason) {
      noteExport(call, chosen, reason)
      return { name: '', mime: '', b64: '' }
    },
    // What `run` returned is dropped here, as drawReport gives the whole file with its name and
    // type.
    async answer(call, _file, [chosen, reason]) {
      const rows = await peopleTable(call, { columns: chosen, reason, gradeOf: listedGrades(call) })
      const table = { key: '', columns: chosen, rows }
      const report = { kind: 'people', period: todayBd(call.now), tables: [table] }
      return drawReport(call, report, 'People')
    },
  }),
  'connectors.people.xlsx': change({
    title: 'Download the team as an Excel file',
    may: 'owner',
    takes: [columns, text('reason', 200)],
    run(call, chosen, reason) {
      noteExport(call, chosen, reason)
      return { name: `people-${todayBd(call.now)}.xlsx`, mime: XLSX, b64: '' }
    },
    async answer(call, file, [chosen, reason]) {
      const rows = await peopleTable(call, { columns: chosen, reason, gradeOf: listedGrades(call) })
      // The headings become row 0, the one that `strong` points at, and a cell without a value
      // becomes null.
      const cells = [chosen, ...rows].map(row => row.map(cell => cell ?? null))
      const sheet = { name: 'People', rows: cells, strong: [0], widths: chosen.map(() => 24) }
      return { ...file, b64: Buffer.from(workbook([sheet])).toString('base64') }
    },
  }),
}

function noteExport(call: ChangeCall, columns: string[], reason: string) {
  // This goes first, so a request that it refuses isn't noted as an export.
  checkColumns(call, columns, reason)
  peopleFiles.save(call, { lastExport: call.now.toISOString() })
}
