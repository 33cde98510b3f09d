/*
 * Puts a report pack together from ordinary reports and headline figures. reportPack settles the
 * span of days, then lets the kind's entry in SECTIONS lay out the sections. That entry draws its
 * reports through the take callback, which notes each full report in a shared list and gives back
 * a table with people's lines folded together where the reader may not see them. The list fills up
 * while the sections are built, so the company, basis, stamp and checks have to be read from it
 * afterwards.
 */
import { monthEnd, monthStart, todayBd } from '../../../../model/dates'
import { PAY } from '../../../../model/money/chart'
import {
  PACKS,
  type PackKind,
  type PackParams,
  type PackSection,
  type PackTable,
  type ReportPack,
} from '../../../../model/money/packs'
import type { ReportDataset, ReportKind, ReportLine, ReportParams } from '../../../../model/money/reports'
import { DOES_SALARIES } from '../../../../model/payroll/rights'
import { totalOf } from '../../../../model/poisha'
import type { ReadCall } from '../../../kernel/call'
import { refuse } from '../../../kernel/refusal'
import { hasRight } from '../../../kernel/rights'
import { financialYear } from '../../books'
import { TO_STAFF } from '../../owners/owed-to'
import { type BookSums, bookSums } from '../book-sums'
import { WORKERS_SHARE } from '../profit-and-loss'
import { report } from '../report'
import { packFigures } from './pack-figures'

/** What a reader asks for, put together from the reports that everybody sees. */
export function reportPack(call: ReadCall, kind: PackKind, params: PackParams): ReportPack {
  // PACKS says what the pack is called and whether it covers a month, a day or chosen dates, which
  // decides how spanOf reads the params.
  const { label, over } = PACKS[kind]
  const books = bookSums(call)
  const span = spanOf(call, over, params)
  // Days are compared as text. Refusing here stops the call before any report is drawn.
  if (span.from > span.to) refuse('The first day comes after the last.')
  const used: ReportDataset[] = []
  // The right to do salaries is what opens people's lines; being allowed to see the pack is not
  // enough.
  const hidden = hasRight(call, DOES_SALARIES) ? [] : OF_PEOPLE
  // Keeps the whole dataset for its checks and header texts, while the section gets the reduced
  // table. A report drawn in any other way would lose its checks and skip the hiding.
  const take = (kind: ReportKind, params: ReportParams) => {
    const drawn = report(call, kind, params)
    used.push(drawn)
    return tableOf(drawn, hidden)
  }
  // section() has already left out tables without rows, so what falls away here has neither
  // figures nor anything to list.
  const sections = SECTIONS[kind]({ books, take, ...span }).filter(
    ({ figures, tables }) => figures.length || tables.length,
  )
  // The header texts are those of the first report taken, so the order of take calls in SECTIONS
  // matters: its note about a missing comparison shows up as the basis of the whole pack. Checks
  // are gathered from all reports. A day's pack tells its last day alone, which prints as "As at",
  // although its figures run from an earlier day.
  return {
    title: label,
    company: used[0]?.company ?? '',
    basis: used[0]?.basis ?? '',
    stamp: used[0]?.stamp ?? '',
    params: over === 'day' ? { to: span.to } : span,
    sections,
    checks: used.flatMap(({ checks }) => checks),
    hides_people: hidden.length > 0,
  }
}

/** A day's pack looks back over the year that it ends. */
function spanOf(call: ReadCall, over: 'month' | 'day' | 'dates', { from, to }: PackParams) {
  const today = todayBd(call.now)
  if (over === 'month') {
    // Without a last day this is the last whole month: asked on 2027-02-04, the pack runs from 1
    // to 31 January. A given last day keeps its place and sets the first day to the start of its
    // month, whatever first day was asked for.
    const last = to ?? monthEnd(today, -1)
    return { from: monthStart(last), to: last }
  }
  const last = to ?? today
  // A first day counts for packs over dates alone. Otherwise, or when none is given, the span
  // starts with the financial year that holds the last day.
  return { from: (over === 'dates' && from) || financialYear(call, last).from, to: last }
}

interface Around {
  books: BookSums
  from: string
  to: string
  /** a table of one of the reports */
  take(kind: ReportKind, params: ReportParams): PackTable
}

/** What people cost, and what they are owed: its accounts, and the lines of who is owed. */
const OF_PEOPLE = [...PAY, '6015', ...WORKERS_SHARE, ...TO_STAFF, '2140'].flatMap(code => [
  code,
  `party:${code}`,
])

/**
 * Folds the hidden lines first and then keeps what a pack shows of a line. The code is left out
 * where there is none, instead of standing there empty.
 */
const tableOf = ({ title, columns, lines }: ReportDataset, hidden: string[]): PackTable => ({
  title,
  columns: columns.map(({ label }) => label),
  rows: peopleTogether(lines, hidden).map(({ key, label, code, level, kind, values_p }) => ({
    ...{ key, label, level, kind, values_p, ...(code && { code }) },
  })),
})

