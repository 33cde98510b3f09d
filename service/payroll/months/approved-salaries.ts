import { sumOf } from '../../../model/numbers'
import { cashPay, netPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import { Runs } from './month-records'
import { currentRun, linesOf } from './runs'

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

/** What a month's salaries come to in taka; nothing unless they are approved. */
export function approvedSalaries(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  if (run?.status !== 'approved') return undefined
  const lines = linesOf(call, run.id)
  return {
    version: `${run.run}.${run.version}`,
    pay: sumOf(lines, cashPay),
    tax: sumOf(lines, ({ tax }) => tax),
    /** kept back from people, and what the company adds to it */
    fund: sumOf(lines, ({ pfe }) => pfe),
    companyFund: sumOf(lines, ({ a }) => a.pf),
    loans: sumOf(lines, ({ loan }) => loan),
    net: sumOf(lines, line => line.net ?? netPay(line)),
  }
}
