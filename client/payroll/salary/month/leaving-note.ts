import { dayMonthShort } from '../../../../model/dates'
import { formatTaka } from '../../../../model/money-text'
import { joinNames } from '../../../../model/names'
import { sumOf } from '../../../../model/numbers'
import { typedTaka } from '../../../../model/payroll/salary-line'
import type { SheetLine } from '../../../../model/payroll/salary-month'

type Leaving = Pick<SheetLine, 'amounts' | 'bonusSplit' | 'arrears'> & {
  leaver: NonNullable<SheetLine['leaver']>
}

/** What is due to whoever leaves, and what of their bonus may be for it already: nobody says so of a bonus. */
export function leavingNote({ amounts, bonusSplit, arrears, leaver: { day, dues } }: Leaving) {
  const saidToBeElse = sumOf(Object.values({ ...bonusSplit, other: 0 }), part => typedTaka(part ?? 0))
  const inBonus = typedTaka(amounts.bonus) - saidToBeElse - (arrears?.amount ?? 0)
  const due = `Last day ${dayMonthShort(day)}: ${joinNames(dues)} to settle`
  return inBonus > 0 ? `${due}, with ${formatTaka(inBonus)} in Bonus so far` : `${due} as well`
}
