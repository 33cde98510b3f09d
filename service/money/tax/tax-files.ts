/*
 * Lays out a tax summary as tables that can become a PDF or a spreadsheet. The amounts come from
 * taxSummary as they are, so print and screen agree. Groups without documents, and withholding
 * without rows, get no table.
 */
import { shortDate } from '../../../model/dates'
import { LEFT_BEFORE, NO_RETURN, TAX_GROUPS, type TaxGroup, type TaxSummary } from '../../../model/money/tax'
import type { Poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import type { Printed, PrintedTable } from '../reports/printed-files'
import { hasReturn } from './tax-periods'
import { taxSummary } from './tax-summary'

/** The return's figures, each document behind them, and what is still to be paid on. */
export function printedTax(call: ReadCall, from: string, to: string): Printed {
  const summary = taxSummary(call, from, to)
  // Without a return in these days, the table of totals is left out and the heading says so; the
  // documents and what was kept are still printed.
  const isReturned = hasReturn(call, from, to)
  return {
    title: 'VAT and withholding',
    about: [
      companyDetails(call).name,
      `${shortDate(from)} to ${shortDate(to)}`,
      isReturned ? 'Working figures for Mushak 9.1' : NO_RETURN,
    ],
    name: `VAT and withholding ${from} to ${to}`,
    tables: [
      ...(isReturned ? [totalsTable(summary)] : []),
      ...(Object.keys(TAX_GROUPS) as TaxGroup[])
        .filter(group => summary.documents[group].count)
        .map(group => documentsTable(summary, group)),
      ...(summary.withholding.length ? [withholdingTable(summary)] : []),
    ],
  }
}

const row = (strong: boolean, ...cells: (string | Poisha)[]) => ({ cells, strong, level: 0 })

/**
 * The strong row follows from those above it: 1,500 on sales, less 600 claimed, plus 200
 * increasing, less 100 decreasing, less 300 carried, gives 700. What was paid stands below, as it
 * takes no part in that sum.
 */
const totalsTable = ({ totals }: TaxSummary): PrintedTable => ({
  title: 'VAT for the return',
  columns: ['', 'Amount'],
  rows: [
    row(false, 'Sales before VAT', totals.sales_value_p),
    row(false, 'Purchases before VAT', totals.purchase_value_p),
    row(false, 'VAT on sales', totals.output_p),
    row(false, 'VAT we can claim', totals.input_p),
    row(false, 'Increasing adjustments', totals.increasing_p),
    row(false, 'Decreasing adjustments', totals.decreasing_p),
    ...(totals.carried_p ? [row(false, LEFT_BEFORE, totals.carried_p)] : []),
    row(true, 'VAT for the return', totals.net_p),
    row(false, 'Paid to the government (challan)', totals.vat_deposited_p),
  ],
})

function documentsTable({ documents }: TaxSummary, group: TaxGroup): PrintedTable {
  // Within the map, value_p and vat_p are those of one document; the last row takes the sums of
  // the group.
  const { rows, value_p, vat_p } = documents[group]
  return {
    title: TAX_GROUPS[group],
    columns: ['Party', 'Date', 'Document', 'Entry', 'Value', 'VAT'],
    rows: [
      ...rows.map(({ party, date, doc, no, value_p, vat_p }) =>
        row(false, party, date, doc, no, value_p, vat_p),
      ),
      row(true, 'Total', '', '', '', value_p, vat_p),
    ],
  }
}

/**
 * The columns needn't add up, as what is still to deposit includes earlier periods: with 100
 * deducted and 130 open, deposited is 0.
 */
const withholdingTable = ({ withholding }: TaxSummary): PrintedTable => ({
  title: 'Tax and VAT kept',
  columns: ['', 'Deducted', 'Deposited', 'Still to deposit'],
  rows: withholding.map(({ label, deducted_p, deposited_p, to_deposit_p }) =>
    row(false, label, deducted_p, deposited_p, to_deposit_p),
  ),
})
