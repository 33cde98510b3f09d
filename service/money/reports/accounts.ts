/*
 * Lays out the trial balance and the general ledger. Both set up their columns and let
 * accountLines build the lines, which splits the profit accounts at the start of a financial year,
 * so that older earnings stand in one line of their own. The two differ in which day picks that
 * year, and the total is added up from the finished lines.
 */
import { addDays } from '../../../model/dates'
import { CHART } from '../../../model/money/chart'
import type { DrillPart, ReportColumn, ReportLine } from '../../../model/money/reports'
import { poisha, totalOf } from '../../../model/poisha'
import type { BookSums } from './book-sums'
import { beforeIt } from './cash-summary'
import { spanLabel } from './columns'
import { PROFIT_ACCOUNTS } from './profit-and-loss'
import { hasFigures, openSheet } from './sheet'

/** The first day of the financial year that a day lies in. */
type YearStart = (day: string) => string

/** Each account's balance, as a debit or as a credit. */
export function trialBalance(books: BookSums, spans: { to: string }[], yearStart: YearStart) {
  const columns = spans.flatMap(({ to }): ReportColumn[] =>
    ([1, -1] as const).map(sign => ({
      label: `${sign === 1 ? 'Debit' : 'Credit'}${spans.length > 1 ? ` ${spanLabel({ to })}` : ''}`,
      drill: { from: books.begin, to, sign },
    })),
  )
  // A balance of -500 is null under Debit, and under Credit, where sign -1 turns it round, it is
  // 500. The total comes after this, so it adds up one side per column.
  const lines = accountLines(books, columns, ({ to = '' }) => yearStart(to)).map(line => ({
    ...line,
    values_p: line.values_p.map(value => (value && value > 0 ? value : null)),
  }))
  return { columns, lines: [...lines, totalLine(lines, columns)] }
}

/** What each account held, what was posted to it, and what it holds since. */
export function generalLedger(
  books: BookSums,
  { from, to }: { from: string; to: string },
  yearStart: YearStart,
) {
  const columns: ReportColumn[] = [
    { label: 'At the start', drill: beforeIt(books.begin)({ from }) },
    { label: 'Posted', drill: { from, to } },
    { label: 'At the end', drill: { from: books.begin, to } },
  ]
  // All three columns use the year of the first day, so start and posted make the end on each
  // line, even if the span runs into a new year.
  const lines = accountLines(books, columns, () => yearStart(from))
  return { columns, lines: [...lines, totalLine(lines, columns)] }
}

const LASTING = CHART.map(({ code }) => code).filter(code => !PROFIT_ACCOUNTS.includes(code))

/** What is earned and spent starts anew each year; together, the years before are the owners'. */
function accountLines(books: BookSums, columns: ReportColumn[], yearOf: (column: DrillPart) => string) {
  const sheet = openSheet(books, columns)
  const ofYear = (column: DrillPart) => {
    const { from = books.begin, to = '' } = column
    const year = yearOf(column)
    return { from: from < year ? year : from, to }
  }
  // Ends the day before ofYear begins: with a year from 2026-07-01, a column since the books began
  // stops at 2026-06-30. A column that starts within the year gets an end before its start, which
  // adds up to nothing.
  const before = (column: DrillPart) => {
    const { from = books.begin } = column
    return { from, to: addDays(ofYear(column).from, -1) }
  }
  const earlier = { accounts: PROFIT_ACCOUNTS }
  return [
    ...sheet.accounts(LASTING, {}, { level: 1 }),
    ...[sheet.line('earlier', 'Profit of earlier years', earlier, { span: before })].filter(hasFigures),
    ...sheet.accounts(PROFIT_ACCOUNTS, {}, { level: 1, span: ofYear }),
  ]
}

const totalLine = (lines: ReportLine[], columns: ReportColumn[]): ReportLine => ({
  ...{ key: 'total', label: 'Total', kind: 'total', level: 0 },
  values_p: columns.map((_column, at) => totalOf(lines, ({ values_p }) => values_p[at] ?? poisha(0))),
})
