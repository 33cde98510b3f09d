import type { IncentiveLine } from '../../../model/incentives/statement'

/** A statement for a spreadsheet, line by line. */
export const statementCsvRows = (lines: IncentiveLine[]) => [
  ['Scheme', 'Rule', 'Customer', 'Details', 'Amount'],
  ...lines.map(({ schemeName, partLabel, customer, text, amount }) => [
    ...[schemeName, partLabel, customer, text, amount],
  ]),
]
