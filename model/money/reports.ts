import { addDays, daysBetween, monthEnd, monthStart, sameDayIn, shortDate } from '../dates'
import { monthsBetween } from '../periods'
import type { Poisha } from '../poisha'
import type { DrillSpec } from './drill'
import { type BookYears, yearOfBooks } from './financial-year'
import type { StatementKey, StatementsExtra } from './statements'

export const REPORTS = {
  fs: {
    label: 'Financial statements (IAS 1)',
    about:
      'The full set IAS 1 (IFRS for SMEs section 3) asks for: financial position, profit or loss and OCI, changes in equity, cash flows, and notes.',
    over: 'year',
  },
  pl: {
    label: 'Profit and loss',
    about: 'What came in and went out over the period, and the profit or loss it leaves.',
    over: 'period',
  },
  bs: {
    label: 'Balance sheet',
    about: 'What the company owns and owes on a day, and what is left for the owners.',
    over: 'day',
  },
  cash: {
    label: 'Cash summary',
    about: 'Money in and out of every bank, wallet and cash box over the period.',
    over: 'period',
  },
  owed_us: { label: 'Owed to us', about: 'Who owes the company, and for how long.', over: 'day' },
  owed_we: { label: 'We owe', about: 'Who the company owes, and for how long.', over: 'day' },
  directors: {
    label: 'Director accounts',
    about:
      'What each director has put in, taken out and paid for, and the balance between them and the company.',
    over: 'day',
  },
  tb: {
    label: 'Trial balance',
    about: "Every account's balance on a day; debits equal credits.",
    over: 'day',
  },
  gl: {
    label: 'General ledger',
    about: 'Every line posted to every account over the period.',
    over: 'period',
  },
} as const satisfies Record<string, { label: string; about: string; over: 'year' | 'period' | 'day' }>
export type ReportKind = keyof typeof REPORTS

export const isReportKind = (kind: string | undefined): kind is ReportKind =>
  Boolean(kind && Object.hasOwn(REPORTS, kind))

/** Which reports can stand beside an earlier time, and which of them month by month. */
export const COMPARED: readonly ReportKind[] = ['pl', 'cash', 'bs', 'tb']
export const MONTHLY: readonly ReportKind[] = ['pl', 'cash']

/** A day report has no `from`; the financial statements without `to` are those of the last full year. */
export interface ReportParams {
  from?: string | undefined
  to?: string | undefined
  compare?: 'none' | 'prior' | 'year' | undefined
  by?: 'total' | 'month' | undefined
}

/** The part of a figure's entries that its column says, or its line. */
export type DrillPart = Partial<Omit<DrillSpec, 'hwm' | 'label'>>

export interface ReportColumn {
  label: string
  /** none where its figures are no sum of entries */
  drill?: DrillPart | undefined
}

export interface ReportLine {
  key: string
  label: string
  level: number
  kind: 'heading' | 'line' | 'subtotal' | 'total'
  /** one for each column */
  values_p: (Poisha | null)[]
  code?: string
  drill?: DrillPart
  /** for each column, where a line looks at other days than its column, or at other accounts in each */
  spans?: DrillPart[]
  agreed?: DirectorAgreement
}

/** What a director agreed the balance to be, beside the books of that day. */
export interface DirectorAgreement {
  source: string
  as_of: string
  asserted_p: Poisha
  book_p: Poisha
  variance_p: Poisha
}

export interface ReportDataset {
  kind: ReportKind
  title: string
  company: string
  /** how its figures come about */
  basis: string
  params: { from?: string; to: string }
  columns: ReportColumn[]
  lines: ReportLine[]
  /** the newest entry in these figures */
  hwm_seq: number
  /** says so while the books are still being set up */
  stamp: string
  checks: { name: string; ok: boolean; detail: string }[]
  extra?: StatementsExtra
}

/** The entries that a figure adds up; nothing where it is no sum of entries. */
export function drillOf(
  { columns, params, hwm_seq }: Pick<ReportDataset, 'columns' | 'params' | 'hwm_seq'>,
  { drill, spans }: ReportLine,
  column: number,
): DrillSpec | undefined {
  const at = columns[column]?.drill ? column : 0
  const ofColumn = columns[at]?.drill
  if (!drill || !ofColumn) return undefined
  const { from = params.to, to = params.to, ...rest } = { ...ofColumn, ...drill, ...spans?.[at] }
  return { sign: 1, ...rest, from, to, hwm: hwm_seq, label: columns[at]?.label ?? '' }
}

/** What a company has is told for a day, what it earns for a period. */
export const columnLabels = ({ columns }: Pick<ReportDataset, 'columns'>, statement: StatementKey) =>
  columns.map(({ label, drill }) => (statement === 'fp' && drill?.to ? shortDate(drill.to) : label))

export const isEmptyReport = ({ lines }: Pick<ReportDataset, 'lines'>) =>
  lines.every(({ values_p }) => values_p.every(value => !value))

export const PERIODS = {
  fy: 'This year',
  this_month: 'This month',
  last_month: 'Last month',
  last_fy: 'Last year',
  custom: 'Dates…',
} as const
export type ReportPeriod = keyof typeof PERIODS

export function reportPeriod(
  period: ReportPeriod,
  today: string,
  custom: { from: string; to: string },
  books: BookYears,
) {
  const begin = yearOfBooks(books, today).from
  return {
    fy: { from: begin, to: today },
    this_month: { from: monthStart(today), to: today },
    last_month: { from: monthStart(today, -1), to: monthEnd(today, -1) },
    last_fy: yearOfBooks(books, addDays(begin, -1)),
    custom,
  }[period]
}

/** The same time a year before; a period of whole months has whole months before it, any other as many days. */
export function earlier({ from, to }: { from?: string; to: string }, compare: 'prior' | 'year') {
  const yearBefore = (day: string) => sameDayIn(String(Number(day.slice(0, 4)) - 1), day)
  if (compare === 'year')
    return {
      ...(from && { from: yearBefore(from) }),
      to: to === monthEnd(to) ? monthEnd(yearBefore(monthStart(to))) : yearBefore(to),
    }
  if (!from) return { to: monthEnd(to, -1) }
  const before = addDays(from, -1)
  if (from !== monthStart(from) || to !== monthEnd(to))
    return { from: addDays(before, -daysBetween(from, to)), to: before }
  const months = monthsBetween(from, to) + 1
  return { from: monthStart(from, -months), to: before }
}
