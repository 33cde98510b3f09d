import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { Profiles } from '../profiles/profile-records'
import { Runs } from './month-records'
import { countedLines } from './runs'

/** Months with a sheet, approved or not, the oldest first. */
export const savedMonths = (call: ReadCall) =>
  call
    .records(Runs)
    .find()
    .flatMap(({ month, status }) => (status === 'void' ? [] : month))
    .sort()

/** What the sheets of these months come to together, gross, and how many people they pay. */
export const sheetTotals = (call: ReadCall, months: string[]) =>
  new Map(
    countedLines(call)
      .totals(['month'], { where: { month: { in: months } }, sum: 'total' })
      .map(({ month, sum, count }) => [String(month), { total: sum, people: count }]),
  )

/** Gross pay on a month's sheet, line by line; nobody's id where a line is tied to none. */
export function sheetPay(call: ReadCall, month: string) {
  const people = personOfEach(call)
  return countedLines(call)
    .totals(['profile'], { where: { month }, sum: 'total' })
    .map(({ profile, sum }) => ({ person: people.get(String(profile)) ?? '', gross: sum }))
}

const personOfEach = keptWhile([Profiles], call => new Map(call.records(Profiles).pick({}, ['person'])))
