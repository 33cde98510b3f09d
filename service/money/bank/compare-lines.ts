import { groupBy } from '../../../model/group-by'
import type { StatementRow } from '../../../model/money/bank-statement'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { type BankLine, BankLines, Imports, SharedLines, type StatementFile } from './bank-records'

/** The days of a statement, and what its account held before and after them. */
export type Span = Pick<StatementFile, 'place' | 'from' | 'to' | 'opening' | 'closing'>

/**
 * Statements overlap. A line is there already when its day, amount and words are: banks put others in between later, and
 * order a day anew. Where another export words it otherwise, the account held the same after it. Two equal lines of one
 * file are two lines, and so are those of a day that was cut in two. Where only the bank knows whether it was, they count
 * once, and `unsure` has them. Those of a file that was taken back aren't there, unless asked for.
 */
export function compareLines(call: ReadCall, span: Span, rows: StatementRow[], { withdrawn = false } = {}) {
  const lines = rows.length
    ? call
        .records(BankLines)
        .find({ place: span.place, date: { from: span.from, to: span.to } })
        .filter(line => withdrawn || !line.withdrawn)
    : []
  const { apart, perhaps } = linesApart(call, span, { rows, lines })
  const there = groupBy(
    lines.map(line => ({
      ...{ id: line.id, date: line.date, amount: line.amount },
      ...{ ...toldBy(line, line.balance), isApart: apart.has(line) },
    })),
    ({ date, amount }) => `${date} ${amount}`,
  )
  const shared: string[] = []
  let fresh = rows.map(row => ({ row, ...toldBy(row, row.balance_p) }))
  for (const isSame of SAME_LINE)
    fresh = fresh.filter(one => {
      const alike = there.get(`${one.row.date} ${one.row.amount_p}`) ?? []
      const at = alike.findIndex(line => isSame(line, one))
      if (at >= 0) shared.push(...alike.splice(at, 1).map(({ id }) => id))
      return at < 0
    })
  // where neither lacks anything else of that day, both have all of it
  const inFile = new Set(shared)
  const others = [
    ...fresh.map(({ row }) => ({ date: row.date, amount: row.amount_p })),
    ...lines.filter(({ id }) => !inFile.has(id)),
  ].filter(({ amount }) => !perhaps.some(line => line.amount === amount))
  const unsure = perhaps.filter(({ date }) => others.some(other => other.date === date))
  return { fresh: fresh.map(({ row }) => row), shared, unsure }
}

interface Told {
  words: string
  held: number | null
}

const toldBy = (
  { description, ref }: Pick<StatementRow, 'description' | 'ref'>,
  held: number | null,
): Told => ({
  words: (description + ref).toUpperCase().replaceAll(/[^\p{L}\p{M}\p{N}]/gu, ''),
  held,
})

/** The surest first, so that none takes the place of another. */
const SAME_LINE: ((one: Told & { isApart: boolean }, other: Told) => boolean)[] = [
  (one, other) => one.words === other.words && one.held !== null && one.held === other.held,
  (one, other) => !one.isApart && one.words === other.words,
  (one, other) =>
    !one.isApart &&
    (one.held !== null && other.held !== null
      ? one.held === other.held
      : one.words.includes(other.words) || other.words.includes(one.words)),
]

interface Compared {
  rows: StatementRow[]
  lines: Rec<BankLine>[]
}

/**
 * An export that was taken during the day, or that is limited in rows, ends within a day, and the next one begins with the
 * very balance that it ended with: they have no line in common. Either can come first.
 */
function linesApart(call: ReadCall, { place, from, to, opening, closing }: Span, { rows, lines }: Compared) {
  const imports = call.records(Imports)
  const linesOf = (day: string, parts: Rec<StatementFile>[]) => {
    const files = new Set(parts.map(({ id }) => id))
    const shared = new Set(parts.flatMap(({ id }) => call.records(SharedLines).get(id)?.lines ?? []))
    return lines.filter(line => line.date === day && (files.has(line.import) || shared.has(line.id)))
  }
  const earlier = imports.find({ place, status: 'imported', to: from })
  const later = imports.find({ place, status: 'imported', from: to })
  const before = linesOf(from, partsFrom(opening, earlier, ['closing', 'opening']))
  const after = linesOf(to, partsFrom(closing, later, ['opening', 'closing']))
  const first = rows.filter(({ date }) => date === from)
  const last = rows.filter(({ date }) => date === to)
  const ends = overlapOf(before.map(toldByLine), first.map(toldByRow))
  const begins = overlapOf(last.map(toldByRow), after.map(toldByLine))
  const perhaps = [...new Set([...before.slice(before.length - ends), ...after.slice(0, begins)])]
  // where nothing is left over, the whole day begins with that balance as well
  const isCut = {
    before: sumOf(before, ({ amount }) => amount) !== 0,
    after: sumOf(last, ({ amount_p }) => amount_p) !== 0,
  }
  const apart = [...(isCut.before ? before : []), ...(isCut.after ? after : [])]
  return { apart: new Set(apart.filter(line => !perhaps.includes(line))), perhaps }
}

type Moved = Told & { amount: number }

const toldByRow = (row: StatementRow): Moved => ({ amount: row.amount_p, ...toldBy(row, row.balance_p) })
const toldByLine = (line: BankLine): Moved => ({ amount: line.amount, ...toldBy(line, line.balance) })

/**
 * How many of the last lines of one statement can be the first of the next one, although that begins with the balance that the
 * other ended with: they come to nothing, so that it is the same whether all that moved once or twice.
 */
function overlapOf(earlier: Moved[], later: Moved[]) {
  const isPerhaps = (one: Moved, other: Moved) =>
    one.amount === other.amount &&
    one.words === other.words &&
    (one.held === null || other.held === null || one.held === other.held)
  for (let count = Math.min(earlier.length, later.length); count; count--) {
    const begins = later.slice(0, count)
    const isSame = begins.every((one, at) => isPerhaps(one, earlier.at(at - count) as Moved))
    if (isSame && !sumOf(begins, ({ amount }) => amount)) return count
  }
  return 0
}

/** The parts of a day that follow each other from a balance on, forwards or backwards. */
function partsFrom(
  held: number | null,
  parts: Rec<StatementFile>[],
  ends: ['opening', 'closing'] | ['closing', 'opening'],
): Rec<StatementFile>[] {
  const [near, far] = ends
  const next = held === null ? [] : parts.filter(part => part[near] === held)
  const others = parts.filter(part => !next.includes(part))
  return next.flatMap(part => [part, ...(part.from === part.to ? partsFrom(part[far], others, ends) : [])])
}
