import { addDays, daysBetween, monthEnd, monthStart, sameDayIn, todayBd } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { InsightsQuestion } from '../../model/insights/methods'
import type { Counted, PeopleInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { hasWorkedHere, type Person, personOn, teamOf } from '../../model/people/person'
import { LONG_AGO, staffStays } from '../../model/people/staff-stays'
import { remembered, rememberedOf } from '../../model/remembered'
import { IN_TRAINING } from '../../model/training/rights'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import { hasRight, isOpenTo } from '../kernel/rights'
import type { Rec } from '../kernel/store/kind'
import { everyone, isPeopleAdmin, scopes } from '../people'
import { Leaves, leaveDuring, leaveOwed, leaveTaken, OF_LEAVE_TAKEN } from '../time'
import { countCourses } from '../training'
import { attendanceInsights } from './attendance-insights'
import { gradeInsights } from './grade-insights'
import { hiringInsights } from './hiring-insights'
import { payInsights } from './pay-insights'

type Someone = Readonly<Rec<Person>>

const SOON = 30
const BANDS: [years: number, label: string][] = [
  [1, 'Under a year'],
  [2, '1 to 2 years'],
  [5, '2 to 5 years'],
  [10, '5 to 10 years'],
  [Number.POSITIVE_INFINITY, 'Over 10 years'],
]

/** Counts the people the caller leads, or everybody for the People team. */
export function peopleInsights(
  call: ReadCall,
  { months, team, att, brief, heads }: InsightsQuestion,
): PeopleInsights {
  const today = todayBd(call.now)
  const seesAll = isPeopleAdmin(call, 'insights')
  const scopeOf = scopes(call, 'insights')
  const staff = everyone(call).ever.filter(hasWorkedHere)
  const counted = staff.filter(({ id }) => seesAll || scopeOf(id) === 'manager')
  const beginning = firstDay(staff, today)
  const staysOf = staysSince(beginning)
  const isHereOn = (person: Someone, day: string) =>
    staysOf(person).some(({ from, to }) => from <= day && (!to || day <= to))
  // what somebody did counts for the team in which they were then
  const shownOn = (day: string, among = counted) =>
    among.map(person => personOn(person, day)).filter(person => !team || teamOf(person) === team)
  const peopleOn = remembered((day: string) => shownOn(day).filter(person => isHereOn(person, day)))
  // most were never anything else: their stays are the same in every month
  const [steady = [], moved = []] = [false, true].map(hasMoved =>
    counted.filter(person => Boolean(person.formerPositions?.length) === hasMoved),
  )
  const steadyStays = shownOn(today, steady).flatMap(staysOf)
  const headcountIn = remembered((month: string) =>
    monthOf([...steadyStays, ...shownOn(monthEnd(month), moved).flatMap(staysOf)], month, today),
  )
  const now = peopleOn(today)
  const starts = now.flatMap(({ startDate }) => startDate || [])
  const bands = groupBy(starts, start => bandOf(start, today))
  const perMonth = Array.from({ length: months }, (_, back) => monthStart(today, back + 1 - months))
  const headcount = perMonth.map(headcountIn)
  const thisMonth = headcount.at(-1)
  const isWhole = seesAll && !team
  const { pay, ...latestPay } =
    brief || heads ? NO_PAY : payInsights(call, shownOn, { months: perMonth, today, isWhole })

  return {
    scope: isPeopleAdmin(call, 'insights') ? 'company' : 'team',
    today,
    months,
    teams: [...new Set(counted.filter(person => isHereOn(person, today)).map(teamOf))].sort(),
    kpis: {
      headcount: now.length,
      headcountPrev: headcountIn(monthStart(today, -1)).headcount,
      joinedThisMonth: thisMonth?.joined ?? 0,
      leftThisMonth: thisMonth?.left ?? 0,
      attrition: attrition(headcountIn, today),
      avgTenure: average(starts.map(start => daysBetween(start, today) / 365.25)),
      ...latestPay,
      ...leaveToday(call, now, today),
      liability: brief
        ? null
        : leaveOwed(
            call,
            now.map(({ id }) => id),
          ),
    },
    headcount,
    byTeam: countBy(now, teamOf),
    tenure: BANDS.map(([, label]) => label).map(label => ({
      label,
      count: bands.get(label)?.length ?? 0,
    })),
    byType: countBy(now, ({ employmentType }) => employmentType || 'Not set'),
    byGender: countBy(now, ({ gender }) => gender || 'Not set'),
    leave: isWhole
      ? leaveOfAll(call, counted, perMonth, today)
      : leaveInsights(call, { people: team ? counted.filter(wasIn(team)) : counted, team }, perMonth, today),
    grades: gradeInsights(call, now),
    attendance:
      !heads && isOpenTo(call.me, 'time', 'read')
        ? attendanceInsights(call, peopleOn, { today, asked: att, brief })
        : undefined,
    hiring: brief || heads || team ? undefined : hiringInsights(call),
    training:
      !brief && !heads && hasRight(call, IN_TRAINING)
        ? countCourses(
            call,
            now.map(({ id }) => id),
          )
        : undefined,
    coming: comingSoon(call, now, today),
    pay,
  }
}

/** Of thousands, each is asked for every month. */
const staysSince = remembered(
  (beginning: string) => rememberedOf((person: Someone) => staffStays(person, beginning)),
  10,
)

const NO_PAY: ReturnType<typeof payInsights> = { payLatest: null, payPrev: null }

/** As far as anybody's first day is known: a founder's rarely is. */
function firstDay(staff: Someone[], today: string) {
  const days = staff.flatMap(({ startDate, formerStays }) => [
    startDate,
    ...formerStays.map(({ from }) => from),
  ])
  return days.filter(day => day && day <= today).sort()[0] ?? LONG_AGO
}

/** Each month has as many people as the one before, with who joined and without who left; a team's people also move. */
function monthOf(stays: ReturnType<typeof staffStays>, month: string, today: string) {
  const key = month.slice(0, 7)
  const last = monthEnd(month)
  // on their last day people are still here, and gone once it is over
  const hasLeft = (to: string) => to !== '' && to < today
  return {
    month: key,
    headcount: stays.filter(({ from, to }) => from <= last && from <= today && !(hasLeft(to) && to <= last))
      .length,
    joined: stays.filter(({ from }) => from.startsWith(key) && from <= today).length,
    left: stays.filter(({ to }) => to.startsWith(key) && hasLeft(to)).length,
  }
}

/** Per cent who left within a year, of the average headcount of its months; a young company has had fewer. */
function attrition(headcountIn: (month: string) => ReturnType<typeof monthOf>, today: string) {
  const months = Array.from({ length: 12 }, (_, back) => headcountIn(monthStart(today, -back)))
  const left = sumOf(months, month => month.left)
  return percentOf(left, average(months.flatMap(month => month.headcount || [])))
}

/** By whole years: on the day itself, the first one is over. */
function bandOf(start: string, today: string) {
  const years =
    Number(today.slice(0, 4)) - Number(start.slice(0, 4)) - (today.slice(5) < start.slice(5) ? 1 : 0)
  return BANDS.find(([most]) => years < most)?.[1]
}

function leaveToday(call: ReadCall, people: Someone[], today: string) {
  const onLeave = call.records(Leaves).find({ status: 'approved', ...leaveDuring(today, today) })
  const away = new Set(onLeave.map(({ personId }) => personId))
  const here = new Set(people.map(({ id }) => id))
  const waiting = call.records(Leaves).find({ status: 'pending' })
  return {
    // whoever is to answer it
    pendingLeave: waiting.filter(({ personId }) => here.has(personId)).length,
    onLeaveToday: [...away].filter(id => here.has(id)).length,
  }
}

/** At some time: of a few people, only their leave is read. */
const wasIn = (team: string) => (person: Someone) =>
  [person, ...(person.formerPositions ?? [])].some(position => teamOf(position) === team)

/** Years of everybody's leave, counted once for all who see it. */
function leaveOfAll(call: ReadCall, people: Someone[], months: string[], today: string) {
  const known = knownLeave(call)
  const asked = `${today} ${months.length}`
  const leave = known.get(asked) ?? leaveInsights(call, { people }, months, today)
  known.set(asked, leave)
  return leave
}

const knownLeave = keptWhile(OF_LEAVE_TAKEN, () => new Map<string, PeopleInsights['leave']>())

function leaveInsights(
  call: ReadCall,
  { people, team }: { people: Someone[]; team?: string | undefined },
  months: string[],
  today: string,
): PeopleInsights['leave'] {
  const byId = new Map(people.map(person => [person.id, person]))
  const yearAgo = monthStart(today, -11)
  const [first = today] = months
  const seesAll = isPeopleAdmin(call, 'insights') && !team
  const whose = seesAll ? undefined : { in: people.map(({ id }) => id) }
  const days = leaveTaken(call, first < yearAgo ? first : yearAgo, today, whose).flatMap(taken => {
    const person = byId.get(taken.personId)
    const day = person && { team: teamOf(personOn(person, taken.day)), ...taken }
    return day && (!team || day.team === team) ? [day] : []
  })
  const types = [...new Map(days.map(({ type: { id, name, color } }) => [id, { id, name, color }])).values()]
  const byType = (some: typeof days) =>
    types.map(({ id }) => sumOf(some, ({ type, part }) => (type.id === id ? part : 0)))
  const perMonth = groupBy(days, ({ day }) => day.slice(0, 7))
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

function comingSoon(call: ReadCall, people: Someone[], today: string): PeopleInsights['coming'] {
  const { nameOf } = everyone(call)
  const until = addDays(today, SOON)
  const isSoon = (day: string) => today <= day && day <= until
  const byDay = (one: { day: string }, other: { day: string }) => one.day.localeCompare(other.day)
  const entry = (person: Someone, day: string) => ({
    personId: person.id,
    name: nameOf(person.id),
    team: teamOf(person),
    day,
  })
  return {
    probation: people
      .filter(({ probationEnd }) => isSoon(probationEnd))
      .map(person => entry(person, person.probationEnd))
      .sort(byDay),
    anniversaries: people
      .flatMap(person => {
        if (!person.startDate) return []
        const day = [today, until]
          .map(near => sameDayIn(near.slice(0, 4), person.startDate))
          .find(one => isSoon(one))
        const years = Number(day?.slice(0, 4)) - Number(person.startDate.slice(0, 4))
        return day && years > 0 ? [{ ...entry(person, day), years }] : []
      })
      .sort(byDay),
  }
}

function countBy(people: Someone[], labelOf: (person: Someone) => string): Counted[] {
  return [...groupBy(people, labelOf)]
    .map(([label, some]) => ({ label, count: some.length }))
    .sort((one, other) => other.count - one.count)
}

/** To a tenth. */
const average = (numbers: number[]) =>
  numbers.length ? Math.round((sumOf(numbers) / numbers.length) * 10) / 10 : 0
