/*
 * Makes the PDF or workbook of a single report, drawn from the books as they stand or taken from a
 * saved version. Both formats share printed(), which gathers the header and tables; they differ in
 * the limit they pass to it and in the writer that follows.
 */
import { shortDate } from '../../../model/dates'
import type { ReportSnapshot } from '../../../model/money/report-versions'
import type { ReportKind, ReportParams } from '../../../model/money/reports'
import type { ReadCall } from '../../kernel/call'
import { type Printed, printedPdf, printedWorkbook } from './printed-files'
import { report } from './report'
import { printedPeriod, printedTables } from './report-tables'
import { shownVersion } from './versions'

/** A document that takes longer to draw is no use on paper; spreadsheets take far more. */
const MOST_ON_PAPER = 5000
/**
 * Like the limit for paper, this one reaches the ledger table alone; other reports are printed
 * whole.
 */
const MOST_IN_SHEET = 60_000

/** As the books stand, or as a saved version has it. */
type Asked = [kind: ReportKind, params: ReportParams, version: string | null]

export const reportPdf = (call: ReadCall, ...asked: Asked) =>
  printedPdf(call, printed(call, asked, MOST_ON_PAPER))

export const reportWorkbook = (call: ReadCall, ...asked: Asked) =>
  printedWorkbook(printed(call, asked, MOST_IN_SHEET))

/**
 * With a version's id, the kind and params asked for play no part: the dataset is the one that was
 * saved.
 */
function printed(call: ReadCall, [kind, params, id]: Asked, most: number): Printed {
  const { report: dataset, version } = id
    ? shownVersion(call, id)
    : { report: report(call, kind, params), version: undefined }
  const { title, company, basis, stamp, extra } = dataset
  // The state of approval is told for reports with statements alone. Empty parts are filtered out
  // first, so no separator is left dangling.
  const state = [basis, extra && stateOf(version), stamp].filter(Boolean).join(' · ')
  return {
    title,
    about: [company, printedPeriod(dataset), state],
    name: `${title} ${dataset.params.to}`,
    tables: printedTables(call, dataset, most),
  }
}

/**
 * Statements drawn straight from the books have no version and count as a draft, just like a saved
 * one that is not final.
 */
const stateOf = (version: ReportSnapshot | undefined) =>
  version?.final
    ? `Final · approved by ${version.final.by} on ${shortDate(version.final.at)}`
    : 'Draft – not audited'
