import { addDays, monthLater, monthStart, shortDate } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { companyHolidays } from '../../time'

/** By this day of a month, the pay of the one before has reached everybody. */
const PAYDAY = 7

/** Says to whom a festival bonus is due with a month's pay: whoever has been here for a year, twice a year. */
export function festivalNote(call: ReadCall, month: string) {
  const last = addDays(monthStart(`${month}-01`, 1), PAYDAY - 1)
  const first = addDays(`${month}-01`, PAYDAY)
  const [day, name] =
    [...companyHolidays(call)].sort().find(([day, name]) => EID.test(name) && first <= day && day <= last) ??
    []
  const yearBefore = day && monthLater(day, -12)
  return (joined: string) =>
    yearBefore && joined && joined <= yearBefore
      ? `${name} begins on ${shortDate(day)}: a festival bonus is due`
      : ''
}

const EID = /^eid[- ](ul|al)/i
