import { monthEnd, monthStart } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { sumOf } from '../../model/numbers'
import { DOES_SALARIES } from '../../model/payroll/rights'
import { type Person, teamOf } from '../../model/people/person'
import { remembered } from '../../model/remembered'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import type { Rec } from '../kernel/store/kind'
import { savedMonths, sheetPay } from '../payroll'

interface Asked {
  /** first days */
  months: string[]
  today: string
  /** everybody counts, also who is on the sheet without being a colleague */
  isWhole: boolean
}

/** What people earn by the salary sheets, for whoever may see those; each counts for the team in which they were then. */
export function payInsights(
  call: ReadCall,
  shownOn: (day: string) => Readonly<Rec<Person>>[],
  { months, today, isWhole }: Asked,
): { pay?: PeopleInsights['pay']; payLatest: number | null; payPrev: number | null } {
  if (!hasRight(call, DOES_SALARIES)) return { payLatest: null, payPrev: null }
  const saved = savedMonths(call)
  const payIn = sheetPay(call)
  const shownPay = remembered((month: string) => {
    const teams = new Map(shownOn(monthEnd(`${month}-01`)).map(person => [person.id, teamOf(person)]))
    return payIn(month).flatMap(({ person, gross }) => {
      const team = teams.get(person) ?? (isWhole && 'No team')
      return team ? { team, gross } : []
    })
  })
  const totalOf = (month: string) => sumOf(shownPay(month), ({ gross }) => gross)
  const monthsBack = (back: number) => {
    const month = monthStart(today, -back).slice(0, 7)
    return saved.includes(month) ? totalOf(month) : null
  }
  const latest = saved.at(-1) ?? ''
  return {
    payLatest: monthsBack(1),
    payPrev: monthsBack(2),
    pay: {
      months: months
        .map(day => day.slice(0, 7))
        .filter(month => saved.includes(month))
        .map(month => ({ month, total: totalOf(month), people: shownPay(month).length })),
      latest,
      byTeam: [...groupBy(latest ? shownPay(latest) : [], ({ team }) => team)]
        .map(([team, some]) => ({ team, total: sumOf(some, ({ gross }) => gross) }))
        .sort((one, other) => other.total - one.total),
    },
  }
}