/** What may not be told apart stands in one line above the total that counts it, so that each still adds up. */
function peopleTogether(lines: ReportLine[], hidden: string[]) {
  // Hidden lines wait in people until the next line that is not a plain one, and are then written
  // as one sum just before it. Lines of 300 (hidden), 200 (hidden) and 100 with a total of 600
  // come out as 100, 500 for people, and 600. This relies on reports closing such lines with a
  // total, as nothing is written after the last line.
  const shown: ReportLine[] = []
  let people: ReportLine[] = []
  for (const line of lines) {
    // Keys must match exactly, either an account's code or "party:" and the code. A report that
    // names its lines differently needs its keys in OF_PEOPLE too.
    if (hidden.includes(line.key)) {
      people.push(line)
      continue
    }
    const [first] = people
    if (line.kind !== 'line' && first) {
      // Adds up column by column. Where no hidden line has a value the sum stays null, so that an
      // unknown figure does not turn into a zero.
      const values_p = first.values_p.map((_value, at) => {
        const values = people.flatMap(({ values_p }) => values_p[at] ?? [])
        return values.length ? totalOf(values) : null
      })
      shown.push({
        ...{ key: `people:${first.key}`, label: 'People, details hidden', kind: 'line', values_p },
        level: first.level,
      })
      // Starts afresh, or the next total would be preceded by the same people again.
      people = []
    }
    shown.push(line)
  }
  return shown
}

/**
 * One entry for each kind: the type demands it, so a new kind does not compile without its
 * sections. Sections appear in the order of the list.
 */
const SECTIONS: Record<PackKind, (around: Around) => PackSection[]> = {
  mgmt({ books, take, from, to }) {
    const figures = packFigures(books, { from, to })
    return [
      {
        heading: 'The month at a glance',
        intro: 'What was earned, what is there, and what is owed.',
        figures: [
          ...[figures.revenue(), figures.profit(), figures.margin()],
          ...[figures.cash(), figures.owedToUs(), figures.weOwe()],
        ],
        tables: [],
      },
      section('What was earned', 'Against the month before.', take('pl', { from, to, compare: 'prior' })),
      section(
        'What is there',
        'On the last day, against the month before.',
        take('bs', { to, compare: 'prior' }),
      ),
      section('Where cash came from', 'And where it went.', take('cash', { from, to })),
      section('Who owes whom', 'And for how long.', take('owed_us', { to }), take('owed_we', { to })),
    ]
  },
  // The figures cover the pack's span, but the reports get no first day. A report over a period
  // then starts with the financial year, which is what "This year so far" promises.
  investor({ books, take, from, to }) {
    const figures = packFigures(books, { from, to })
    return [
      {
        heading: 'How the company is doing',
        intro: 'The month, and what it rests on.',
        figures: [
          ...[figures.revenue(), figures.growth(), figures.margin()],
          ...[figures.profit(), figures.cash(), figures.lasts()],
        ],
        tables: [],
      },
      section('Month by month', 'This year so far.', take('pl', { to, by: 'month' })),
      section('Cash', 'This year so far.', take('cash', { to })),
      section('What is there', 'On the last day.', take('bs', { to })),
    ]
  },
  // Here the first day is passed on, so the monthly columns and the figures above them cover the
  // same days.
  lender({ books, take, from, to }) {
    const figures = packFigures(books, { from, to })
    return [
      {
        heading: 'Able to pay back',
        intro: 'This year so far.',
        figures: [
          ...[figures.cash(), figures.lent(), figures.gearing()],
          ...[figures.revenue(), figures.profit(), figures.interest()],
        ],
        tables: [],
      },
      section('What is there', 'Against a year before.', take('bs', { to, compare: 'year' })),
      section('What was earned', 'This year so far, month by month.', take('pl', { from, to, by: 'month' })),
      section('Who owes whom', 'And for how long.', take('owed_us', { to }), take('owed_we', { to })),
    ]
  },
  // The profit and loss is taken first, so its comparison with a year before also sets the pack's
  // basis text.
  tax({ books, take, from, to }) {
    const figures = packFigures(books, { from, to })
    return [
      {
        heading: 'For the tax office',
        intro: 'As the books have it; an accountant turns it into the return.',
        figures: [figures.revenue(), figures.profit(), figures.taxKept(), figures.taxToPay()],
        tables: [],
      },
      section('What was earned', 'Against a year before.', take('pl', { from, to, compare: 'year' })),
      section('Every account', 'On the last day.', take('tb', { to })),
      section('Directors', 'What lies between them and the company.', take('directors', { to })),
    ]
  },
  // The trial balance is the first report taken and so gives this pack its header texts.
  audit({ books, take, from, to }) {
    const figures = packFigures(books, { from, to })
    return [
      {
        heading: 'The books at a glance',
        intro: 'This year so far.',
        figures: [figures.revenue(), figures.profit(), figures.cash(), figures.owedToUs(), figures.weOwe()],
        tables: [],
      },
      section('Every account', 'Against a year before.', take('tb', { to, compare: 'year' })),
      section('The year', 'What each account held, and what was posted to it.', take('gl', { from, to })),
      section('What is there', 'On the last day.', take('bs', { to })),
      section('Who owes whom', 'And for how long.', take('owed_us', { to }), take('owed_we', { to })),
      section('Directors', 'What lies between them and the company.', take('directors', { to })),
    ]
  },
}

/**
 * Leaves out tables without rows. With none left, reportPack drops the section, heading and all.
 */
const section = (heading: string, intro: string, ...tables: PackTable[]): PackSection => ({
  ...{ heading, intro, figures: [] },
  tables: tables.filter(({ rows }) => rows.length),
})
