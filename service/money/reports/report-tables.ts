/*
 * Shapes a report's dataset into tables for the PDF and workbook writers. The ledger has its own
 * builder, statements are split into several tables, and any other report becomes a single one.
 * Rows start with the label under an empty column head, followed by the values, so columns and
 * cells both run one longer than the values of a line.
 */
import { periodText, shortDate } from '../../../model/dates'
import { columnLabels, type ReportDataset, type ReportLine } from '../../../model/money/reports'
import type { StatementRow, StatementsExtra } from '../../../model/money/statements'
import type { ReadCall } from '../../kernel/call'
import { ledgerTable } from './ledger-table'
import type { PrintedTable } from './printed-files'

/** What a report is on paper: the ledger with every line, the statements each on their own. */
export function printedTables(call: ReadCall, dataset: ReportDataset, most: number): PrintedTable[] {
  const { kind, title, lines, columns, extra } = dataset
  // The ledger comes first because it alone needs the call and the limit on its length.
  if (kind === 'gl') return [ledgerTable(call, dataset, most)]
  if (extra) return statementTables(dataset, extra)
  return [{ title, columns: ['', ...columns.map(({ label }) => label)], rows: lines.map(rowOf) }]
}

/**
 * Anything but a plain line is strong, so subtotals stand out as totals do. The code goes in front
 * of the label, as there is no column for it.
 */
const rowOf = ({ label, code, kind, level, values_p }: ReportLine) => ({
  cells: [code ? `${code}  ${label}` : label, ...values_p],
  strong: kind !== 'line',
  level,
})

/**
 * Keeps the order in which the statements are listed. Notes and changes in equity carry their own
 * rows in extra, while the others are picked out of the report's lines.
 */
function statementTables(dataset: ReportDataset, extra: StatementsExtra): PrintedTable[] {
  return extra.statements.flatMap(({ key, title }): PrintedTable[] => {
    // Notes are numbered by their place, so the first is "Note 1" and leaving one out moves the
    // rest up. A note without a table gets empty columns, which the PDF takes as text alone.
    if (key === 'notes')
      return extra.notes.map(({ title, paras, table }, place) => ({
        title: `Note ${place + 1}: ${title}`,
        paras,
        columns: table ? ['', ...table.columns] : [],
        rows: table ? table.rows.map(statementRow) : [],
      }))
    // One table for each block, all with the same columns; the block's label in the title tells
    // them apart.
    if (key === 'ce')
      return extra.soce.blocks.map(({ label, rows }) => ({
        title: `${title}, ${label}`,
        columns: ['', ...extra.soce.columns],
        rows: rows.map(statementRow),
      }))
    // A line belongs to the statement whose key stands before the colon in its own. The colon is
    // part of the match, so a key cannot catch lines of a longer key that begins alike.
    return [
      {
        title,
        columns: ['', ...columnLabels(dataset, key)],
        rows: dataset.lines.filter(line => line.key.startsWith(`${key}:`)).map(rowOf),
      },
    ]
  })
}

const statementRow = ({ label, kind, values_p }: StatementRow) => ({
  cells: [label, ...values_p],
  strong: kind === 'total',
  level: 0,
})

/** "1 Jul 2026 to 24 Dec 2026", "As at 24 Dec 2026" */
export const printedPeriod = ({ params: { from, to } }: Pick<ReportDataset, 'params'>) =>
  from ? `${shortDate(from)} to ${shortDate(to)}` : `As at ${periodText(to)}`
