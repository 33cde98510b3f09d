import { CHART } from '../../../model/money/chart'
import type { ReportColumn, ReportLine } from '../../../model/money/reports'
import { poisha, totalOf } from '../../../model/poisha'
import type { BookSums } from './book-sums'
import { beforeIt } from './cash-summary'
import { spanLabel } from './columns'
import { hasFigures, openSheet } from './sheet'

const ACCOUNTS = CHART.map(({ code }) => code)

/** Each account's balance, as a debit or as a credit. */
export function trialBalance(books: BookSums, spans: { to: string }[]) {
  const columns = spans.flatMap(({ to }): ReportColumn[] =>
    ([1, -1] as const).map(sign => ({
      label: `${sign === 1 ? 'Debit' : 'Credit'}${spans.length > 1 ? ` ${spanLabel({ to })}` : ''}`,
      drill: { from: books.begin, to, sign },
    })),
  )
  const lines = openSheet(books, columns)
    .accounts(ACCOUNTS, {}, { level: 1 })
    .map(line => ({ ...line, values_p: line.values_p.map(value => (value && value > 0 ? value : null)) }))
  return { columns, lines: [...lines, totalLine(lines, columns)] }
}

/** What each account held, what was posted to it, and what it holds since. */
export function generalLedger(books: BookSums, { from, to }: { from: string; to: string }) {
  const columns: ReportColumn[] = [
    { label: 'At the start', drill: beforeIt(books.begin)({ from }) },
    { label: 'Posted', drill: { from, to } },
    { label: 'At the end', drill: { from: books.begin, to } },
  ]
  const lines = openSheet(books, columns).accounts(ACCOUNTS, {}, { level: 1 }).filter(hasFigures)
  return { columns, lines: [...lines, totalLine(lines, columns)] }
}

const totalLine = (lines: ReportLine[], columns: ReportColumn[]): ReportLine => ({
  ...{ key: 'total', label: 'Total', kind: 'total', level: 0 },
  values_p: columns.map((_column, at) => totalOf(lines, ({ values_p }) => values_p[at] ?? poisha(0))),
})
