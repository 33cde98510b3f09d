import { addDays, monthLater, monthStart, shortDate } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { companyHolidays } from '../../time'

/** Says to whom a festival bonus is due with a month's pay: whoever has been here for a year, twice a year. */
export function festivalNote(call: ReadCall, month: string) {
  const [day, name] = festivalWith(call, month, EID) ?? []
  const yearBefore = day && monthLater(day, -12)
  return (joined: string) =>
    yearBefore && joined && joined <= yearBefore
      ? `${name} begins on ${shortDate(day)}: a festival bonus is due`
      : ''
}

/** Of another faith's festival the sheet says nothing beside a name: what somebody believes is their own. */
export function otherFestival(call: ReadCall, month: string) {
  const [day, name = ''] = festivalWith(call, month, OTHERS) ?? []
  return (
    day &&
    `${name.replace(/ \(.*/, '')} is on ${shortDate(day)}. Whoever keeps it as their festival gets the bonus before it.`
  )
}

const EID = /^eid[- ](ul|al)/i
const OTHERS = /^(durga puja|buddha purnima|christmas)/i

/** By this day of a month, the pay of the one before has reached everybody. */
const PAYDAY = 7

/** The first one that the month's pay is the last before. */
function festivalWith(call: ReadCall, month: string, names: RegExp) {
  const last = addDays(monthStart(`${month}-01`, 1), PAYDAY - 1)
  const first = addDays(`${month}-01`, PAYDAY)
  return [...companyHolidays(call)]
    .sort()
    .find(([day, name]) => names.test(name) && first <= day && day <= last)
}
