import { safeFileName } from '../../../model/file-names'
import { PAY_HEAD_KEYS, PAY_HEADS } from '../../../model/payroll/salary-line'
import { workbook } from '../../kernel/workbook'
import type { StoredLine } from '../months/month-records'

/** What the tax office's website takes for one person and one month: its heading row and theirs, and no other. */
export function etdsFile(
  line: Pick<StoredLine, 'name' | 'month' | 'amounts' | 'total' | 'tax' | 'comment'>,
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
            ...PAY_HEAD_KEYS.map(head => PAY_HEADS[head].etds),
            ...['Total', 'Amount of Tax deducted', 'Comments'],
          ],
          [
            line.name,
            tin,
            ...PAY_HEAD_KEYS.map(head => line.amounts[head]),
            line.total,
            line.tax,
            line.comment,
          ],
        ],
      },
    ]),
  }
}
