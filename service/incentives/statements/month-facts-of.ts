import { dayOfMoment, earlierOf, monthEnd, todayBd } from '../../../model/dates'
import { leadsOf } from '../../../model/people/access-levels'
import { hasWorkedHere, type Person, type Position, personOn } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { isSeller } from '../../leads'
import { everyone, People } from '../../people'
import { hasLeft } from '../earn/limits'
import type { Earner, MonthEntry, MonthFacts } from '../earn/month-facts'
import { earnsIn, isOnIn, switches } from '../earners/switches'
import { schemesIn } from '../schemes/scheme-records'
import { Entries } from './entry-records'
import type { ApprovedMonth } from './month-records'
import { countsAfter, payingCustomers, salesFor, soldBySeller } from './sold-things'

interface Before extends Pick<MonthFacts, 'earlier' | 'gotBefore' | 'carried'> {
  /** of earlier months */
  approvals: readonly Pick<ApprovedMonth, 'month' | 'approvedAt'>[]
}

/** All that decides what people earn in a month, once the months before it are worked out. */
export function factsOf(call: ReadCall, month: string, { approvals, ...before }: Before): MonthFacts {
  const recorded = call.records(Entries).find({ month })
  const entries = recorded.filter((one): one is typeof one & MonthEntry => one.kind !== 'score')
  const sales = salesFor(call, month, approvals)
  const countsIn = countsAfter(approvals)
  // whoever left before the month has what came late, and loses what ended since
  const late = sales.filter(
    ({ paidOn, soldAt, endedAt }) => endedAt || (paidOn < month && countsIn(paidOn, soldAt) === month),
  )
  const others = new Set([...entries.map(({ person }) => person), ...late.map(({ seller }) => seller)])
  return {
    ...{ month, until: countedUntil(call, month), ...before, entries, sales, countsIn },
    schemes: schemesIn(call, month),
    schemesIn: earlier => schemesIn(call, earlier),
    soldBy: person => soldBySeller(call).get(person) ?? [],
    people: earnersIn(call, month, others),
    wasOn: (person, earlier) => earnsIn(call, person, earlier) && schemesIn(call, earlier).length > 0,
    asIn: (earner, earlier) => {
      const person = everyone(call).byId.get(earner.id)
      return person ? { ...earner, ...earnerIn(call, person, earlier) } : earner
    },
    scoresOf: (person, scheme, part, months) =>
      months.flatMap(one => {
        const last = (one === month ? recorded : call.records(Entries).find({ month: one, person })).findLast(
          entry =>
            entry.kind === 'score' &&
            entry.person === person &&
            entry.scheme === scheme &&
            entry.part === part,
        )
        return last ? last.value : []
      }),
  }
}

/** Customers may still leave before they pay what is due later this month. */
export const countedUntil = (call: ReadCall, month: string) =>
  earlierOf(monthEnd(`${month}-01`), todayBd(call.now))

/** Everybody who worked here in a month; others only where something came late for them, such as a correction or a sale. */
function earnersIn(call: ReadCall, month: string, others: ReadonlySet<string>): Earner[] {
  const found = switches(call)
  return everyone(call).ever.flatMap(person => {
    const { id } = person
    const isHere = workedIn(person, month)
    if (!isHere && !others.has(id)) return []
    const isOn = (isHere || hasLeft(person, month)) && isOnIn(found.get(id), month)
    return { ...earnerIn(call, person, month), isOn }
  })
}

/** As on the month's last day, or on their own last one. */
export function earnerIn(call: ReadCall, person: Readonly<Rec<Person>>, month: string): Omit<Earner, 'isOn'> {
  const { id, lastDay } = person
  const lastOfMonth = monthEnd(`${month}-01`)
  const then = personOn(person, lastDay ? earlierOf(lastDay, lastOfMonth) : lastOfMonth)
  return {
    ...{ id, lastDay, fn: then.function, team: then.team, role: then.role ?? person.role },
    worksLeads:
      workedLeads(call, person, then) ||
      wasClosedSince(call, person, lastOfMonth) ||
      payingCustomers(call).has(id),
  }
}

/** Whoever goes on to other work, or comes from it, is judged by what they did then. */
function workedLeads(call: ReadCall, now: Readonly<Rec<Person>>, { role = now.role, leads }: Position) {
  const isSame = leads === undefined || leadsOf({ role, leads }) === leadsOf(now)
  return isSame ? isSeller(call, now.id) : leadsOf({ role, leads }) !== 'Off'
}

/** Their level stays as it was where Roles and access closes Leads to them. */
function wasClosedSince(call: ReadCall, now: Readonly<Rec<Person>>, day: string) {
  if (now.access.areas.leads !== 'off' || leadsOf(now) === 'Off') return false
  const accessThen = call
    .records(People)
    .past(now.id)
    .find(({ at, changes }) => changes.access && dayOfMoment(at) > day)?.changes.access?.[0]
  return Boolean(accessThen && accessThen.areas.leads !== 'off')
}

function workedIn(person: Readonly<Rec<Person>>, month: string) {
  const { startDate, lastDay, formerStays } = person
  const overlaps = (from: string, to: string) => from.slice(0, 7) <= month && (!to || to.slice(0, 7) >= month)
  return (
    hasWorkedHere(person) &&
    (overlaps(startDate, lastDay) || formerStays.some(({ from, to }) => overlaps(from, to)))
  )
}
