/*
 * Compares what a saved line pays with what the person's days in that month come to now, and gives
 * the day and the pay due where the line is higher. `paidTooLong` reads what the month needs once
 * and returns the function that judges single lines.
 */
import { monthEnd } from '../../../model/dates'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { SheetLine } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { usualPay } from '../profiles/usual-pay'
import type { StoredLine } from './month-records'
import { ROUNDED, usualPart } from './pay-owed'
import { currentRun } from './runs'

/**
 * Tells of lines that were saved before it was known that somebody leaves, or began only later: nobody would take those days
 * off.
 */
export function paidTooLong(call: ReadCall, month: string) {
  const { inMonth, stays } = usualPay(call)
  const { byId } = everyone(call)
  const profiles = allProfiles(call)
  const last = monthEnd(`${month}-01`)
  const madeAt = currentRun(call, month)?.filledAt ?? ''
  return (line: StoredLine): Pick<SheetLine, 'left' | 'began'> => {
    const profile = profiles.get(line.profile)
    const { lastDay = '', startDate = '' } = byId.get(profile?.person ?? '') ?? {}
    // Days are compared as text: a last day on the month's end is no early leaving, and an empty
    // one counts as not left.
    const hasLeft = lastDay && lastDay < last
    if (!profile || !(hasLeft || stays.movedFrom(profile.person, month, madeAt))) return {}
    const pay = usualSum(inMonth(profile, month).amounts)
    // A line of 50,000 against 36,000 is told; a difference of up to `ROUNDED` is not.
    if (usualPart(line) <= pay + ROUNDED) return {}
    return hasLeft ? { left: { day: lastDay, pay } } : { began: { day: startDate, pay } }
  }
}
