import { monthLater } from '../../../model/dates'
import { departmentsText } from '../../../model/payroll/departments-text'
import type { SalaryMonth, SheetLine } from '../../../model/payroll/salary-month'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { depositTask } from '../../compliance'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { knownUpTo, listMark } from '../../kernel/known-list'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames, everyone } from '../../people'
import { isImporting } from '../../time'
import { allProfiles } from '../profiles/all-profiles'
import { costAllocation } from '../profiles/cost-allocation'
import { shownNumbers } from '../profiles/numbers'
import { nameOnPay } from '../profiles/paid-as'
import { Profiles } from '../profiles/profile-records'
import { payVersions, seenProfiles, shownProfiles, startOf, statusOf } from '../profiles/seen-profiles'
import { otherFestival } from './festival-note'
import { filledMonth } from './fill-month'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'
import { paidTooLong } from './paid-too-long'
import { runView } from './run-view'
import { currentRun, isOpenRun, linesOf, runsOf } from './runs'
import { yearSoFar } from './year-so-far'

/** A month's sheet, as it was saved or else filled in, with everybody's pay profile. */
export const salaryMonth = (call: ReadCall, month: string): SalaryMonth => ({
  ...sheetOf(call, month),
  emps: seenProfiles(call),
})

/** The sheet for whoever keeps the profiles; of one that they know, what reads otherwise since. */
export function sheetSince(call: ReadCall, month: string, known: string): SalaryMonth {
  const sight = [month, ...payVersions(call), ...runsOfYear(call, month).map(run => run.id + run.status)]
  const seq = knownUpTo(call, known, sight)
  return {
    ...sheetOf(call, month, seq ? changedSince(call, month, seq) : undefined),
    ...{ emps: [], mark: listMark(call, [Lines, Profiles], sight) },
  }
}

interface Changed {
  lines: (line: Rec<StoredLine>) => boolean
  profiles: ReadonlySet<string>
}

/** Nothing where all of the sheet may read otherwise. */
function changedSince(call: ReadCall, month: string, seq: number): Changed | undefined {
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
  return { lines: line => line.seq > seq || profiles.has(line.profile), profiles }
}

function sheetOf(call: ReadCall, month: string, changed?: Changed): Omit<SalaryMonth, 'emps'> {
  const runs = runsOf(call, month)
  const run = runs.find(({ status }) => status !== 'void')
  const isOpen = run && isOpenRun(run)
  const stored = run ? linesOf(call, run.id) : []
  const shown = run ?? runs.at(-1)
  const task = depositTask(call, month)
  if (!run && isImporting(call))
    refuse('Attendance is being imported, and pay counts its days. Try again once it is all there.')
  const viewOf = lineView(call, month, run)
  const lines = run ? (changed ? stored.filter(changed.lines) : stored).map(viewOf) : filledMonth(call, month)
  const gap = gapBefore(call, month, run ? stored : lines)
  return {
    fy: fyStartMonth(month),
    hist: changed ? {} : paidSoFar(call, month, lines),
    lines,
    ...(changed && { isPart: true }),
    ...(gap && { gap }),
    ...(isOpen && (!changed || changed.profiles.size) && { missing: missingLines(call, month, stored) }),
    files: filesOf(call, run),
    saved: Boolean(run),
    festival: otherFestival(call, month),
    ...(!run && { from: true, filledAt: call.now.toISOString() }),
    ...(shown && { run: runView(call, shown, stored, runs) }),
    ...(task && { task }),
    depts: [...departmentNames(call)].map(([id, name]) => ({ id, name })),
  }
}

function paidSoFar(call: ReadCall, month: string, lines: SheetLine[]) {
  const soFar = yearSoFar(call, month)
  const starts = new Map(lines.map(({ id, start }) => [id, start]))
  const { byId } = everyone(call)
  return Object.fromEntries(
    shownProfiles(call).map(profile => {
      const { id, person } = profile
      return [id, soFar(id, starts.get(id) ?? startOf(profile, byId.get(person)))]
    }),
  )
}

