/*
 * Builds a year's payroll figures from saved lines rather than from today's profiles. The runs are
 * read first, only to learn which have files, and their ids are then matched against each line as
 * it becomes a row. `only` narrows the runs and rows, while the challans are looked up for the
 * whole year.
 */
import { monthLater } from '../../../model/dates'
import type { PayYear } from '../../../model/payroll/pay-year'
import { advanceIn, apartIn } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import { challansOf } from '../documents/challans'
import { Profiles } from '../profiles/profile-records'
import { seenProfile, seenProfiles } from '../profiles/seen-profiles'
import { Runs } from './month-records'
import { countedLines } from './runs'
import { filesOf } from './salary-month'

/** All that was paid in the income year that begins with this July or in some of its months, or what one person was. */
export function payYear(call: ReadCall, july: string, { profile, only, brief }: Asked): PayYear {
  // Both months belong to the year: 2025-07 gives 2026-06 as its last.
  const year = { from: july, to: monthLater(july, 11) }
  // An empty `only` is still truthy, so it doesn't fall back to the whole year.
  const months = only ? { in: only } : year
  const withFiles = new Set(
    call
      .records(Runs)
      .find({ month: months })
      .flatMap(run => (filesOf(call, run).length ? run.id : [])),
  )
  // `brief` goes before `profile`: the rows are still that one person's, but no profile comes
  // along.
  return {
    fy: july,
    rows: countedLines(call)
      .find({ month: months, ...(profile && { profile }) })
      .map(line => ({
        ...{ id: line.profile, m: line.month, name: line.name, tin: line.tinShown, total: line.total },
        ...{ tax: line.tax, employeePf: line.employeePf, loan: line.loan, amounts: line.amounts },
        ...{ advance: advanceIn(line), apart: apartIn(line) },
        ...(line.overpaid?.months && { overpaid: line.overpaid.months }),
        ...(withFiles.has(line.run) && { file: true }),
      })),
    emps: brief
      ? []
      : profile
        ? [seenProfile(call, call.records(Profiles).need(profile))]
        : seenProfiles(call),
    ch: challansOf(call, year),
  }
}

interface Asked {
  profile?: string | undefined
  only?: string[] | undefined
  /** without profiles, for whoever keeps them */
  brief?: boolean | undefined
}
