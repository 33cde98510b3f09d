/*
 * Adds up what manual journals booked to the SALARY account in one month, without the lines marked
 * as cash, and names the journals that raised the cost.
 */
import { monthEnd } from '../../../model/dates'
import type { AccruedSalaries } from '../../../model/payroll/payroll-run'
import type { ReadCall } from '../../kernel/call'
import { netOf } from './balances'
import { Journals, Lines } from './ledger-records'
import { SALARY } from './settle-salaries'

/** What journals made a cost as a month's salaries: its sheet would do so once more. */
export function accruedSalaries(call: ReadCall, month: string): AccruedSalaries | undefined {
  const first = `${month}-01`
  const lines = call
    .records(Lines)
    .find({ account: SALARY, date: { from: first, to: monthEnd(first) }, cash: false })
  const journals = call
    .records(Journals)
    .find({ id: { in: lines.map(({ journal }) => journal) } }, { by: 'posted' })
    .filter(({ shape }) => shape === 'manual')
  const costOf = (ids: string[]) => netOf(lines.filter(({ journal }) => ids.includes(journal)))
  const amount = costOf(journals.map(({ id }) => id))
  // A journal that takes cost back lowers the amount but isn't named: 300,000 and then 100,000
  // back give 200,000 with one entry.
  const entries = journals.flatMap(({ id, no }) => (costOf([id]) > 0 ? no : []))
  return amount > 0 ? { amount, entries } : undefined
}
