/*
 * Works out what a month's sheet shows beside its lines, and stores nothing. Most of it depends on
 * whether the run is open: only then are approvers looked up and questions raised, so a locked or
 * voided run has no blockers and can't be approved. The view takes its rights and blockers from
 * the two functions below it, which judge the caller and the lines separately.
 */
import { monthEnd } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import type { PayrollRun, RunBlocker, RunRights } from '../../../model/payroll/payroll-run'
import { cashPay, netPay, typedTaka } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { accruedSalaries } from '../../money'
import { departmentNames, everyone } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { costAllocation } from '../profiles/cost-allocation'
import { likelyColleagues } from '../profiles/same-person'
import { staffIds } from '../profiles/staff-ids'
import { isOwner } from '../rights'
import { payrollSettings } from '../settings'
import { approversOf } from './approvers'
import type { StoredLine, StoredRun } from './month-records'
import { lessThanHad } from './overpaid'
import { isOpenRun, linesOf } from './runs'

/** Where a month stands, and what the caller may do about it. */
export function runView(
  call: ReadCall,
  run: Rec<StoredRun>,
  lines: Rec<StoredLine>[],
  runs: Rec<StoredRun>[],
): PayrollRun {
  const { nameOf } = everyone(call)
  const { status, approved, reopened, voided } = run
  // False for a run that isn't open, and the spread below then leaves the field out.
  const accrued = isOpenRun(run) && accruedSalaries(call, run.month)
  const less = isOpenRun(run) ? lessThanHad(run, lines) : []
  // Totals cover just the lines handed in. Where all runs of a month were voided, the caller hands
  // in none, so they are zero and the old amounts show only under `voids`.
  return {
    ...{ status, run: run.run, seq: run.changedIn, version: run.version },
    can: runRights(call, run),
    blockers: isOpenRun(run) ? blockersOf(call, run.month, lines) : [],
    ...(accrued && { accrued }),
    ...(less.length && { less }),
    fundsKind: payrollSettings.get(call).fund,
    totals: {
      people: lines.length,
      gross: sumOf(lines, ({ total }) => total),
      cash: sumOf(lines, cashPay),
      tax: sumOf(lines, ({ tax }) => tax),
      net: sumOf(lines, netPay),
      pfe: sumOf(lines, ({ employeePf }) => employeePf),
      loan: sumOf(lines, ({ loan }) => loan),
    },
    depts: [...departmentNames(call)].map(([id, name]) => ({ id, name })),
    ...(approved && {
      ...{ approvedBy: nameOf(approved.by), approvedAt: approved.at, selfApproved: approved.alone },
    }),
    ...(reopened && {
      ...{ reopenedBy: nameOf(reopened.by), reopenedAt: reopened.at, reopenReason: reopened.why },
    }),
    ...(voided && { voidedBy: nameOf(voided.by), voidedAt: voided.at, voidReason: voided.why }),
    voids: runs.flatMap(one => {
      // An empty array adds no entry, so a run that still stands is passed over.
      if (!one.voided) return []
      const { by, at, why } = one.voided
      // These lines are read by the voided run's own id, as `lines` may belong to the run that
      // replaced it.
      return {
        ...{ run: one.run, reason: why, by: nameOf(by), at },
        lines: linesOf(call, one.id).map(({ name, total, tax }) => ({ name, total, tax })),
      }
    }),
  }
}

/**
 * Who may approve is read off the approvers' list: the caller is on it or isn't. Reopening needs
 * an approved run, while voiding is for owners in any status but void.
 */
export function runRights(call: ReadCall, run: StoredRun): RunRights {
  const isOpen = isOpenRun(run)
  const approvers = isOpen ? approversOf(call, run) : []
  const others = approvers.filter(id => id !== call.me.id)
  // Taking the caller out shortens the list only if they were on it: of two approvers with the
  // caller among them, 1 < 2 allows it; without them, 2 < 2 doesn't. A run that isn't open
  // compares 0 with 0, so nobody is allowed.
  const allowed = others.length < approvers.length
  const names = joinNames(others.slice(0, 3).map(everyone(call).nameOf), 'or')
  return {
    allowed,
    why: isOpen && !allowed ? `You had a hand in this month, so somebody else approves it: ${names}.` : '',
    others: names,
    self: allowed && run.preparedBy.includes(call.me.id),
    ask: others.length > 0,
    reopen: run.status === 'approved',
    void: run.status !== 'void' && isOwner(call),
  }
}

/** What the accounts must know before a month is locked. */
export function blockersOf(call: ReadCall, month: string, lines: StoredLine[]): RunBlocker[] {
  // A fund set here answers for all lines, so no line is then asked for its own split.
  const { fund } = payrollSettings.get(call)
  const profiles = allProfiles(call)
  // Costs are checked as of the month's last day.
  const last = monthEnd(`${month}-01`)
  const alike = likelyColleagues(
    call,
    lines.map(({ profile }) => profiles.get(profile)),
  )
  // Here `isOpen` means that a question about the line is open, not that the run is.
  const asked = (kind: RunBlocker['kind'], isOpen: (line: StoredLine) => boolean): RunBlocker[] =>
    lines.filter(isOpen).map(({ profile, name }) => ({ kind, emp: profile, name }))
  // One line may come up under several kinds. A bonus must equal the sum of its split exactly,
  // without any allowance for rounding.
  return [
    ...lines.flatMap(({ profile, name }): RunBlocker[] => {
      const colleagues = alike.get(profile)?.map(({ person: { id, name, jobTitle }, alike }) => {
        // This `name` is the colleague's and hides the line's. A missing job title or staff id is
        // filtered out, so no separator is left dangling.
        const known = [name, `same ${joinNames(alike)}`, jobTitle, staffIds(call).get(id)]
        return { id, name: known.filter(Boolean).join(' · ') }
      })
      return colleagues ? [{ kind: 'person', emp: profile, name, colleagues }] : []
    }),
    ...asked(
      'bonus',
      ({ amounts, bonusSplit }) => amounts.bonus !== sumOf(Object.values(bonusSplit), typedTaka),
    ),
    ...asked('funds', ({ amounts, fundSplit }) => amounts.pf > 0 && !fundSplit && !fund),
    ...lines.flatMap(({ profile, name }): RunBlocker[] => {
      // A line whose profile isn't found is blocked as well, just without a `dept` to show.
      const known = profiles.get(profile)
      if (known && costAllocation(call, known, last).ok) return []
      return [{ kind: 'dept', emp: profile, name, ...(known && { dept: costAllocation(call, known) }) }]
    }),
  ]
}
