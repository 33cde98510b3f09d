/*
 * Draws any kind of report from the books. report() settles the days, fills in what all kinds
 * share and then spreads in the lines and columns of the kind. Those come from financialStatements
 * or from content(), which works out the columns, calls the builder and adds a change column or a
 * check where one applies. A failed check travels with the report and does not stop it.
 */
import { shortDate, todayBd } from '../../../model/dates'
import {
  earlier,
  REPORTS,
  type ReportColumn,
  type ReportDataset,
  type ReportKind,
  type ReportParams,
} from '../../../model/money/reports'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import { booksOf, financialYear } from '../books'
import { Journals } from '../ledger/ledger-records'
import { generalLedger, trialBalance } from './accounts'
import { balanceSheet } from './balance-sheet'
import { type BookSums, bookSums } from './book-sums'
import { cashSummary } from './cash-summary'
import { spanColumn, spansOf } from './columns'
import { directorsReport } from './directors'
import { lackingSalaries } from './lacking-salaries'
import { owedReport } from './owed'
import { profitAndLoss } from './profit-and-loss'
import { openSheet } from './sheet'
import { financialStatements } from './statements/statements'
import { vatSides } from './vat-sides'

/** A report as the books stand now; every figure comes with the entries that make it up. */
export function report(call: ReadCall, kind: ReportKind, params: ReportParams): ReportDataset {
  const books = bookSums(call)
  const company = companyDetails(call).name
  const { label, over } = REPORTS[kind]
  const to = params.to ?? todayBd(call.now)
  // A kind that is not over a period drops any first day it is given, and this is why it later
  // prints as "As at".
  const span = over === 'period' ? { from: params.from ?? financialYear(call, to).from, to } : { to }
  if (span.from && span.from > to) refuse('The first day comes after the last.')
  // The kind's own content is spread last, so that its checks replace the empty list. hwm_seq is
  // the highest posted number at this moment, or 0 for a ledger without entries.
  return {
    ...{ kind, title: label, company, params: span },
    basis: [
      kind === 'cash' ? 'As money moved' : 'As recorded, paid or not',
      ...uncompared(call, span, params),
    ].join(' · '),
    hwm_seq: call.records(Journals).first({}, { by: 'posted', down: true })?.posted ?? 0,
    stamp: booksOf.get(call).state === 'setup' ? 'Provisional: the books are still being set up' : '',
    checks: [],
    ...(kind === 'fs'
      ? financialStatements(call, books, company, params.to)
      : content(call, kind, books, span, params)),
  }
}

type Content = Pick<ReportDataset, 'columns' | 'lines'> & Partial<Pick<ReportDataset, 'checks'>>

/** Of a time that ended before the books, nothing is known: zeros would read as if nothing had been sold. */
const isKnown = (call: ReadCall, { to }: { to: string }) => to >= booksOf.get(call).books_from

/**
 * Gives a list, empty or with one note, so that it can be spread into the basis. The note goes
 * with content() leaving out the column of that earlier time.
 */
const uncompared = (
  call: ReadCall,
  span: { from?: string; to: string },
  { compare = 'none' }: ReportParams,
) =>
  compare === 'none' || isKnown(call, earlier(span, compare))
    ? []
    : [`Nothing to compare with: the books begin on ${shortDate(booksOf.get(call).books_from)}`]

function content(
  call: ReadCall,
  kind: Exclude<ReportKind, 'fs'>,
  books: BookSums,
  span: { from?: string; to: string },
  params: ReportParams,
): Content {
  const { from = books.begin, to } = span
  // The first span stays even if it ended before the books; later ones have to be known. With
  // books from 2026-07-01, a comparison with December 2025 falls away and one column remains.
  const spans = spansOf(kind, span, params).filter((each, place) => !place || isKnown(call, each))
  const columns = spans.map(each => spanColumn(each, books.begin))
  const sheet = openSheet(books, columns)
  const yearStart = (day: string) => financialYear(call, day).from
  // Two months side by side also make two spans, but they are no comparison and get no change
  // column.
  const isCompared = spans.length === 2 && params.by !== 'month'
  const shown = (lines: ReportDataset['lines']) =>
    isCompared ? withChange({ columns, lines }) : { columns, lines }
  switch (kind) {
    case 'pl':
      return { ...shown(profitAndLoss(sheet)), checks: hasSalaries(call, { from, to }) }
    case 'bs':
      // What the company has must equal where it came from, in the compared column as well as in
      // the first.
      return checked(
        shown(balanceSheet(sheet, books.begin, day => financialYear(call, day), vatSides(call, books))),
        'The balance sheet balances',
        ['assets'],
        ['sources'],
      )
    case 'cash':
      // The opening balance, what was there as the books began and all the steps between have to
      // add up to the closing balance.
      return checked(
        shown(cashSummary(call, sheet, books.begin)),
        'Cash ties to the accounts',
        ['closing'],
        ['opening', 'began', 'step:'],
      )
    case 'tb':
      return debitsAndCredits(trialBalance(books, spans, yearStart))
    case 'gl':
      return generalLedger(books, { from, to }, yearStart)
    case 'directors':
      return directorsReport(call, books, to)
    default:
      return owedReport(call, books, kind, to)
  }
}

/** What is different from the time before. */
function withChange({ columns, lines }: Content): Content {
  const change: ReportColumn = { label: 'Change' }
  return {
    columns: [...columns, change],
    lines: lines.map(line => {
      // 1200 now and 1000 before give 200. An unknown figure now leaves the change unknown, but a
      // missing one before counts as zero.
      const [now, before] = line.values_p
      return { ...line, values_p: [...line.values_p, now == null ? null : poisha(now - (before ?? 0))] }
    }),
  }
}

/** Without its people's pay, a month shows a profit that nobody made. */
function hasSalaries(call: ReadCall, span: { from: string; to: string }) {
  // Nothing lacking gives no check at all, so this one appears just when it has failed.
  const lacking = lackingSalaries(call, span)
  const detail = `The books lack those of ${lacking}, so costs are higher and profit is lower than this.`
  return lacking ? [{ name: 'Salaries are missing', ok: false, detail }] : []
}

/** Holds figures that are added up apart against each other, in every column. */
function checked(content: Content, name: string, some: string[], others: string[]): Content {
  // A key ending in a colon stands for all lines that begin with it, so "step:" takes in every
  // step; other keys must match whole. Missing values count as zero.
  const sumOver = (keys: string[], column: number) =>
    content.lines
      .filter(({ key }) =>
        keys.some(wanted => key === wanted || (wanted.endsWith(':') && key.startsWith(wanted))),
      )
      .reduce((sum, { values_p }) => sum + (values_p[column] ?? 0), 0)
  // Amounts are whole poisha, so the sides can be held to exact equality. One column that differs
  // fails the check.
  const ok = content.columns.every((_column, at) => sumOver(some, at) === sumOver(others, at))
  return { ...content, checks: [{ name, ok, detail: 'The two sides differ. Tell whoever keeps the books.' }] }
}

function debitsAndCredits(content: Content): Content {
  // Relies on the trial balance ending with its total, whose first two values are the debits and
  // the credits.
  const [debits, credits] = content.lines.at(-1)?.values_p ?? []
  const ok = debits === credits
  return { ...content, checks: [{ name: 'Debits equal credits', ok, detail: 'The two sides differ.' }] }
}
