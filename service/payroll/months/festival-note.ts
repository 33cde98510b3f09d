import { daysBetween, monthLater, shortDate, todayBd } from '../../../model/dates'
import { whyNoBonus } from '../../../model/payroll/festival-bonus'
import { benefitsOf } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { companyHolidays, expectedHolidays } from '../../time'
import type { StoredProfile } from '../profiles/profile-records'
import { paidStays } from '../profiles/stays'

/** Says to whom a festival bonus is due with a month's pay, twice a year. */
export function festivalNote(call: ReadCall, month: string) {
  const [day, name] = festivalWith(call, month, EID) ?? []
  const whyNone = day && bonusBefore(call, day)
  return (profile: Paid) =>
    whyNone && !whyNone(profile)
      ? `${name} begins on ${shortDate(day)}: a festival bonus is due before it`
      : ''
}

type Paid = Pick<StoredProfile, 'person' | 'start'>

/** What keeps the bonus before a festival from somebody; nothing where it is due to them. */
function bonusBefore(call: ReadCall, festival: string) {
  const { byId } = everyone(call)
  const { founded } = paidStays(call)
  const benefits = benefitsOf(call)
  return ({ person, start }: Paid) => {
    const { startDate, lastDay } = byId.get(person) ?? {}
    // of whoever is no colleague, the month alone is known
    const since = startDate || (start && `${start.slice(0, 7)}-01`) || founded
    return whyNoBonus({ startDate: since, lastDay, hasBonuses: benefits(person).festival }, festival)
  }
}

/** The same before the next Eid. */
export function bonusBeforeEid(call: ReadCall) {
  const today = todayBd(call.now)
  const year = Number(today.slice(0, 4))
  const days = [year, year + 1].flatMap(one => festivalDays(call, String(one), EID))
  return bonusBefore(call, days.find(([day]) => day >= today)?.[0] ?? today)
}

/** Of another faith's festival the sheet says nothing beside a name: what somebody believes is their own. */
export function otherFestival(call: ReadCall, month: string) {
  const [day, name] = festivalWith(call, month, OTHERS) ?? []
  return (
    day && `${name} is on ${shortDate(day)}. Whoever keeps it as their festival gets the bonus before it.`
  )
}

/** Closures before and after it, such as "Eid-ul-Fitr (the day before)", are no festival of their own. */
const isItself = (name: string, names: RegExp) => names.test(name) && !/ (before|after)\)$/.test(name)

const EID = /^eid[- ](ul|al)/i
export const isEid = (name: string) => isItself(name, EID)
const OTHERS = /^(durga puja|buddha purnima|christmas)/i

/** Days that belong to the same festival lie closer than this. */
const APART = 8

/** The first one in the month after: this month's pay is the last that everybody has before it. */
function festivalWith(call: ReadCall, month: string, names: RegExp) {
  const next = monthLater(month, 1)
  const days = festivalDays(call, next.slice(0, 4), names)
  return days.find(([day], at) => {
    const [before] = days[at - 1] ?? []
    return day.startsWith(next) && (!before || daysBetween(before, day) >= APART)
  })
}

/** As the company has them; where it has none in that year, as they are expected: the bonus is due all the same. */
function festivalDays(call: ReadCall, year: string, names: RegExp) {
  const isFestival = ([, name]: [string, string]) => isItself(name, names)
  const own = [...companyHolidays(call)].sort().filter(isFestival)
  if (own.some(([day]) => day.startsWith(year))) return own
  return expectedHolidays(call, Number(year))
    .map(({ day, name }): [string, string] => [day, name])
    .filter(isFestival)
}
