import { earlierOf, monthLater, todayBd } from '../../../model/dates'
import type { BySchemeId } from '../../../model/incentives/statement'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { type Earlier, keptWhile } from '../../kernel/kept-while'
import { Sales } from '../../leads'
import { RIGHTS_FROM } from '../../people'
import type { EarnedLine } from '../earn/earned-line'
import type { MonthFacts } from '../earn/month-facts'
import { workOutMonth } from '../earn/work-out'
import { Switches } from '../earners/switches'
import { allSchemes, duesBefore, Schemes, Versions } from '../schemes/scheme-records'
import { approvedMonth, approvedMonths, lastApproved } from './approved-incentives'
import { Entries } from './entry-records'
import { countedUntil, factsOf } from './month-facts-of'
import { ApprovedMonths, FixedStatements } from './month-records'
import { countsAfter } from './sold-things'

/** What each person earned in a month that isn't approved, as far as that is known by now. */
interface WorkedMonth {
  lines: ReadonlyMap<string, readonly EarnedLine[]>
  totals: readonly EarnedTotal[]
}

export interface EarnedTotal {
  person: string
  total: number
  byScheme: BySchemeId
}

const NOTHING: WorkedMonth = { lines: new Map(), totals: [] }

export const thisMonth = ({ now }: ReadCall) => todayBd(now).slice(0, 7)

/** Each month builds on the one before it, from the first that isn't approved. */
export function workedOut(call: ReadCall, month: string): WorkedMonth {
  const first = firstOpenMonth(call)
  if (month < first || month > thisMonth(call)) return NOTHING
  const known = kept(call)
  for (let next = first; next <= month; next = monthLater(next, 1)) {
    const until = countedUntil(call, next)
    if (known.get(next)?.until === until) continue
    known.set(next, { ...workedMonth(workOutMonth(factsFor(call, next))), until })
  }
  return known.get(month) ?? NOTHING
}

/** What the lines of approved months say changes only with those months. */
const DECIDING = [...RIGHTS_FROM, Schemes, Versions, Switches, Entries, ApprovedMonths]

/** The one that runs is worked out anew each day. */
type KeptMonth = WorkedMonth & { until: string }

/** By month. A new sale leaves the months before it as they are. */
const kept = keptWhile([Sales, ...DECIDING], (call, earlier?: Earlier<Map<string, KeptMonth>>) => {
  if (!earlier || DECIDING.some(kind => call.company.lastWrite(kind) > earlier.seq)) return new Map()
  const countsIn = countsAfter(approvedMonths(call))
  const { written } = call.records(Sales).since(earlier.seq)
  const touched = written.map(({ paidOn, soldAt }) => countsIn(paidOn, soldAt)).reduce(earlierOf, '9')
  return new Map([...earlier.found].filter(([month]) => month < touched))
})

/** The one after the newest approved one; before there is any, the first that could pay something. */
export function firstOpenMonth(call: ReadCall) {
  const last = lastApproved(call)
  if (last) return monthLater(last.month, 1)
  const starts = allSchemes(call).flatMap(({ versions }) => versions.map(({ from }) => from))
  const entry = call.records(Entries).first({}, { by: 'month' })
  return [...starts, entry?.month ?? ''].filter(Boolean).reduce(earlierOf, thisMonth(call))
}

/** Also those of an approved month, as they were before its approval. */
export function factsFor(call: ReadCall, month: string): MonthFacts {
  const open = openBefore(call, month)
  const until = monthLater(month, -1)
  return factsOf(call, month, {
    approvals: approvedMonths(call).filter(approved => approved.month < month),
    earlier: person => [
      ...call.records(FixedStatements).find({ person, month: { to: until } }),
      ...open.map(one => ({ month: one.month, lines: one.lines.get(person) ?? [] })),
    ],
    gotBefore: (scheme, part) =>
      new Set(
        duesBefore(call, { scheme, part, month }).flatMap(due =>
          linesIn(call, due).flatMap(({ person, lines }) =>
            lines.some(line => line.scheme === scheme && line.part === part) ? person : [],
          ),
        ),
      ),
    carried: notCovered(call, month, open),
  })
}

function openBefore(call: ReadCall, month: string) {
  const open: (WorkedMonth & { month: string })[] = []
  for (let one = firstOpenMonth(call); one < month; one = monthLater(one, 1))
    open.push({ ...workedOut(call, one), month: one })
  return open
}

/** Of everybody who earned something. */
const linesIn = (call: ReadCall, month: string): { person: string; lines: readonly EarnedLine[] }[] =>
  approvedMonth(call, month)
    ? call.records(FixedStatements).find({ month })
    : [...workedOut(call, month).lines].map(([person, lines]) => ({ person, lines }))

/** What was taken back of somebody before a month, and nothing that they earned since makes up for: below zero. */
export function notCovered(call: ReadCall, month: string, open = openBefore(call, month)) {
  const below = belowZero(call, monthLater(month, -1))
  return (person: string) => {
    const last = open.findLast(({ lines }) => lines.has(person))
    return last ? Math.min(0, totalOf(last.lines.get(person))) : (below.get(person) ?? 0)
  }
}

/** Whose last approved statement up to a month ended below zero, and how far. */
function belowZero(call: ReadCall, until: string) {
  const statements = call.records(FixedStatements)
  const found = statements.pick({ total: { to: -1 }, month: { to: until } }, ['person', 'month', 'total'])
  const isLast = (person: string, month: string) =>
    !statements.count({ person, month: { from: monthLater(month, 1), to: until } })
  return new Map(
    found.flatMap(([, person, month, total]) => (isLast(person, month) ? [[person, total] as const] : [])),
  )
}

export const workedMonth = (lines: ReadonlyMap<string, readonly EarnedLine[]>): WorkedMonth => ({
  lines,
  totals: [...lines].map(([person, own]) => ({
    ...{ person, total: totalOf(own), byScheme: bySchemeOf(own) },
  })),
})

const totalOf = (lines: readonly EarnedLine[] = []) => sumOf(lines, ({ amount }) => amount)

function bySchemeOf(lines: readonly EarnedLine[]) {
  const sums: BySchemeId = {}
  for (const { scheme, amount } of lines) sums[scheme] = (sums[scheme] ?? 0) + amount
  return sums
}
