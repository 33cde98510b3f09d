import { monthLater, monthYear, shortDate } from '../../../model/dates'
import { SEES_MONEY } from '../../../model/money/rights'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { usualSum } from '../../../model/payroll/graded-pay'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import { netPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { booksSoFar } from '../../money'
import { People } from '../../people'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { gratuityOf } from './approved-line'
import { daysOffLeft } from './days-off'
import { filledMonth } from './fill-month'
import { Runs } from './month-records'
import { stillOverpaid } from './overpaid'
import { isPaidOut } from './paid-out'
import { paidTooLong } from './paid-too-long'
import { owedNext, usualPart } from './pay-owed'
import { countedLines, currentRun } from './runs'
import { readKey, settledDays } from './settled-days'

/** What somebody who leaves earns, and what of it until their last day no salary sheet holds yet, or holds too much. */
export function finalPay(call: ReadCall, person: string, lastDay: string) {
  const profile = hasRight(call, DOES_SALARIES) && call.records(Profiles).first({ person })
  if (!profile) return []
  const pay = usualPay(call).on(profile, lastDay)
  if (!usualSum(pay)) return []
  const usual = `${formatTaka(usualSum(pay))} in a usual month, of it ${formatTaka(pay.basic)} basic`
  const months = monthsToPay(call, profile, lastDay)
  const last = lastPay(call, profile, months)
  // there may be no next sheet for them
  const owed = last ? '' : owedNext(call, profile)
  const known = [
    ...(owed ? [`${owed}, for earlier months`] : []),
    ...stillToSettle(call, profile, lastDay, last),
    ...daysOffLeft(call, profile, lastDay),
    usual,
  ]
  const tooMuch = paidBeyond(call, profile.id, lastDay)
  if (tooMuch)
    return [
      `${formatTaka(tooMuch)} too much on salary sheets, for days after ${shortDate(lastDay)}`,
      ...known,
    ]
  const [first] = months
  if (!first || !last) return known
  const since = months.length > 1 ? `from ${monthYear(first)} ` : ''
  const unpaid = `${formatTaka(last.net)} pay ${since}until ${shortDate(lastDay)}, not on a salary sheet yet`
  return [last.takenOff ? `${unpaid}, after ${last.takenOff}` : unpaid, ...known]
}

/** What the sheets of these months would pay, the last one with all that is settled with it. */
function lastPay(call: ReadCall, profile: Rec<StoredProfile>, months: string[]) {
  const month = months.at(-1)
  const [line] = month ? filledMonth(call, month, new Set([profile.id])) : []
  if (!line) return undefined
  const { inMonth } = usualPay(call)
  const before = sumOf(months.slice(0, -1), one => usualSum(inMonth(profile, one).amounts))
  const { attendance, recovery, tax, employeePf, loan } = line
  const takenOff = Object.entries({
    'for days off': attendance?.cut,
    'paid too much before': recovery?.amount,
    'of tax': Number(tax),
    'for the provident fund': Number(employeePf),
    'that they owe': Number(loan),
  }).flatMap(([what, amount]) => (amount ? `${formatTaka(amount)} ${what}` : []))
  return { net: before + netPay(line), takenOff: joinNames(takenOff), overpaid: line.overpaid?.amount ?? 0 }
}

/** What is theirs in the fund, and what they still have to give back after their last pay, unless the books say that. */
function stillToSettle(
  call: ReadCall,
  { id }: Rec<StoredProfile>,
  lastDay: string,
  last: ReturnType<typeof lastPay>,
) {
  const lines = countedLines(call).find({ profile: id })
  const fund = sumOf(lines, line => line.employeePf + line.amounts.pf - gratuityOf(call, line))
  const isInBooks = hasRight(call, SEES_MONEY) && booksSoFar(call).isOn
  const overpaid = stillOverpaid(call, monthLater(lastDay, 1))(id, Number.POSITIVE_INFINITY)
  const left = isInBooks ? 0 : (overpaid?.amount ?? 0) - (last?.overpaid ?? 0)
  return [
    ...(fund > 0 ? [`${formatTaka(fund)} in the provident fund, by their salary sheets`] : []),
    ...(left > 0 ? [`${formatTaka(left)} still to give back, paid too much for earlier months`] : []),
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

/** Sheets can be approved, and paid, before anybody knows of a last day. What they took off for days after it is no part of that. */
function paidBeyond(call: ReadCall, profile: string, lastDay: string) {
  const lines = countedLines(call).find({ profile, month: { from: lastDay.slice(0, 7) } })
  const paid = sumOf(lines, line => {
    const { left } = paidTooLong(call, line.month)(line)
    return left ? usualPart(line) - left.pay : 0
  })
  const takenOff = sumOf([...settledDays(lines)], ([key, { cut }]) => (readKey(key).day > lastDay ? cut : 0))
  return Math.max(0, Math.round(paid - takenOff))
}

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
