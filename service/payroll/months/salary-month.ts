import { monthLater } from '../../../model/dates'
import { departmentsText } from '../../../model/payroll/departments-text'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import type { SalaryMonth, SheetLine } from '../../../model/payroll/salary-month'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { depositTask } from '../../compliance'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames } from '../../people'
import { isImporting } from '../../time'
import { seenProfiles } from '../profiles/seen-profiles'
import { otherFestival } from './festival-note'
import { filledMonth } from './fill-month'
import { Runs, type StoredLine, type StoredRun } from './month-records'
import { paidTooLong } from './paid-too-long'
import { runView } from './run-view'
import { isOpenRun, linesOf, runsOf } from './runs'
import { yearSoFar } from './year-so-far'

/** A month's sheet: as it was saved, else filled in. */
export function salaryMonth(call: ReadCall, month: string): SalaryMonth {
  const runs = runsOf(call, month)
  const run = runs.find(({ status }) => status !== 'void')
  const emps = seenProfiles(call)
  const profiles = new Map(emps.map(profile => [profile.id, profile]))
  const stored = run ? linesOf(call, run.id) : []
  const shown = run ?? runs.at(-1)
  const task = depositTask(call, month)
  if (!run && isImporting(call))
    refuse('Attendance is being imported, and pay counts its days. Try again once it is all there.')
  const leftOf = run && isOpenRun(run) ? paidTooLong(call, month) : () => ({})
  const lines = run
    ? stored.map(line => ({ ...lineView(line, profiles.get(line.profile)), ...leftOf(line) }))
    : filledMonth(call, month)
  const gap = gapBefore(call, month, lines)
  const soFar = yearSoFar(call, month)
  const starts = new Map(lines.map(({ id, start }) => [id, start]))
  return {
    fy: fyStartMonth(month),
    hist: Object.fromEntries(emps.map(({ id, start }) => [id, soFar(id, starts.get(id) ?? start)])),
    lines,
    ...(gap && { gap }),
    ...(run && isOpenRun(run) && { missing: missingLines(call, run, stored, emps) }),
    emps,
    files: filesOf(call, run),
    saved: Boolean(run),
    festival: otherFestival(call, month),
    ...(!run && { from: true, filledAt: call.now.toISOString() }),
    ...(shown && { run: runView(call, shown, stored, runs) }),
    ...(task && { task }),
    depts: [...departmentNames(call)].map(([id, name]) => ({ id, name })),
  }
}

/** Without a sheet of it, what was withheld in a month isn't known, and its tax is withheld now. */
function gapBefore(call: ReadCall, month: string, lines: Pick<SheetLine, 'start' | 'tax'>[]) {
  const taxed = lines.filter(({ tax }) => Number(tax))
  const july = fyStartMonth(month)
  const saved = new Set(
    call
      .records(Runs)
      .find({ month: { from: july, to: month } })
      .flatMap(run => (run.status === 'void' ? [] : run.month)),
  )
  for (let earlier = july; earlier < month; earlier = monthLater(earlier, 1))
    if (!saved.has(earlier) && taxed.some(({ start }) => start <= earlier)) return earlier
  return undefined
}

/** Those whom nobody put on a sheet yet, as it would pay them. */
function missingLines(call: ReadCall, { month }: StoredRun, lines: StoredLine[], emps: PayProfile[]) {
  const paid = new Set(lines.map(({ profile }) => profile))
  const others = new Set(emps.flatMap(({ id, status }) => (status === 'Active' && !paid.has(id) ? id : [])))
  return others.size ? filledMonth(call, month, others) : []
}

/** Not once somebody took them out of Documents, or the pay was changed. */
export function filesOf(call: ReadCall, run?: StoredRun) {
  const { document = '', at = '', isOutdated } = run?.files ?? {}
  const isThere = !isOutdated && call.records(Documents).get(document)?.status === 'filed'
  return isThere ? [{ id: document, at }] : []
}

function lineView(
  line: Rec<StoredLine>,
  profile?: Pick<PayProfile, 'name' | 'etds' | 'dept' | 'tin'>,
): SheetLine {
  const { alloc = profile?.dept.alloc, festival, net } = line
  // whoever approves it reads who is paid, as they are called by now
  const name = (!line.before && net === undefined && profile?.name) || line.name
  const { amounts, tax, comment, threshold, invested, start, employeePf, loan, bonusSplit, rev } = line
  return {
    ...{ id: line.profile, name, tin: line.tinShown || (profile?.tin ?? ''), amounts, tax, comment },
    ...{ threshold, invested, start, employeePf, loan, bonusSplit, rev },
    etds: profile?.etds ?? false,
    dept: departmentsText(alloc ?? []),
    ...(line.fundSplit && { fundSplit: line.fundSplit }),
    ...(line.attendance && { attendance: line.attendance }),
    ...(line.arrears && { arrears: line.arrears }),
    ...(line.recovery && { recovery: line.recovery }),
    ...(festival && !bonusSplit.fest && { festival }),
    ...(line.part && { part: line.part }),
    ...(line.raised && { raised: line.raised }),
    ...(net !== undefined && { net }),
  }
}
