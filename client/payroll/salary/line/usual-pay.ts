import { typedTaka } from '../../../../model/payroll/salary-line'
import type { WorkingLine } from '../working-line'

/** What somebody gets in a month like any other: without the bonus, and with what only this month took off the basic. */
export const usualPay = ({ a, att, rec }: Pick<WorkingLine, 'a' | 'att' | 'rec'>) => ({
  ...a,
  basic: typedTaka(a.basic) + (att?.cut ?? 0) + (rec?.amount ?? 0),
  bonus: 0,
})
