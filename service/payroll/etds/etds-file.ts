import { safeFileName } from '../../../model/file-names'
import { PAY_HEADS, type PayHead } from '../../../model/payroll/salary-line'
import { workbook } from '../../kernel/workbook'
import type { StoredLine } from '../months/month-records'

const HEADS = Object.keys(PAY_HEADS) as PayHead[]

/** What the tax office's website takes for one person and one month: its heading row and theirs, and no other. */
export function etdsFile(
  line: Pick<StoredLine, 'name' | 'month' | 'a' | 'total' | 'tax' | 'cm'>,
  tin: string,
) {
  return {
    name: safeFileName(`eTDS ${line.month} ${line.name}.xlsx`),
    bytes: workbook([
      {
        name: 'Salary',
        rows: [
          [
            ...['Name', 'TIN'],
            ...HEADS.map(head => PAY_HEADS[head].etds),
            ...['Total', 'Amount of Tax deducted', 'Comments'],
          ],
          [line.name, tin, ...HEADS.map(head => line.a[head]), line.total, line.tax, line.cm],
        ],
      },
    ]),
  }
}
