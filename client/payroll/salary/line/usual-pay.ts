import { typedTaka } from '../../../../model/payroll/salary-line'
import type { WorkingLine } from '../working-line'

/**
 * What somebody gets in a month like any other: without the bonus, and with what only this month took off the basic.
 * One that they weren't here for all of, or in which their pay changed, doesn't tell it.
 */
export const usualPay = ({
  a,
  att,
  rec,
  part,
  raised,
}: Pick<WorkingLine, 'a' | 'att' | 'rec' | 'part' | 'raised'>) =>
  part || raised
    ? undefined
    : { ...a, basic: typedTaka(a.basic) + (att?.cut ?? 0) + (rec?.amount ?? 0), bonus: 0 }
