import type { SalaryMonth, SheetPart } from '../../../model/payroll/salary-month'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { depositTask } from '../../compliance'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { knownUpTo, listMark } from '../../kernel/known-list'
import { departmentNames } from '../../people'
import { daysKnownIn } from '../../time'
import { Profiles } from '../profiles/profile-records'
import { payVersions, seenProfiles } from '../profiles/seen-profiles'
import { commissionApart } from './commission-apart'
import { otherFestival } from './festival-note'
import { gapBefore, runsOfYear } from './gap-before'
import { incentivesOf } from './incentive-pay'
import { Lines, type StoredRun } from './month-records'
import { runView } from './run-view'
import { currentRun, isOpenRun, linesOf, runsOf } from './runs'
import { settlingSealed } from './seen-lines'
import { AT_ONCE, asPaid, lineView, notOn, paidSoFar, sheetPart } from './sheet-parts'

/** A month's sheet, as it was saved or else filled in, with everybody's pay profile. */
export const salaryMonth = (call: ReadCall, month: string): SalaryMonth => ({
  ...sheetWith(call, month, sheetPart(call, month, 0, Number.POSITIVE_INFINITY)),
  emps: seenProfiles(call),
})

/**
 * The sheet for whoever keeps it: what reads otherwise since they asked last, or else all of it, `inParts` no more than its
 * beginning.
 */
export function sheetSince(call: ReadCall, month: string, known: string, inParts = false): SalaryMonth {
  const sight = sightOf(call, month)
  const seq = knownUpTo(call, known, sight)
  const changed = seq ? changedSince(call, month, seq) : undefined
  const people = changed ?? sheetPart(call, month, 0, inParts ? AT_ONCE : Number.POSITIVE_INFINITY)
  return {
    ...sheetWith(call, month, people),
    ...(changed && { isPart: true }),
    ...{ emps: [], mark: sheetMark(call, sight) },
  }
}

/** What follows the beginning; with another mark than that, something changed in between. */
export const moreOfSheet = (call: ReadCall, month: string, after: string): SheetPart => ({
  ...sheetPart(call, month, Number(after)),
  mark: sheetMark(call, sightOf(call, month)),
})

const sightOf = (call: ReadCall, month: string) => [
  month,
  ...payVersions(call),
  // they bring people onto a month that nobody saved yet
  ...(currentRun(call, month)
    ? []
    : [...incentivesOf(call, month).keys(), commissionApart(call, month).version]),
  ...runsOfYear(call, month).map(run => run.id + run.status),
]

const sheetMark = (call: ReadCall, sight: string[]) => listMark(call, [Lines, Profiles], sight)

/** Nothing where all of the sheet may read otherwise. */
function changedSince(call: ReadCall, month: string, seq: number): SheetPart | undefined {
  const run = currentRun(call, month)
  const { written, removed } = call.records(Lines).since(seq)
  // those of other months say what people were paid so far
  if (!run || removed.length || written.some(line => line.run !== run.id)) return undefined
  const profiles = new Set(
    call
      .records(Profiles)
      .since(seq)
      .written.map(({ id }) => id),
  )
  const stored = linesOf(call, run.id)
  const lines = stored.filter(line => line.seq > seq || profiles.has(line.profile))
  const others = isOpenRun(run) && profiles.size ? notOn(call, stored) : undefined
  if (lines.length + (others?.length ?? 0) > AT_ONCE) return undefined
  const gap = gapBefore(call, month, stored)
  const seen = lines.map(lineView(call, run))
  const missing = others && asPaid(call, month, others).all.map(settlingSealed(call, month))
  return {
    lines: seen,
    hist: paidSoFar(call, month, [...seen, ...(missing ?? [])]),
    ...(gap && { gap }),
    ...(missing && { missing }),
  }
}

function sheetWith(call: ReadCall, month: string, people: SheetPart): Omit<SalaryMonth, 'emps'> {
  const runs = runsOf(call, month)
  const run = runs.find(({ status }) => status !== 'void')
  const shown = run ?? runs.at(-1)
  const task = depositTask(call, month)
  return {
    fy: fyStartMonth(month),
    ...people,
    files: filesOf(call, run),
    saved: Boolean(run),
    festival: otherFestival(call, month),
    ...(!run && { from: true, filledAt: call.now.toISOString(), daysKnownIn: daysKnownIn(call) }),
    ...(shown && { run: runView(call, shown, run ? linesOf(call, run.id) : [], runs) }),
    ...(task && { task }),
    depts: [...departmentNames(call)].map(([id, name]) => ({ id, name })),
  }
}

/** Not once somebody took them out of Documents, or the pay was changed. */
export function filesOf(call: ReadCall, run?: StoredRun) {
  const { document = '', at = '', isOutdated } = run?.files ?? {}
  const isThere = !isOutdated && call.records(Documents).get(document)?.status === 'filed'
  return isThere ? [{ id: document, at }] : []
}
