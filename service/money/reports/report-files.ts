import type { ReportDataset } from '../../../model/money/reports'
import type { ReadCall } from '../../kernel/call'
import { type Printed, printedPdf, printedWorkbook } from './printed-files'
import { printedPeriod, printedTables } from './report-tables'

/** A document that takes longer to draw is no use on paper; spreadsheets take far more. */
const MOST_ON_PAPER = 5000
const MOST_IN_SHEET = 60_000

export const reportPdf = (call: ReadCall, dataset: ReportDataset) =>
  printedPdf(call, printed(call, dataset, MOST_ON_PAPER))

export const reportWorkbook = (call: ReadCall, dataset: ReportDataset) =>
  printedWorkbook(printed(call, dataset, MOST_IN_SHEET))

function printed(call: ReadCall, dataset: ReportDataset, most: number): Printed {
  const { title, company, basis, stamp, extra, params } = dataset
  const state = [basis, extra && 'Draft – not audited', stamp].filter(Boolean).join(' · ')
  return {
    title,
    about: [company, printedPeriod(dataset), state],
    name: `${title} ${params.to}`,
    tables: printedTables(call, dataset, most),
  }
}
