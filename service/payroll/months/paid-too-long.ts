import { monthEnd } from '../../../model/dates'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { SheetLine } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { usualPay } from '../profiles/usual-pay'
import type { StoredLine } from './month-records'
import { ROUNDED, usualPart } from './pay-owed'

/** Tells of lines that were saved before it was known that somebody leaves: nobody would take those days off. */
export function paidTooLong(call: ReadCall, month: string) {
  const { inMonth } = usualPay(call)
  const { byId } = everyone(call)
  const profiles = allProfiles(call)
  const last = monthEnd(`${month}-01`)
  return (line: StoredLine): Pick<SheetLine, 'left'> => {
    const profile = profiles.get(line.profile)
    const day = byId.get(profile?.person ?? '')?.lastDay
    if (!profile || !day || day >= last) return {}
    const pay = usualSum(inMonth(profile, month).amounts)
    return usualPart(line) > pay + ROUNDED ? { left: { day, pay } } : {}
  }
}
