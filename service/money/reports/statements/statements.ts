/*
 * Puts together a full set of financial statements for the year that holds the asked day, beside
 * the year before if the books reach into it. The spans of days are settled first, and the
 * position, profit, cash flows, equity and notes are all drawn from them in the same column order.
 * The finished lines are then checked against one another, and the books are searched for things
 * that still need an answer. Failed checks and open needs are returned with the report and don't
 * stop it here.
 */
import { addDays, shortDate, todayBd } from '../../../../model/dates'
import { accountLabel, KEPT_THINGS } from '../../../../model/money/chart'
import type { ReportDataset } from '../../../../model/money/reports'
import type { StatementsExtra } from '../../../../model/money/statements'
import { formatMoney } from '../../../../model/money-text'
import { joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { shareCapitalOn } from '../../../secretarial'
import { booksOf, financialYear } from '../../books'
import { Journals } from '../../ledger/ledger-records'
import { unansweredMoney } from '../../owners/founder-money'
import type { BookSums } from '../book-sums'
import { spanColumn } from '../columns'
import { lackingSalaries } from '../lacking-salaries'
import { INCOME_TAX, PROFIT_ACCOUNTS } from '../profit-and-loss'
import { openSheet } from '../sheet'
import { vatSides } from '../vat-sides'
import { cashFlows } from './cash-flows'
import { changesInEquity } from './equity'
import { notesOf } from './notes'
import { financialPosition } from './position'
import { profitOrLoss } from './profit'
import { statementSettings } from './settings'

const STATEMENTS: StatementsExtra['statements'] = [
  {
    key: 'fp',
    title: 'Statement of financial position',
    sub: 'At the end of the period',
    explain: 'What the company owns and owes, and what is left for its owners.',
  },
  {
    key: 'pl',
    title: 'Profit or loss and other comprehensive income',
    sub: 'For the period',
    explain: 'What was earned and what it cost. Costs are in brackets.',
  },
  {
    key: 'ce',
    title: 'Statement of changes in equity',
    sub: 'For the period',
    explain: "How the owners' part changed, and why.",
  },
  {
    key: 'cf',
    title: 'Statement of cash flows',
    sub: 'For the period, by the direct method',
    explain: 'What came into the bank, the wallets and the cash boxes, and what left them.',
  },
  { key: 'notes', title: 'Notes', sub: '', explain: 'What the figures rest on, and what they are made of.' },
]

/** The full set for a financial year, or for one that still runs, beside the year before where the books know it. */
export function financialStatements(
  call: ReadCall,
  books: BookSums,
  company: string,
  asked: string | undefined,
): Pick<ReportDataset, 'params' | 'columns' | 'lines' | 'checks'> & { extra: StatementsExtra } {
  const settings = statementSettings.get(call)
  const { books_from } = booksOf.get(call)
  // Any day can be asked for. One in the middle of a year gives that year up to the day, while the
  // year beside it is a whole one.
  const to = asked ?? lastFullYear(call, books_from)
  const year = financialYear(call, to)
  // The day before this year starts lies in the year before, whose bounds are then looked up in
  // the same way.
  const before = financialYear(call, addDays(year.from, -1))
  // One day of the earlier year within the books is enough for a second column.
  const hasBefore = before.to >= books_from
  const spans = [{ from: year.from, to }, ...(hasBefore ? [{ from: before.from, to: before.to }] : [])]
  const columns = spans.map(span => spanColumn(span, books.begin))
  // The position and the notes show what stood on a day, so their columns are made from an end
  // alone; profit and cash flows need both ends.
  const atEnd = spans.map(({ to }) => spanColumn({ to }, books.begin))
  // The lines of the position share a list with lines drawn from other columns, so each gets its
  // own days from the start of the books. The line's own span is spread last, so what it sets,
  // such as which accounts count, wins over these days.
  const lines = [
    ...financialPosition(openSheet(books, atEnd), vatSides(call, books)).map(line => ({
      ...line,
      spans: spans.map(({ to }, at) => ({ from: books.begin, to, ...line.spans?.[at] })),
    })),
    ...profitOrLoss(openSheet(books, columns), settings.expenses_by),
    ...cashFlows(openSheet(books, columns), books.begin),
  ]
  const soce = changesInEquity(books, spans)
  return {
    params: { from: year.from, to },
    ...{ columns, lines },
    checks: checksOf(lines, soce, books, to),
    extra: {
      statements: STATEMENTS,
      period: { from: year.from, to, year_end: year.to },
      framework: settings.framework,
      expenses_by: settings.expenses_by,
      comparatives: hasBefore
        ? `Beside them stand the figures of the year to ${shortDate(before.to)}.`
        : 'The books hold nothing from the year before, so there are no figures to compare with.',
      soce,
      notes: notesOf(call, { company, framework: settings.framework, books, columns: atEnd, to }),
      needs: needsOf(call, books, { from: year.from, to }),
    },
  }
}

/** The last year that is over; where the books began later, the one that runs. */
function lastFullYear(call: ReadCall, booksFrom: string) {
  const today = todayBd(call.now)
  // If the year starts on 1 July and today is 10 October, this is 30 June. Books that began on 1
  // August have no such year, so today is taken and the running year is shown.
  const ended = addDays(financialYear(call, today).from, -1)
  return ended >= booksFrom ? ended : today
}

/**
 * Compares figures that were summed in different ways, in all columns. `publishVersion` refuses
 * financial statements when one of these fails, and shows the name and detail given here.
 */
function checksOf(
  lines: ReportDataset['lines'],
  { blocks }: StatementsExtra['soce'],
  books: BookSums,
  to: string,
): ReportDataset['checks'] {
  // A line that was dropped for having no figures counts as zero, as with `cf:began` or the equity
  // of empty books. A mistyped key would also read as zero, so a renamed line must be renamed
  // here.
  const at = (key: string, column: number) => lines.find(line => line.key === key)?.values_p[column] ?? 0
  // There is one block for each span, so the index of a block is also that of a column. Any
  // difference but zero fails, however small.
  const everywhere = (differs: (column: number) => number) =>
    blocks.every((_block, column) => !differs(column))
  const check = (name: string, ok: boolean, detail: string) => ({ name, ok, detail })
  // The last cell of a block's last row is the closing total of equity. For cash, 100 at the
  // start, nothing from the beginning of the books and a change of 50 must meet 150 at the end.
  // The last check sums all accounts up to the day, where debits and credits must cancel out to
  // zero.
  return [
    check(
      'Financial position',
      everywhere(column => at('fp:assets', column) - at('fp:sources', column)),
      'What the company owns differs from what it owes and what is left for its owners.',
    ),
    check(
      'Equity',
      everywhere(column => (blocks[column]?.rows.at(-1)?.values_p.at(-1) ?? 0) - at('fp:equity', column)),
      'The changes in equity don’t lead to the equity in the financial position.',
    ),
    check(
      'Cash flows',
      everywhere(
        column =>
          at('cf:opening', column) +
          at('cf:began', column) +
          at('cf:change', column) -
          at('cf:closing', column),
      ),
      'What came in and left doesn’t lead to the cash held.',
    ),
    check('Debits and credits', !books.sum({ to }), 'They don’t come to the same.'),
  ]
}

/**
 * Lists what someone still has to do before the figures can be relied on. Balances are taken up to
 * the last day, while profit, income tax, salaries and sales are looked at within the year.
 */
function needsOf(call: ReadCall, { sum }: BookSums, span: { from: string; to: string }) {
  const { to } = span
  // The shares in the company book are compared with what the ledger has on 3010; just the case
  // where the ledger has less is reported.
  const [issued, capital] = [shareCapitalOn(call, to), sum({ accounts: ['3010'], sign: -1, to })]
  const profit = sum({ accounts: PROFIT_ACCOUNTS, sign: -1, ...span })
  const lacking = lackingSalaries(call, span)
  const refundable = '2036'
  // Names count if their money is on 2036 and at least one receipt is dated by the last day, so
  // later money doesn't raise a question about this period.
  const unanswered = unansweredMoney(call).flatMap(({ account, receipts, name }) =>
    account === refundable && receipts.some(({ date }) => date <= to) ? name : [],
  )
  // Money that came in against an account of things kept for years is taken as a sale. A reversed
  // entry doesn't count.
  const received = call.records(Journals).find({ intent: 'other_in', date: span, posted: { from: 1 } })
  const sold = KEPT_THINGS.filter(code =>
    received.some(
      ({ card, reversedBy }) => card?.account_id === code && card.stood_p === undefined && !reversedBy,
    ),
  )
  // A thing bought for 1,000 with 1,200 taken off it stands at -200 and is reported.
  const below = KEPT_THINGS.filter(code => sum({ accounts: [code], to }) < 0)
  // The texts are all built before the unneeded ones are dropped, so each must cope with an empty
  // list or a missing value. Their order here is the order in which they are returned.
  const needs: [isNeeded: boolean, text: string][] = [
    [Boolean(lacking), `Bring the salaries of ${lacking} into the books: costs and profit lack them.`],
    [
      booksOf.get(call).state === 'setup',
      'Finish setting up Money: until then the opening balances can change.',
    ],
    [
      Boolean(sum({ accounts: ['3060'], to })),
      'Say where the opening money came from: it is neither a loan nor shares yet.',
    ],
    [
      unanswered.length > 0 && Boolean(sum({ accounts: [refundable], to })),
      `Answer the terms of the money from ${joinNames(unanswered)}: until then it is shown as borrowed, also where shares were issued for it.`,
    ],
    [
      issued > capital,
      `Have the share capital put right: the company book has shares of ${formatMoney(issued)}, the books ${formatMoney(capital)}. What is missing may be among the opening money, and moves from there with a journal.`,
    ],
    [
      sum({ accounts: KEPT_THINGS, to }) > 0,
      'Record the depreciation of things kept for years, if your accountant hasn’t: the books don’t work it out.',
    ],
    [
      sold.length > 0,
      `Record what was gained or lost by selling ${joinNames(sold.map(code => accountLabel(code).toLowerCase()))}, if your accountant hasn’t: the books only took the price off.`,
    ],
    [
      below.length > 0,
      `Check what was taken off ${joinNames(below.map(code => accountLabel(code).toLowerCase()))}: the books have less than nothing for it.`,
    ],
    [
      profit > 0 && !sum({ accounts: INCOME_TAX, ...span }),
      'Record the income tax of the year: none is in the books yet.',
    ],
    [
      sum({ accounts: ['2030', '2035', '2036', '2040'], sign: -1, to }) > 0,
      'Tell your accountant which loans are due after more than a year: all are shown as current.',
    ],
  ]
  return needs.filter(([isNeeded]) => isNeeded).map(([, text]) => text)
}
