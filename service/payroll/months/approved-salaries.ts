import { sumOf } from '../../../model/numbers'
import { cashPay, netPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import { Profiles } from '../profiles/profile-records'
import { Runs, type StoredLine } from './month-records'
import { currentRun, linesOf } from './runs'

/** Somebody has prepared this month here by now, or an earlier one, approved or not. */
export const keepsSalaries = (call: ReadCall, month: string) =>
  Boolean(call.records(Runs).first({ month: { to: month } }))

export const approvedMonths = (call: ReadCall) =>
  call
    .records(Runs)
    .find()
    .filter(({ status }) => status === 'approved')
    .map(({ month }) => month)

/** Another one after each approval; nothing while a month isn't approved. */
export function approvedVersion(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  return run?.status === 'approved' ? `${run.run}.${run.version}` : undefined
}

/** What each person takes home of a month, in taka; nobody unless it is approved. */
export function approvedNets(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  if (run?.status !== 'approved') return []
  return linesOf(call, run.id).map(line => ({ name: line.name, net: line.net ?? netPay(line) }))
}

/** What a month's salaries come to in taka; nothing unless they are approved. */
export function approvedSalaries(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  if (run?.status !== 'approved') return undefined
  const lines = linesOf(call, run.id)
  /** nobody's name where a line is tied to none */
  const ofEach = (amountOf: (line: StoredLine) => number) =>
    lines.flatMap(line => {
      const amount = amountOf(line)
      return amount ? { person: call.records(Profiles).get(line.profile)?.person ?? '', amount } : []
    })
  return {
    version: `${run.run}.${run.version}`,
    pay: sumOf(lines, cashPay),
    tax: sumOf(lines, ({ tax }) => tax),
    /** kept back from people, and what the company adds to it */
    fund: sumOf(lines, ({ employeePf }) => employeePf),
    companyFund: sumOf(lines, ({ amounts }) => amounts.pf),
    /** within the pay, and to be given back */
    advances: ofEach(({ bonusSplit }) => bonusSplit.adv ?? 0),
    loans: ofEach(({ loan }) => loan),
    net: sumOf(lines, line => line.net ?? netPay(line)),
  }
}
