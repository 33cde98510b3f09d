import { addDays } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { DUE_DAYS } from '../../../model/money/invoices'
import { OVERDRAWABLE } from '../../../model/money/place'
import type { ReportColumn, ReportLine } from '../../../model/money/reports'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { needBooks } from '../books'
import { Invoices } from '../invoices/invoice-records'
import { settledOn } from '../invoices/settled-on'
import { Journals, Lines } from '../ledger/ledger-records'
import { sideOf, TO_US, WE_OWE } from '../owners/owed-to'
import type { BookSums } from './book-sums'

/** The last days of each group. */
const AGES = [
  { label: 'Not yet due', until: DUE_DAYS },
  { label: '1–30 days late', until: DUE_DAYS + 30 },
  { label: '31–60', until: DUE_DAYS + 60 },
  { label: '61–90', until: DUE_DAYS + 90 },
]
const OLDER = 'Over 90'
/** Deposits, advances and loans have no day on which they are late. */
const BILLED = ['1210', '2010', '2015']

/** Who owes whom on a day, and for how long. What was paid on no invoice settles the oldest bills first. */
export function owedReport(call: ReadCall, books: BookSums, kind: 'owed_us' | 'owed_we', to: string) {
  const accounts = kind === 'owed_us' ? TO_US : WE_OWE
  const sign = kind === 'owed_us' ? 1 : -1
  const { drillOf, keyOf, labelOf } = sideOf(call)
  const overdrawn = kind === 'owed_we' ? books.overdrawn(to) : []
  const owing = overdrawn.length
    ? { accounts: [...accounts, ...OVERDRAWABLE], held: { sign: -1 as const, on: to } }
    : { accounts }
  const columns: ReportColumn[] = [
    { label: 'Total', drill: { ...owing, sign, from: books.begin, to } },
    ...[...AGES.map(({ label }) => label), OLDER].map(label => ({ label })),
  ]
  const rows = [...books.byContact(books.begin, to, ...accounts).values()].flat()
  const billed = BILLED.filter(account => accounts.includes(account))
  const bills = billsOf(call, { accounts: billed, sign, to, standing: books.standing })
  const lateParts = latePartsOn(to)
  const banks = overdrawn.map(({ id, name }): ReportLine => {
    const lent = books.sum({ place: id, sign, to })
    return {
      ...{ key: `place:${id}`, label: `${name}, overdrawn`, kind: 'line', level: 1, drill: { place: id } },
      values_p: [lent, lent, ...AGES.map(() => null)],
    }
  })
  const lines = [...groupBy(rows, keyOf)]
    .map(([key, own]): ReportLine => {
      const sumOf = (some: typeof own) => poisha(some.reduce((sum, { net }) => sum + net, 0) * sign || 0)
      const total = sumOf(own)
      const open = sumOf(own.filter(({ account }) => billed.includes(account)))
      const late = lateParts(open, bills.get(key) ?? [])
      return {
        ...{ key: `party:${key}`, label: labelOf(key), kind: 'line', level: 1 },
        drill: drillOf(key, accounts),
        values_p: [total, poisha(total - totalOf(late)), ...late].map((value, place) =>
          place ? value || null : value,
        ),
      }
    })
    .concat(banks)
    .filter(({ values_p: [total] }) => total)
    .sort((one, other) => (other.values_p[0] ?? 0) - (one.values_p[0] ?? 0))
  const total: ReportLine = {
    ...{ key: 'total', label: 'Total', kind: 'total', level: 0, drill: {} },
    values_p: columns.map((_column, at) => totalOf(lines, ({ values_p }) => values_p[at] ?? poisha(0))),
  }
  return { columns, lines: lines.length ? [...lines, total] : [] }
}

/** What of it is late on a day. */
export function lateOwed(call: ReadCall, books: BookSums, kind: 'owed_us' | 'owed_we', to: string) {
  const [, , ...late] = owedReport(call, books, kind, to).lines.at(-1)?.values_p ?? []
  return totalOf(late, value => value ?? poisha(0))
}

interface Bill {
  date: string
  amount: number
}

interface Billed {
  accounts: string[]
  sign: 1 | -1
  to: string
}

/** What is open is the newest of what was billed: tells how much of it is late on a day, by how late it is. */
function latePartsOn(to: string) {
  const spans = AGES.map(({ until }, place) => ({
    from: addDays(to, -until),
    before: addDays(to, -(AGES[place - 1]?.until ?? -1)),
  }))
  return (open: Poisha, bills: Bill[]): Poisha[] => {
    let left = Math.max(0, open)
    const taken = spans.map(({ from, before }) => {
      const billed = bills
        .filter(({ date }) => from <= date && date < before)
        .reduce((sum, { amount }) => sum + amount, 0)
      const part = Math.min(left, billed)
      left -= part
      return poisha(part)
    })
    return [...taken.slice(1), poisha(left)]
  }
}

/** What was open of each by itself, by contact, as far back as an age is told; what was undone was never billed. */
function billsOf(
  call: ReadCall,
  { accounts, sign, to, standing }: Billed & { standing: (party: string) => string },
) {
  const date = { from: addDays(to, -(DUE_DAYS + 90)), to }
  const undone = new Set(
    call
      .records(Journals)
      .find({ date, posted: { from: 1 }, reverses: { not: '' } })
      .flatMap(({ id, reverses }) => [id, reverses]),
  )
  const sentBefore = sentBeforeBooks(call)
  const found = call
    .records(Lines)
    .totals(['party', 'date', 'journal'], { where: { account: { in: accounts }, date }, sum: 'net' })
    .map(row => ({ ...row, journal: String(row.journal) }))
    .filter(({ journal, sum }) => sum * sign > 0 && !undone.has(journal))
  const settled = settledOn(
    call,
    found.map(({ journal }) => journal),
    { date: { to } },
  )
  return groupBy(
    found.map(({ party, date, journal, sum }) => ({
      party: standing(String(party ?? '')),
      date: sentBefore.get(journal) ?? String(date),
      amount: Math.max(0, sum * sign - (settled.get(journal) ?? 0)),
    })),
    ({ party }) => party,
  )
}

/** Invoices from before the books are in them from their first day, and late since their own. */
const sentBeforeBooks = (call: ReadCall) =>
  new Map(
    call
      .records(Invoices)
      .find({ kind: 'invoice', issuedOn: { to: addDays(needBooks(call).books_from, -1) } })
      .map(({ journal, issuedOn }) => [journal, issuedOn]),
  )
