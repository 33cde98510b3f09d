import { monthEnd, monthStart } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { sumOf } from '../../model/numbers'
import { DOES_SALARIES } from '../../model/payroll/rights'
import { remembered } from '../../model/remembered'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import { savedMonths, sheetPay, sheetTotals } from '../payroll'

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
  teamsOn: (day: string) => ReadonlyMap<string, string>,
  { months, today, isWhole }: Asked,
): { pay?: PeopleInsights['pay']; payLatest: number | null; payPrev: number | null } {
  if (!hasRight(call, DOES_SALARIES)) return { payLatest: null, payPrev: null }
  const saved = savedMonths(call)
  const shownPay = remembered((month: string) => {
    const teams = teamsOn(monthEnd(`${month}-01`))
    return sheetPay(call, month).flatMap(({ person, gross }) => {
      const team = teams.get(person) ?? (isWhole && 'No team')
      return team ? { team, gross } : []
    })
  })
  const before = [1, 2].map(back => monthStart(today, -back).slice(0, 7))
  const shown = months.map(day => day.slice(0, 7)).filter(month => saved.includes(month))
  // whose pay it was matters only where some are left out
  const wholes = isWhole ? sheetTotals(call, [...new Set([...shown, ...before])]) : undefined
  const payIn = (month: string) =>
    wholes
      ? (wholes.get(month) ?? { total: 0, people: 0 })
      : { total: sumOf(shownPay(month), ({ gross }) => gross), people: shownPay(month).length }
  const [payLatest = null, payPrev = null] = before.map(month =>
    saved.includes(month) ? payIn(month).total : null,
  )
  const latest = saved.at(-1) ?? ''
  return {
    payLatest,
    payPrev,
    pay: {
      months: shown.map(month => ({ month, ...payIn(month) })),
      latest,
      byTeam: [...groupBy(latest ? shownPay(latest) : [], ({ team }) => team)]
        .map(([team, some]) => ({ team, total: sumOf(some, ({ gross }) => gross) }))
        .sort((one, other) => other.total - one.total),
    },
  }
}
