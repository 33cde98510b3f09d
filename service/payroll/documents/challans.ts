/*
 * Tells for a range of months where the salary tax was deposited, and saves what people type about
 * it. Typed challans are laid over those found in the books. Saving cleans and checks the whole
 * list, compares it with what the sender last saw, writes, and then reads the years concerned
 * anew.
 */
import { monthYear, todayBd } from '../../../model/dates'
import {
  challanText,
  checkChallans,
  cleanChallan,
  NO_CHALLAN,
} from '../../../model/payroll/documents/challans'
import type { Challan, ChallanChange } from '../../../model/payroll/pay-year'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { salaryTaxDeposits } from '../../money'
import { Challans, typedChallans } from './challan-records'

/** As typed here, else as the payment stands in the books: nobody types it twice. */
export function challansOf(call: ReadCall, months: { from: string; to: string }): Record<string, Challan> {
  const typed = typedChallans(call, months).map(({ month, no, date }) => [month, { no, date }])
  // The later spread wins where a month is in both. typedChallans leaves out emptied records, so
  // emptying one lets the payment from the books show again.
  return { ...salaryTaxDeposits(call, months), ...Object.fromEntries(typed) }
}

export function saveChallans(call: ChangeCall, typed: ChallanChange[]) {
  const changes = typed.map(change => ({ m: change.m, ...cleanChallan(change) }))
  const problem = checkChallans(changes, todayBd(call.now))
  if (problem) refuse(problem)
  // The whole list is compared before the first record is written, so one stale month stops the
  // save before anything changes.
  for (const { m, was } of typed) checkChallanSeen(call, m, was)
  // The month is the id too, so typing it again replaces the record instead of adding a second.
  for (const { m, no, date } of changes) call.records(Challans).put({ id: m, month: m, no, date })
  // Months of the same financial year are answered once: a start of 2026-07 gives the range up to
  // 2027-06.
  const years = [...new Set(changes.map(({ m }) => fyStartMonth(m)))]
  return {
    ch: Object.fromEntries(
      years.map(july => [july, challansOf(call, { from: july, to: `${Number(july.slice(0, 4)) + 1}-06` })]),
    ),
  }
}

/**
 * Compares with the merged view, so a new payment in the books counts as a change too. A sender
 * who leaves out was skips the comparison.
 */
function checkChallanSeen(call: ReadCall, month: string, seen: Challan | undefined) {
  const now = challansOf(call, { from: month, to: month })[month] ?? NO_CHALLAN
  if (seen && (seen.no !== now.no || seen.date !== now.date))
    refuse(
      `Somebody else changed where the tax of ${monthYear(month)} was deposited: it says ${challanText(now) || 'nothing'} now. Open this again to go on from there.`,
      'stale',
    )
}
