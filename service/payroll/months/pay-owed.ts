import { monthStart, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { SheetLine } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import type { StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { Runs } from './month-records'

/** For how many months a change of pay is dated back at most. */
const MONTHS_BACK = 12

/**
 * What earlier months would have paid more or less, had one known of each grade what is known now. Each sheet settles what
 * was known when it was filled; once it is voided, that is owed again.
 */
export function payOwed(call: ReadCall, month: string) {
  const { inMonth, changedFrom } = usualPay(call)
  const from = monthStart(`${month}-01`, -MONTHS_BACK).slice(0, 7)
  const to = monthStart(`${month}-01`, -1).slice(0, 7)
  const earlier = call
    .records(Runs)
    .find({ month: { from, to } }, { by: 'month' })
    .filter(({ status }) => status !== 'void')
  const settledAt = earlier.at(-1)?.filledAt

  return (profile: StoredProfile): Pick<SheetLine, 'arr' | 'rec'> => {
    const since = settledAt && changedFrom(profile.person, settledAt)
    if (!since) return {}
    const sum = (paid: string, knownAt?: string) => sumOf(Object.values(inMonth(profile, paid, knownAt).a))
    const owed = sumOf(
      earlier.filter(run => run.month >= since.slice(0, 7)),
      run => sum(run.month) - sum(run.month, settledAt),
    )
    if (!owed) return {}
    const amount = Math.abs(owed)
    return owed > 0
      ? { arr: { amount, text: `${formatTaka(amount)} owed since ${shortDate(since)}` } }
      : { rec: { amount, text: `${formatTaka(amount)} paid too much since ${shortDate(since)}` } }
  }
}
