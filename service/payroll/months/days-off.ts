import { addDays, dayOfMoment, monthEnd, monthLater } from '../../../model/dates'
import { DAYS_A_MONTH } from '../../../model/payroll/days-a-month'
import type { PayHead } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import { deductedDays } from '../../time'
import { currentRun } from './runs'

/** What days on which somebody wasn't there cost them: never more than the basic of the month. */
export const cutFor = (
  days: number,
  { amounts, basic }: { amounts: Record<PayHead, number>; basic: number },
) => Math.min(amounts.basic, Math.round((basic / DAYS_A_MONTH) * days))

/** The days that attendance takes off these people's pay with a month's sheet. */
export const daysOffIn = (call: ReadCall, month: string, people: string[]) =>
  deductedDays(call, firstUncounted(call, month), lastCounted(call, month), people)

/** Before a festival, salaries are paid before the month is over: what its last days cost goes with the next. */
function firstUncounted(call: ReadCall, month: string) {
  const first = `${month}-01`
  const before = currentRun(call, monthLater(first, -1))
  const next = before && addDays(dayOfMoment(before.filledAt), 1)
  return next && next < first ? next : first
}

/** Also for who is added to a sheet later: the next month begins where it was made. */
function lastCounted(call: ReadCall, month: string) {
  const last = monthEnd(`${month}-01`)
  const made = dayOfMoment(currentRun(call, month)?.filledAt ?? '')
  return made && made < last ? made : last
}
