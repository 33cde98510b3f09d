/*
 * Writes the notes that go with the statements: fixed text on how the figures are made, then
 * tables for things kept for years, cash, overdrafts and directors. The tables of accounts and
 * places are drawn from one sheet whose columns stand at the end of each period, while the
 * directors' table comes from a report of its own. A note without lines is left out.
 */
import { accountLabel, KEPT_THINGS } from '../../../../model/money/chart'
import { canBeOverdrawn } from '../../../../model/money/place'
import type { ReportColumn, ReportLine } from '../../../../model/money/reports'
import {
  FRAMEWORKS,
  type Framework,
  type StatementNote,
  type StatementRow,
} from '../../../../model/money/statements'
import { poisha, totalOf } from '../../../../model/poisha'
import type { ReadCall } from '../../../kernel/call'
import { Places } from '../../places/place-records'
import type { BookSums } from '../book-sums'
import { directorsReport } from '../directors'
import { hasFigures, openSheet } from '../sheet'

interface Around {
  company: string
  framework: Framework
  books: BookSums
  /** as at the end of each period */
  columns: ReportColumn[]
  to: string
}

/** What the figures rest on, and what some of them are made of. */
export function notesOf(call: ReadCall, { company, framework, books, columns, to }: Around): StatementNote[] {
  const sheet = openSheet(books, columns)
  // These heads fit tables drawn from `sheet`; the directors' table brings its own columns, which
  // need not match them.
  const heads = columns.map(({ label }) => label)
  const kept = KEPT_THINGS.map(code => sheet.line(code, accountLabel(code), { accounts: [code] })).filter(
    hasFigures,
  )
  // Places of the kind `personal` are left out before anything is split or totalled.
  const places = call
    .records(Places)
    .find()
    .filter(({ kind }) => kind !== 'personal')
    .map(({ id, name, kind }) => ({ line: sheet.line(id, name, { place: id }), kind }))
  // Shares the places between two notes, column by column. A bank at -300 that can be overdrawn
  // gives 300 among the overdrafts and zero among the cash. One that is overdrawn in one year and
  // not in the other appears in both notes, with a zero where it doesn't belong.
  const withBanks = (isOwed: boolean) =>
    places
      .map(({ line, kind }) => ({
        ...line,
        values_p: line.values_p.map(value => {
          // A place that can't be overdrawn stays among the cash even when it is below zero, and
          // keeps its minus.
          const isLent = canBeOverdrawn(kind) && (value ?? 0) < 0
          return isLent === isOwed ? poisha((value ?? 0) * (isOwed ? -1 : 1)) : poisha(0)
        }),
      }))
      .filter(hasFigures)
  const accountsNote = (title: string, lines: ReportLine[]) =>
    lines.length ? [{ title, paras: [], table: { columns: heads, rows: withTotal(lines) } }] : []
  const directors = directorsReport(call, books, to)
  return [
    {
      title: 'Basis of these statements',
      paras: [
        `The statements of ${company} follow ${FRAMEWORKS[framework]}. They are drawn from the company's books, in taka.`,
        'Income and costs count on the day they are recorded for, whether they are paid by then or not.',
        'Money in other currencies is recorded at the rate of its day.',
      ],
    },
    ...(kept.length
      ? [
          {
            title: 'Things kept for years',
            paras: ['Shown at what they cost, less what was recorded against them.'],
            table: { columns: heads, rows: withTotal(kept) },
          },
        ]
      : []),
    ...accountsNote('Cash and cash equivalents', withBanks(false)),
    ...accountsNote('Bank overdrafts', withBanks(true)),
    ...(directors.lines.length
      ? [
          {
            title: 'Directors',
            paras: ['What lay between each director and the company at the end of the period.'],
            table: {
              columns: directors.columns.map(({ label }) => label),
              rows: directors.lines.map(rowOf),
            },
          },
        ]
      : []),
  ]
}

/**
 * A null figure becomes zero, and kinds other than `total` become plain lines.
 */
const rowOf = ({ label, kind, values_p }: ReportLine): StatementRow => ({
  label,
  kind: kind === 'total' ? 'total' : 'line',
  values_p: values_p.map(value => value ?? poisha(0)),
})

/**
 * A single row gets no total, as that would repeat the row. The first row sets how many columns
 * are added up, so the rows must have equally many.
 */
function withTotal(lines: ReportLine[]): StatementRow[] {
  const rows = lines.map(rowOf)
  const sums = rows[0]?.values_p.map((_value, at) =>
    totalOf(rows, ({ values_p }) => values_p[at] ?? poisha(0)),
  )
  return rows.length > 1 ? [...rows, { label: 'Total', kind: 'total', values_p: sums ?? [] }] : rows
}
