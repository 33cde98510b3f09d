import { dayMonthShort } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { EarnedLine } from './earned-line'
import type { MonthFacts, SoldThing } from './month-facts'
import type { SalesOfMonth } from './sales-of-month'

/**
 * What an ended sale takes along of what it paid, in the first month that can still hold it: all of a win that was taken
 * back or a customer who left early, and payments that never came. What was taken back of one who stayed after all
 * returns.
 */
export function takenBack(
  person: string,
  own: EarnedLine[],
  sales: SalesOfMonth,
  { month, earlier, countsIn }: Pick<MonthFacts, 'month' | 'earlier' | 'countsIn'>,
): EarnedLine[] {
  const changed = sales.allOf(person).filter(({ endedAt, reversedOn, cancelledOn }) => {
    const end = reversedOn || cancelledOn
    return endedAt && (!end || countsIn(end, endedAt) <= month)
  })
  if (!changed.length) return []
  const bySale = groupBy([...earlier(person), ...own], ({ sale }) => sale)
  return changed.flatMap(sale => {
    const byRule = groupBy(bySale.get(sale.id) ?? [], ({ scheme, part }) => `${scheme} ${part}`)
    return [...byRule.values()].flatMap(lines => {
      const earned = lines.filter(({ type }) => type === 'earned')
      const lost = earned.filter(line => isLost(line, sale))
      const settled = sumOf(
        lines.filter(({ type }) => type === 'clawback'),
        ({ amount }) => amount,
      )
      const amount = -sumOf(lost, line => line.amount) - settled
      const [line] = earned
      if (!amount || !line) return []
      const { cancelledOn } = sale
      return {
        ...line,
        type: 'clawback' as const,
        amount,
        cancelledOn,
        text: whyOf(sale, amount),
        backUntil: '',
      }
    })
  })
}

const isLost = ({ day, backUntil }: EarnedLine, { cancelledOn, reversedOn }: SoldThing) =>
  Boolean(reversedOn) || (cancelledOn !== '' && (day > cancelledOn || cancelledOn <= backUntil))

function whyOf({ cancelledOn, reversedOn }: SoldThing, amount: number) {
  if (amount > 0) return 'Taken back before, and given again: they are still a customer'
  if (reversedOn) return `The sale was taken back on ${dayMonthShort(reversedOn)}`
  return `They cancelled on ${dayMonthShort(cancelledOn)}`
}
