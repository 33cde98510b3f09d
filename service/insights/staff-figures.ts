import { addDays, daysBetween, monthEnd, monthStart, sameDayIn } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { Counted, PeopleInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { hasWorkedHere, type Person, personOn, teamOf } from '../../model/people/person'
import { LONG_AGO, staffStays } from '../../model/people/staff-stays'
import { remembered, rememberedOf } from '../../model/remembered'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import type { Rec } from '../kernel/store/kind'
import { everyone, People } from '../people'

export type Someone = Readonly<Rec<Person>>

const SOON = 30
const BANDS: [years: number, label: string][] = [
  [1, 'Under a year'],
  [2, '1 to 2 years'],
  [5, '2 to 5 years'],
  [10, '5 to 10 years'],
  [Number.POSITIVE_INFINITY, 'Over 10 years'],
]

/** Thousands are gone through a dozen times: that is done once for all who see everybody, until somebody's record changes. */
export const figuresOfAll = keptWhile([People], call => {
  const people = everyone(call)
  return remembered((today: string) => countStaff(people, { today }), 2)
})

/** The same of those whom the caller may count, or of one team: counted anew each time. */
export const figuresOfSome = (call: ReadCall, asked: Asked) => countStaff(everyone(call), asked)

interface Asked {
  today: string
  counts?(id: string): boolean
  team?: string | undefined
}

/** What people's own records tell: who was here when, in which team, and since when. */
function countStaff(
  { ever, nameOf }: ReturnType<typeof everyone>,
  { today, counts = () => true, team }: Asked,
) {
  const staff = ever.filter(hasWorkedHere)
  const counted = staff.filter(({ id }) => counts(id))
  const beginning = firstDay(staff, today)
  const staysOf = staysSince(beginning)
  const isHereOn = (person: Someone, day: string) =>
    staysOf(person).some(({ from, to }) => from <= day && (!to || day <= to))
  // what somebody did counts for the team in which they were then
  const shownOn = (day: string, among = counted) =>
    among.map(person => personOn(person, day)).filter(person => !team || teamOf(person) === team)
  const peopleOn = remembered((day: string) => shownOn(day).filter(person => isHereOn(person, day)), DAYS)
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
  const thisMonth = headcountIn(monthStart(today))
  return {
    counted,
    teamsOn: remembered(
      (day: string) => new Map(shownOn(day).map(person => [person.id, teamOf(person)])),
      DAYS,
    ),
    peopleOn,
    headcountIn,
    now,
    isHere: new Set(now.map(({ id }) => id)),
    teams: [...new Set(counted.filter(person => isHereOn(person, today)).map(teamOf))].sort(),
    kpis: {
      headcount: now.length,
      headcountPrev: headcountIn(monthStart(today, -1)).headcount,
      joinedThisMonth: thisMonth.joined,
      leftThisMonth: thisMonth.left,
      attrition: attrition(headcountIn, today),
      avgTenure: average(starts.map(start => daysBetween(start, today) / 365.25)),
    },
    groups: {
      byTeam: countBy(now, teamOf),
      tenure: BANDS.map(([, label]) => label).map(label => ({
        label,
        count: bands.get(label)?.length ?? 0,
      })),
      byType: countBy(now, ({ employmentType }) => employmentType || 'Not set'),
      byGender: countBy(now, ({ gender }) => gender || 'Not set'),
    },
    coming: comingSoon(now, nameOf, today),
  }
}

/** Most ask for today, and for the end of the last month. */
const DAYS = 10

/** Of thousands, each is asked for every month. */
const staysSince = remembered(
  (beginning: string) => rememberedOf((person: Someone) => staffStays(person, beginning)),
  10,
)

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

function comingSoon(
  people: Someone[],
  nameOf: (id: string) => string,
  today: string,
): PeopleInsights['coming'] {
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
