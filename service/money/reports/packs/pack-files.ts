/*
 * Turns a report pack into the form that both the PDF and the workbook writer take. The pack comes
 * from reportPack, so its date check and its hiding of people hold on paper too. Sections are then
 * flattened into one list of tables, in their own order.
 */
import { HIDDEN_PEOPLE, type PackKind, type PackParams, type ReportPack } from '../../../../model/money/packs'
import type { ReadCall } from '../../../kernel/call'
import type { Printed, PrintedTable } from '../printed-files'
import { printedPeriod } from '../report-tables'
import { reportPack } from './pack'

export function printedPack(call: ReadCall, kind: PackKind, params: PackParams): Printed {
  const pack = reportPack(call, kind, params)
  const { title, company, basis, stamp } = pack
  return {
    title,
    about: [company, printedPeriod(pack), basis, stamp, pack.hides_people ? HIDDEN_PEOPLE : ''],
    name: `${title} ${pack.params.to}`,
    tables: pack.sections.flatMap(sectionTables),
  }
}

/**
 * Figures become one table under the section's heading, ahead of its report tables, which keep
 * their own titles. An amount of zero must survive, hence ?? and not || when falling back to the
 * text.
 */
const sectionTables = ({ heading, figures, tables }: ReportPack['sections'][number]): PrintedTable[] => [
  ...(figures.length
    ? [
        {
          title: heading,
          columns: ['', 'Figure, in taka', 'What it says'],
          rows: figures.map(({ label, value_p, text, explain }) => ({
            cells: [label, value_p ?? text ?? '', explain],
            ...{ strong: false, level: 0 },
          })),
        },
      ]
    : []),
  ...tables.map(({ title, columns, rows }) => ({
    title,
    columns: ['', ...columns],
    rows: rows.map(({ label, code, level, kind, values_p }) => ({
      cells: [code ? `${code}  ${label}` : label, ...values_p],
      ...{ level, strong: kind !== 'line' },
    })),
  })),
]
