/*
 * Puts together the staff figures that one caller may see, for a run of months up to today. The
 * caller's rights and the team asked for first decide whose figures are read. The resulting set of
 * people then feeds the counts of leave, courses and liability. Leave and courses of the whole
 * company are kept between calls, while those of a smaller circle are counted anew. The brief and
 * heads flags leave out the parts that a short answer doesn't need.
 */
import { monthStart, todayBd } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { InsightsQuestion } from '../../model/insights/methods'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { sumOf } from '../../model/numbers'
import { personOn, teamOf } from '../../model/people/person'
import { IN_TRAINING } from '../../model/training/rights'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import { hasRight, isOpenTo } from '../kernel/rights'
import type { Kind } from '../kernel/store/kind'
import { isPeopleAdmin, People, scopes } from '../people'
import { approvedLeave, Leaves, leaveOfMany, leaveOwed, OF_LEAVE_TAKEN } from '../time'
import { Assignments, countCourses } from '../training'
import { attendanceInsights } from './attendance-insights'
import { gradeInsights } from './grade-insights'
import { hiringInsights } from './hiring-insights'
import { payInsights } from './pay-insights'
import { figuresOfAll, figuresOfSome, type Someone } from './staff-figures'

/** Counts the people the caller leads, or everybody for the People team. */
export function peopleInsights(
  call: ReadCall,
  { months, team, att, brief, heads }: InsightsQuestion,
): PeopleInsights {
  const today = todayBd(call.now)
  const seesAll = isPeopleAdmin(call, 'insights')
  // A People admin who picks a team doesn't count as whole. Kept company figures must not be mixed
  // with those of one team.
  const isWhole = seesAll && !team
  const staff = staffFigures(call, team)
  const { now, counted, peopleOn } = staff
  // Oldest month first, ending with the current one: for 3 months the offsets are -2, -1 and 0.
  const perMonth = Array.from({ length: months }, (_, back) => monthStart(today, back + 1 - months))
  // NO_PAY has no pay of its own, so pay stays undefined while the two pay figures among the kpis
  // are null.
  const { pay, ...latestPay } =
    brief || heads ? NO_PAY : payInsights(call, staff.teamsOn, { months: perMonth, today, isWhole })

  const countHere = () => countCourses(call, [...staff.isHere])
  return {
    scope: seesAll ? 'company' : 'team',
    today,
    months,
    teams: staff.teams,
    kpis: {
      ...staff.kpis,
      ...latestPay,
      ...leaveToday(call, staff.isHere, today),
      liability: brief ? null : leaveOwed(call, [...staff.isHere]),
    },
    headcount: perMonth.map(staff.headcountIn),
    ...staff.groups,
    leave: isWhole
      ? leaveOfAll(call, `${today} ${months}`, () =>
          leaveInsights(call, { people: counted }, perMonth, today),
        )
      : leaveInsights(call, { people: team ? counted.filter(wasIn(team)) : counted, team }, perMonth, today),
    grades: gradeInsights(call, now),
    attendance:
      !heads && isOpenTo(call.me, 'time', 'read')
        ? attendanceInsights(call, peopleOn, { today, asked: att, brief })
        : undefined,
    hiring: brief || heads || team ? undefined : hiringInsights(call),
    training:
      brief || heads || !hasRight(call, IN_TRAINING)
        ? undefined
        : isWhole
          ? coursesOfAll(call, today, countHere)
          : countHere(),
    coming: staff.coming,
    pay,
  }
}

export const leaveOwedToStaff = (call: ReadCall) => leaveOwed(call, [...staffFigures(call).isHere])

function staffFigures(call: ReadCall, team?: string) {
  const today = todayBd(call.now)
  const seesAll = isPeopleAdmin(call, 'insights')
  if (seesAll && !team) return figuresOfAll(call)(today)
  const scopeOf = scopes(call, 'insights')
  // Whoever sees all has each id counted, also within one team. Others count just the people for
  // whom their scope is 'manager'.
  return figuresOfSome(call, { today, team, counts: id => seesAll || scopeOf(id) === 'manager' })
}