/** Without a sheet of it, what was withheld in a month isn't known, and its tax is withheld now. */
function gapBefore(call: ReadCall, month: string, lines: Pick<SheetLine, 'start' | 'tax'>[]) {
  const taxed = lines.filter(({ tax }) => Number(tax))
  const saved = new Set(runsOfYear(call, month).flatMap(run => (run.status === 'void' ? [] : run.month)))
  for (let earlier = fyStartMonth(month); earlier < month; earlier = monthLater(earlier, 1))
    if (!saved.has(earlier) && taxed.some(({ start }) => start <= earlier)) return earlier
  return undefined
}

/** Of the months of its income year until then. */
const runsOfYear = (call: ReadCall, month: string) =>
  call.records(Runs).find({ month: { from: fyStartMonth(month), to: month } })

/** Those whom nobody put on a sheet yet, as it would pay them. */
function missingLines(call: ReadCall, month: string, lines: StoredLine[]) {
  const paid = new Set(lines.map(({ profile }) => profile))
  const { byId } = everyone(call)
  const others = shownProfiles(call).filter(
    profile => !paid.has(profile.id) && statusOf(profile, byId.get(profile.person)) === 'Active',
  )
  return others.length ? filledMonth(call, month, new Set(others.map(({ id }) => id))) : []
}

/** Not once somebody took them out of Documents, or the pay was changed. */
export function filesOf(call: ReadCall, run?: StoredRun) {
  const { document = '', at = '', isOutdated } = run?.files ?? {}
  const isThere = !isOutdated && call.records(Documents).get(document)?.status === 'filed'
  return isThere ? [{ id: document, at }] : []
}

function lineView(call: ReadCall, month: string, run: StoredRun | undefined) {
  const isOpen = run && isOpenRun(run)
  const profiles = allProfiles(call)
  const numbersOf = shownNumbers(call)
  const leftOf = isOpen ? paidTooLong(call, month) : (): Pick<SheetLine, 'left'> => ({})
  return (line: Rec<StoredLine>): SheetLine => {
    const profile = profiles.get(line.profile)
    // an approval that was refused at last leaves what it fixed
    const { net, alloc }: Partial<StoredLine> = isOpen ? {} : line
    // whoever approves it reads who is paid, as they are called by now
    const name =
      (net === undefined && !line.opened && !line.before && profile && nameOnPay(call, profile)) || line.name
    const depts = alloc ?? (profile && costAllocation(call, profile).alloc) ?? []
    const {
      bonusSplit,
      fundSplit,
      attendance,
      arrears,
      recovery,
      overpaid,
      festival,
      part,
      raised,
      incentive,
    } = line
    const { left } = leftOf(line)
    const view: SheetLine = {
      id: line.profile,
      name,
      tin: line.tinShown || (profile ? numbersOf(profile).tin : ''),
      amounts: line.amounts,
      tax: line.tax,
      comment: line.comment,
      threshold: line.threshold,
      invested: line.invested,
      start: line.start,
      employeePf: line.employeePf,
      loan: line.loan,
      bonusSplit,
      rev: line.rev,
      etds: profile?.etds ?? false,
      dept: departmentsText(depts),
    }
    // few lines have any of these: to lay them all into each of thousands takes ten times as long
    if (fundSplit) view.fundSplit = fundSplit
    if (attendance) view.attendance = attendance
    if (arrears) view.arrears = arrears
    if (recovery) view.recovery = recovery
    if (overpaid) view.overpaid = overpaid
    if (festival && !bonusSplit.fest) view.festival = festival
    if (part) view.part = part
    if (raised) view.raised = raised
    if (incentive) view.incentive = incentive
    if (net !== undefined) view.net = net
    if (left) view.left = left
    return view
  }
}
