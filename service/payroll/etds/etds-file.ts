import { safeFileName } from '../../../model/file-names'
import { declaredBonus, incomeIn, PAY_HEAD_KEYS, PAY_HEADS } from '../../../model/payroll/salary-line'
import { workbook } from '../../kernel/workbook'
import type { StoredLine } from '../months/month-records'

/**
 * What the tax office's website takes for one person and one month: its heading row and theirs, and no other. An advance
 * is declared with the pay that it is kept back from, or it would be their income twice, and commission that was paid by
 * itself with the month that withholds its tax.
 */
export function etdsFile(
  line: Pick<StoredLine, 'name' | 'month' | 'amounts' | 'bonusSplit' | 'paidApart' | 'tax' | 'comment'>,
  tin: string,
) {
  const total = incomeIn(line)
  const income = { ...line.amounts, bonus: declaredBonus(line) }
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
          [line.name, tin, ...PAY_HEAD_KEYS.map(head => income[head]), total, line.tax, line.comment],
        ],
      },
    ]),
  }
}
