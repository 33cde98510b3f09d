import { monthEnd } from '../../../model/dates'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { SheetLine } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import { maternityDays } from '../../time'
import type { StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'

/** By law a day of maternity leave is paid with this part of the wages of the month before it. */
const OF_MONTH = 26

/** Who is on maternity leave in a month, and what the law gives for these days beyond the usual pay on the sheet. */
export function maternityPay(call: ReadCall, month: string) {
  const last = monthEnd(`${month}-01`)
  const leave = maternityDays(call, `${month}-01`, last)
  const { on } = usualPay(call)
  return (profile: StoredProfile): SheetLine['maternity'] => {
    const theirs = leave.get(profile.person)
    if (!theirs) return undefined
    const { start, first, days, byLaw } = theirs
    const [wages, paid] = [start, first].map(day => usualSum(on(profile, day))) as [number, number]
    const more = Math.round((wages * byLaw) / OF_MONTH - (paid * byLaw) / Number(last.slice(8)))
    return { days, more: Math.max(0, more) }
  }
}
