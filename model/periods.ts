import { monthEnd, monthLater, monthStart, periodText } from './dates'

/** Whole months, from the first day to the last. */
export interface Period {
  from: string
  to: string
}

/** July: the tax year's first month, and that of a company which says nothing else. */
const TAX_YEAR_BEGINS = 7

/** The month, quarter, half or whole year in which a day falls, of a year that begins in a given month. */
export function periodOf(day: string, months: 1 | 3 | 6 | 12, yearBegins = TAX_YEAR_BEGINS): Period {
  const before = ((Number(day.slice(5, 7)) - yearBegins + 12) % 12) % months
  return { from: monthStart(day, -before), to: monthEnd(day, months - 1 - before) }
}

/** The running month is one of them from its middle on, as nobody means four days of February by it. */
export const lastMonths = (today: string, months: number): Period => ({
  from: monthStart(today, (Number(today.slice(8)) > 15 ? 1 : 0) - months),
  to: today,
})

/** What people ask for who want to know how something usually is, such as who comes late most. */
export function asUsual(today: string) {
  const lately = lastMonths(today, 3)
  return { ...lately, label: `in the last 3 months (since ${periodText(lately.from)})` }
}

/** How many months later a day's month is than another's. */
export const monthsBetween = (from: string, to: string) => monthNumber(to) - monthNumber(from)

const monthNumber = (day: string) => Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7))

/** From one month to another, both included. */
export function monthsOf(from: string, to: string) {
  const months: string[] = []
  for (let month = from; month <= to; month = monthLater(month, 1)) months.push(month)
  return months
}
