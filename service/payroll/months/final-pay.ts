import { monthLater, monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { usualSum } from '../../../model/payroll/graded-pay'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import { netPay } from '../../../model/payroll/salary-line'
import type { PayNote, SheetLine } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { booksSoFar } from '../../money'
import { People } from '../../people'
import { backSince } from '../profiles/back-since'
import { paidUnder } from '../profiles/paid-under'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { gratuityOf } from './approved-line'
import { daysLeftInWords, daysOffLeft } from './days-off'
import { filledMonth } from './fill-month'
import { loanLeft } from './loan-due'
import { Runs, type StoredLine } from './month-records'
import { stillOverpaid } from './overpaid'
import { isPaidOut } from './paid-out'
import { paidTooLong } from './paid-too-long'
import { nextOwed, payOwed, usualPart } from './pay-owed'
import { countedLines, currentRun } from './runs'
import { readKey, settledDays } from './settled-days'

/** What somebody who leaves earns, and what of it until their last day no salary sheet holds yet, or holds too much. */
export function finalPay(call: ReadCall, person: string, lastDay: string) {
  const profile = hasRight(call, DOES_SALARIES) && call.records(Profiles).first({ person })
  if (!profile) return []
  const pay = usualPay(call).on(profile, lastDay)
  if (!usualSum(pay)) return stillToSettle(call, profile, lastDay)
  const usual = `${formatTaka(usualSum(pay))} in a usual month, of it ${formatTaka(pay.basic)} basic`
  const months = monthsToPay(call, profile, lastDay)
  const last = lastPay(call, profile, months)
  // there may be no next sheet for them
  const daysLeft = daysOffLeft(call, profile, lastDay)
  const { arrears, recovery } = last ? {} : nextOwed(call, profile, daysLeft)
  const owed = arrears ?? recovery
  const known = [
    ...(owed ? [`${owed.text}, for earlier months`] : []),
    ...(last?.open ? [`${formatTaka(last.open)} still to give back, paid too much for earlier months`] : []),
    ...stillToSettle(call, profile, lastDay, last),
    ...(daysLeft ? daysLeftInWords(daysLeft) : []),
    usual,
  ]
  const tooMuch = paidBeyond(call, profile.id, lastDay, owed?.months)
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

/** What the sheets of these months would pay: the first one settles what is open of those before. */
function lastPay(call: ReadCall, profile: Rec<StoredProfile>, months: string[]) {
  const only = new Set([profile.id])
  const [first] = months
  if (!first) return undefined
  let open = payOwed(call, first)(profile, Number.POSITIVE_INFINITY).recovery?.amount ?? 0
  const lines = months.flatMap(month =>
    filledMonth(call, month, only).map(filled => {
      const line = month === first ? filled : withoutEarlier(filled, month, open)
      open -= line.recovery?.amount ?? 0
      return line
    }),
  )
  if (!lines.length) return undefined
  const overpaid = sumOf(lines, line => line.overpaid?.amount ?? 0)
  const instalments = sumOf(lines, ({ loan }) => Number(loan)) - overpaid
  const { left } = loanLeft(call, profile)
  // each sheet alone would keep back the last part of it
  const loan = left > 0 ? Math.min(instalments, left) : instalments
  const loanBack = sumOf(lines, line => line.loanBack?.amount ?? 0)
  const fund = sumOf(lines, line => fundShare(call, line))
  const takenOff = Object.entries({
    'for days off': sumOf(lines, ({ attendance }) => attendance?.cut ?? 0),
    'paid too much before': sumOf(lines, ({ recovery }) => recovery?.amount ?? 0),
    'of tax': sumOf(lines, ({ tax }) => Number(tax)),
    'for the provident fund': sumOf(lines, ({ employeePf }) => Number(employeePf)),
    'that they owe': loan + overpaid,
  }).flatMap(([what, amount]) => (amount ? `${formatTaka(amount)} ${what}` : []))
  const net = sumOf(lines, netPay) + instalments - loan
  return { net, takenOff: joinNames(takenOff), overpaid, loan: loan - loanBack, fund, open }
}

/** A line as it will be once the sheet before it has settled what is `open` of earlier months, but for what is still too much. */
function withoutEarlier(
  { arrears, recovery, overpaid, loanBack, attendance, ...line }: SheetLine,
  month: string,
  open: number,
): SheetLine {
  const stillTaken = recovery && { ...recovery, amount: Math.min(recovery.amount, open) }
  const cuts = Object.entries(attendance?.each ?? {}).flatMap(([day, { cut }]) => (day < month ? cut : []))
  const [off, taken] = [cuts, cuts.filter(cut => cut > 0)].map(some => Math.round(sumOf(some, Number)))
  const { amounts } = line
  return {
    ...line,
    amounts: {
      ...amounts,
      basic: Number(amounts.basic) + (recovery?.amount ?? 0) - (stillTaken?.amount ?? 0) + (off ?? 0),
      bonus: Number(amounts.bonus) - (arrears?.amount ?? 0) - (loanBack?.amount ?? 0),
    },
    loan: Number(line.loan) - (overpaid?.amount ?? 0),
    ...(stillTaken && { recovery: stillTaken }),
    ...(attendance && { attendance: { ...attendance, cut: attendance.cut - (taken ?? 0) } }),
  }
}

/** What is theirs in the fund, and what they still have to give back, both after their last pay. */
function stillToSettle(
  call: ReadCall,
  profile: Rec<StoredProfile>,
  lastDay: string,
  last?: ReturnType<typeof lastPay>,
) {
  const { id, person } = profile
  const back = backSince(call, lastDay.slice(0, 7))(person)
  const lines = paidUnder(call)(id).flatMap(one =>
    countedLines(call).find({ profile: one, month: { from: back } }),
  )
  const fund = sumOf(lines, line => fundShare(call, line)) + (last?.fund ?? 0)
  const overpaid = stillOverpaid(call, monthLater(lastDay, 1))(id, Number.POSITIVE_INFINITY)
  const { left, ofBefore } = loanLeft(call, profile)
  const loan = left - (last?.loan ?? 0)
  const owed = [
    [loan, 'of what they were lent'],
    [(overpaid?.amount ?? 0) - (last?.overpaid ?? 0), 'paid too much for earlier months'],
  ] as const
  return [
    ...(fund > 0
      ? [
          `${formatTaka(fund)} in the provident fund, by their salary sheets${last?.fund ? ' and last pay' : ''}`,
        ]
      : []),
    ...(loan < 0 ? [`${formatTaka(-loan)} kept back beyond what they were lent`] : []),
    // without the books, only the checklist of that time tells what was given back
    ...(ofBefore && booksSoFar(call).isOn ? [ofBefore] : []),
    ...owed.flatMap(([left, why]) => (left > 0 ? `${formatTaka(left)} still to give back, ${why}` : [])),
  ]
}

const fundShare = (call: ReadCall, { employeePf, amounts, ...line }: SheetLine | StoredLine) => {
  const pf = Number(amounts.pf)
  return Number(employeePf) + pf - gratuityOf(call, { ...line, amounts: { pf } })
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

/**
 * Sheets can be approved, and paid, before anybody knows of a last day. What they took off for days after it is no part of that,
 * nor are months that are `settled` as a whole, as their pay changed as well.
 */
function paidBeyond(call: ReadCall, profile: string, lastDay: string, settled: PayNote['months'] = {}) {
  const lines = countedLines(call)
    .find({ profile, month: { from: lastDay.slice(0, 7) } })
    .filter(({ month }) => !settled[month])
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
