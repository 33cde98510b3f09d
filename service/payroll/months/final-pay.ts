import { monthLater, monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { usualSum } from '../../../model/payroll/graded-pay'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { People } from '../../people'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { daysOffLeft } from './days-off'
import { Runs } from './month-records'
import { isPaidOut } from './paid-out'
import { paidTooLong } from './paid-too-long'
import { owedNext, usualPart } from './pay-owed'
import { countedLines, currentRun } from './runs'

/** What somebody who leaves earns, and what of it until their last day no salary sheet holds yet, or holds too much. */
export function finalPay(call: ReadCall, person: string, lastDay: string) {
  const profile = hasRight(call, DOES_SALARIES) && call.records(Profiles).first({ person })
  if (!profile) return []
  const { on, inMonth } = usualPay(call)
  const pay = on(profile, lastDay)
  if (!usualSum(pay)) return []
  const usual = `${formatTaka(usualSum(pay))} in a usual month, of it ${formatTaka(pay.basic)} basic`
  // there may be no next sheet for them
  const owed = owedNext(call, profile)
  const known = [
    ...(owed ? [`${owed}, for earlier months`] : []),
    ...daysOffLeft(call, profile, lastDay),
    usual,
  ]
  const tooMuch = paidBeyond(call, profile.id, lastDay)
  if (tooMuch)
    return [
      `${formatTaka(tooMuch)} too much on salary sheets, for days after ${shortDate(lastDay)}`,
      ...known,
    ]
  const months = monthsToPay(call, profile, lastDay)
  const [first] = months
  if (!first) return known
  const unpaid = sumOf(months, month => usualSum(inMonth(profile, month).amounts))
  const since = months.length > 1 ? `from ${monthYear(first)} ` : ''
  return [
    `${formatTaka(unpaid)} pay ${since}until ${shortDate(lastDay)}, not on a salary sheet yet`,
    ...known,
  ]
}

/** Whether somebody who left is still to get some of it. */
export function owesPay(call: ReadCall, person: string) {
  const profile = call.records(Profiles).first({ person })
  if (!profile) return false
  const { lastDay } = call.records(People).need(person)
  if (usualSum(usualPay(call).on(profile, lastDay)) && monthsToPay(call, profile, lastDay).length) return true
  const last = countedLines(call).first({ profile: profile.id }, { by: 'month', down: true })?.month
  return Boolean(last && (currentRun(call, last)?.status !== 'approved' || !isPaidOut(call, last)))
}

/** Sheets can be approved, and paid, before anybody knows of a last day. */
const paidBeyond = (call: ReadCall, profile: string, lastDay: string) =>
  sumOf(countedLines(call).find({ profile, month: { from: lastDay.slice(0, 7) } }), line => {
    const { left } = paidTooLong(call, line.month)(line)
    return left ? usualPart(line) - left.pay : 0
  })

/** After the last sheet they are on; one that was made without them left them out on purpose. */
function monthsToPay(call: ReadCall, { id, person }: Rec<StoredProfile>, lastDay: string) {
  const last = countedLines(call).first({ profile: id }, { by: 'month', down: true })
  const from = last?.month ?? call.records(People).need(person).startDate.slice(0, 7)
  const to = lastDay.slice(0, 7)
  const made = call
    .records(Runs)
    .find({ month: { from, to } })
    .flatMap(({ month, status }) => (status === 'void' ? [] : month))
  // only who joined since the last sheet was made is on none because it's too early
  if (!last && (made.length || !call.records(Runs).first({ month: { to: from } }))) return []
  const months: string[] = []
  for (let month = from; month <= to; month = monthLater(month, 1))
    if (!made.includes(month)) months.push(month)
  return months
}
