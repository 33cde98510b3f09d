import { groupBy } from '../../../model/group-by'
import { paymentDays } from '../../../model/leads/commission'
import { monthsBetween } from '../../../model/periods'
import type { Earner, MonthFacts, SoldThing } from './month-facts'

export type SalesOfMonth = ReturnType<typeof salesOfMonth>

/** Sales by whoever made them, and which of their payments a month counts. */
export function salesOfMonth({
  month,
  until: lastDay,
  sales,
  countsIn,
  wasOn,
}: Pick<MonthFacts, 'month' | 'until' | 'sales' | 'countsIn' | 'wasOn'>) {
  const bySeller = groupBy(sales, ({ seller }) => seller)
  const firstMonth = (sale: SoldThing) => countsIn(sale.paidOn, sale.soldAt)
  /** What came late earns no more than it would have in time. */
  const isEarned = (person: string, day: string, countedIn: string) =>
    day >= countedIn || wasOn(person, day.slice(0, 7))

  /** Those that were won, first one first, and never taken back. */
  const wonBy = ({ id, lastDay: leaves }: Earner) =>
    (bySeller.get(id) ?? [])
      .filter(({ paidOn, reversedOn }) => paidOn && !reversedOn && (!leaves || paidOn <= leaves))
      .sort((one, other) => (one.paidOn < other.paidOn ? -1 : Number(one.paidOn > other.paidOn)))

  const newBy = (person: Earner, isMeant: (month: string) => boolean) =>
    wonBy(person).filter(sale => {
      const first = firstMonth(sale)
      return isMeant(first) && isEarned(person.id, sale.paidOn, first)
    })

  return {
    /** whatever became of them */
    allOf: (seller: string) => bySeller.get(seller) ?? [],
    /** whose first payment counts in one of some months */
    newIn: (person: Earner, months: readonly string[] = [month]) =>
      newBy(person, first => months.includes(first)),
    newUpTo: (person: Earner) => newBy(person, first => first <= month),
    /** the payments of their customers that count in the month; `after` is in months from the first one */
    paymentsTo(person: Earner) {
      const until = person.lastDay && person.lastDay < lastDay ? person.lastDay : lastDay
      return wonBy(person).flatMap(sale => {
        const first = firstMonth(sale)
        if (first > month) return []
        const { billing, paidOn, cancelledOn } = sale
        const end = cancelledOn && cancelledOn < until ? cancelledOn : until
        // of one that became known late, the payments of the approved months come along
        const since = first === month ? paidOn : `${month}-01`
        return paymentDays(billing, paidOn, end, since)
          .filter(day => isEarned(person.id, day, month))
          .map(day => ({ sale, day, after: monthsBetween(paidOn, day) }))
      })
    },
  }
}
