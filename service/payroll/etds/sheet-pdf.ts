import { monthYear } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { apartIn, cashPay, netPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import { drawReport } from '../../kernel/pdf/report'
import { linesOf, needRun } from '../months/runs'

/** A month's sheet to print and sign: everybody's pay, what was kept back, and what they took home. */
export function salarySheetPdf(call: ReadCall, month: string) {
  const lines = linesOf(call, needRun(call, month).id)
  const row = (line: (typeof lines)[number]) => [
    line.name,
    line.tinShown,
    line.amounts.basic,
    line.amounts.hra + line.amounts.conv + line.amounts.med + line.amounts.oth + line.amounts.np,
    line.amounts.bonus,
    cashPay(line),
    line.total - cashPay(line) + apartIn(line),
    line.total + apartIn(line),
    line.tax,
    line.employeePf + line.loan,
    netPay(line),
  ]
  const rows = lines.map(row)
  const sums = rows[0]?.slice(2).map((_, place) => sumOf(rows, cells => Number(cells[place + 2]))) ?? []
  return drawReport(
    call,
    {
      kind: 'payroll.sheet',
      period: monthYear(month),
      tables: [
        {
          key: 'salaries',
          columns: [
            ...['Name', 'TIN', 'Basic', 'Allowances', 'Bonus', 'Gross'],
            // not in cash, or paid by itself: with it, and without advances, the sheet comes to what the tax office is told
            ...['Other income', 'Total pay', 'TDS', 'PF and loan', 'Take-home'],
          ],
          rows: [...rows, ['Total', '', ...sums]],
        },
      ],
    },
    'Salary sheet',
  )
}
