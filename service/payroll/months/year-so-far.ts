/*
 * Adds up pay and tax from the start of the income year to the month before the given one. The
 * sums are read once per payroll number, and the function handed back combines those that belong
 * to one person. Reads of everybody are kept until runs, lines or uncounted sheets change; a read
 * for one profile is made anew.
 */
import { monthLater } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { incomeOf } from '../../../model/payroll/pay-year'
import { fyStartMonth, type YearSoFar } from '../../../model/payroll/suggest-month-tds'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { everyone } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { paidUnder } from '../profiles/paid-under'
import { Lines, Runs, UncountedSheets } from './month-records'
import { countedLines } from './runs'

/** What people were paid in the months of the income year before this one; sheets that left them out paid them nothing. */
export function yearSoFar(call: ReadCall, month: string, only = '') {
  const paid = only ? readYear(call, month, paidUnder(call)(only)) : wholeYear(call, month)
  const idsOf = paidUnder(call)
  const profiles = allProfiles(call)
  const { byId } = everyone(call)
  return (profile: string, start: string): YearSoFar => {
    // One person can have been paid under several payroll numbers, and leaving one out would
    // understate both pay and tax.
    const all = idsOf(profile).map(paid.sumsOf)
    const apart = sumOf(all, one => one.apart)
    const lastDay = byId.get(profiles.get(profile)?.person ?? '')?.lastDay
    return {
      n: paid.sheetsSince(start),
      total: sumOf(all, one => one.total),
      tax: sumOf(all, one => one.tax),
      ...(apart && { apart }),
      ...(lastDay && { until: lastDay.slice(0, 7) }),
    }
  }
}

function wholeYear(call: ReadCall, month: string) {
  // Two months are held at most. With two there, the next call clears both and keeps just its own,
  // even if it was one of them.
  const known = keptYears(call)
  const found = known.get(month) ?? readYear(call, month)
  // whoever looks through ten years would keep all of them
  if (known.size > 1) known.clear()
  known.set(month, found)
  return found
}

const keptYears = keptWhile(
  [Runs, Lines, UncountedSheets],
  () => new Map<string, ReturnType<typeof readYear>>(),
)

function readYear(call: ReadCall, month: string, only?: string[]) {
  // With a year that starts in July, 2026-10 reads 2026-07 to 2026-09. In the year's first month
  // the end lies before the start, so nothing is found.
  const months = { from: fyStartMonth(month), to: monthLater(month, -1) }
  const sheets = call
    .records(Runs)
    .find({ month: months })
    .filter(({ status }) => status !== 'void')
  const paid = new Map(
    countedLines(call)
      .sums(['profile'], ['total', 'tax', ADVANCE, APART], {
        month: months,
        ...(only && { profile: { in: only } }),
      })
      .map(sums => [sums.profile, sums]),
  )
  // Counts sheets and not a person's lines, so months that left them out are included. Months
  // compare correctly as text, being year first.
  const sheetsSince = remembered((start: string) => sheets.filter(sheet => sheet.month >= start).length)
  // Somebody without counted lines gets zeros.
  function sumsOf(profile: string) {
    const { total = 0, tax = 0, [ADVANCE]: advance = 0, [APART]: apart = 0 } = paid.get(profile) ?? {}
    return { total: incomeOf({ total, advance, apart }), tax, apart }
  }
  return { sheetsSince, sumsOf }
}

/** Taxed with the pay that it is kept back from. */
const ADVANCE = 'bonusSplit.adv'
/** Taxed with the sheet that tells of it. */
const APART = 'paidApart.amount'