const NO_PAY: ReturnType<typeof payInsights> = { payLatest: null, payPrev: null }

function leaveToday(call: ReadCall, isHere: ReadonlySet<string>, today: string) {
  // A set, so that somebody with two approved leaves on the day is away once. Pending leave is
  // counted by request instead, so two requests of one person are two.
  const away = new Set(approvedLeave(call, today, today).map(({ personId }) => personId))
  const waiting = call.records(Leaves).find({ status: 'pending' })
  return {
    // whoever is to answer it
    pendingLeave: waiting.filter(({ personId }) => isHere.has(personId)).length,
    onLeaveToday: [...away].filter(id => isHere.has(id)).length,
  }
}

/** At some time: of a few people, only their leave is read. */
const wasIn = (team: string) => (person: Someone) =>
  [person, ...(person.formerPositions ?? [])].some(position => teamOf(position) === team)

/** What is told of everybody is counted once for all who see that, until one of these kinds is written. */
function countedOnce<T>(kinds: Kind[]) {
  const kept = keptWhile(kinds, () => new Map<string, { found: T }>())
  // The key asked has to name whatever the count depends on besides the kinds, here the day and,
  // for leave, the number of months. Otherwise one question would get the answer to another.
  return (call: ReadCall, asked: string, count: () => T) => {
    const known = kept(call)
    // The result is wrapped in an object so that a kept undefined is still told apart from a
    // question not yet counted.
    const { found } = known.get(asked) ?? { found: count() }
    known.set(asked, { found })
    return found
  }
}

const leaveOfAll = countedOnce<PeopleInsights['leave']>(OF_LEAVE_TAKEN)
const coursesOfAll = countedOnce<PeopleInsights['training']>([Assignments, People])

function leaveInsights(
  call: ReadCall,
  { people, team }: { people: Someone[]; team?: string | undefined },
  months: string[],
  today: string,
): PeopleInsights['leave'] {
  const byId = new Map(people.map(person => [person.id, person]))
  const yearAgo = monthStart(today, -11)
  const [first = today] = months
  const ids = people.map(({ id }) => id)
  // The team comparison covers twelve months even when fewer are shown. With 1 month asked in
  // December 2026, leave is read from 2026-01-01; with 24, from 2025-01-01. The dates compare as
  // text because they are written year first.
  const days = leaveOfMany(call, first < yearAgo ? first : yearAgo, today, ids).flatMap(taken => {
    const person = byId.get(taken.personId)
    // Leave belongs to the team the person was in on that day. Somebody who moved in June has
    // their May leave under the old team, and it drops out when the new team is asked for.
    const day = person && { team: teamOf(personOn(person, taken.day)), ...taken }
    return day && (!team || day.team === team) ? [day] : []
  })
  const types = [...new Map(days.map(({ type: { id, name, color } }) => [id, { id, name, color }])).values()]
  // Sums stand in the order of types, with 0 for a type nobody took, so position n in each byType
  // belongs to types[n]. Parts are added up, not records.
  const byType = (some: typeof days) =>
    types.map(({ id }) => sumOf(some, ({ type, part }) => (type.id === id ? part : 0)))
  const perMonth = groupBy(days, ({ day }) => day.slice(0, 7))
  // Older days were read for the monthly figures alone and must not weigh in the comparison of
  // teams.
  const perTeam = groupBy(
    days.filter(({ day }) => day >= yearAgo),
    taken => taken.team,
  )
  return {
    types,
    byMonth: months
      .map(month => month.slice(0, 7))
      .map(month => ({ month, byType: byType(perMonth.get(month) ?? []) })),
    byTeam: [...perTeam]
      .map(([team, some]) => ({ team, byType: byType(some) }))
      .sort((one, other) => sumOf(other.byType) - sumOf(one.byType)),
  }
}
