/*
 * Adds up what salaries came to, by month in `paidMonths` and by person over all the given months
 * in `paidPeople`. Both take the same four sums from `countedLines` and then add what sums can't
 * tell: approval and files for a month, name and numbers for a person. People come in portions of
 * `AT_ONCE`, and `from` is the place in the summed list where a portion begins.
 */
import type { PaidMonth, PaidPeople } from '../../../model/payroll/paid'
import type { ReadCall } from '../../kernel/call'
import { restOf } from '../parts'
import { allProfiles } from '../profiles/all-profiles'
import { shownNumbers } from '../profiles/numbers'
import { approvedVersions } from './approved-salaries'
import { Runs } from './month-records'
import { countedLines } from './runs'
import { filesOf } from './salary-month'

/** What these months came to, without those that nobody saved. */
export function paidMonths(call: ReadCall, months: string[]): PaidMonth[] {
  const where = { month: { in: months } }
  const lines = countedLines(call)
  const people = new Map(lines.totals(['month'], { where }).map(({ month, count }) => [month, count]))
  const approved = approvedVersions(call)
  // A voided run keeps its record beside the one that follows it, so its files are passed over
  // here.
  const withFiles = new Set(
    call
      .records(Runs)
      .find(where)
      .flatMap(run => (run.status !== 'void' && filesOf(call, run).length ? run.month : [])),
  )
  return lines
    .sums(['month'], SUMS, where)
    .map(({ month, total, tax, [ADVANCE]: advance, [APART]: apart }) => ({
      ...{ m: month, people: people.get(month) ?? 0, total, tax, advance, apart },
      ...(approved.has(month) && { approved: true }),
      ...(withFiles.has(month) && { file: true }),
    }))
}

/** What everybody was paid in them together, from a place in the list on. */
export function paidPeople(call: ReadCall, months: string[], from: number): PaidPeople {
  const month = { in: months }
  const all = countedLines(call).sums(['profile'], SUMS, { month })
  const these = all.slice(from, from + AT_ONCE)
  const lines = countedLines(call).find({ profile: { in: these.map(({ profile }) => profile) }, month })
  // Somebody has a line for each month they were paid in; the last one found overwrites the others
  // and gives the name and TIN shown.
  const lineOf = new Map(lines.map(line => [line.profile, line]))
  const profiles = allProfiles(call)
  const numbersOf = shownNumbers(call)
  const rest = from ? [] : restOf(all.length, AT_ONCE)
  return {
    people: these.map(({ profile: id, total, tax, [ADVANCE]: advance, [APART]: apart }) => {
      const { name = '', tinShown = '' } = lineOf.get(id) ?? {}
      const profile = profiles.get(id)
      return {
        ...{ id, name, tin: tinShown || (profile ? numbersOf(profile).tin : '') },
        ...{ etds: profile?.etds ?? false, total, tax, advance, apart },
      }
    }),
    ...(rest.length && { rest }),
  }
}

/**
 * These paths have to match the `columns` of `Lines`, and are also the keys under which `sums`
 * returns its results.
 */
const ADVANCE = 'bonusSplit.adv'
const APART = 'paidApart.amount'
const SUMS: ('total' | 'tax' | typeof ADVANCE | typeof APART)[] = ['total', 'tax', ADVANCE, APART]
/** Each of them is looked up in every month. */
const AT_ONCE = 1000
