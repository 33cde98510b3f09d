/*
 * Builds the hours report and the paged list of people from the same count. `countedHours` settles
 * the period, takes the roster, narrows it to the query and fetches each person's figures. The
 * report adds people up by team once and makes departments and company totals from those sums,
 * dividing for rates and averages only at the end. The list sorts and cuts a page instead, and
 * counts no more people than its order needs.
 */
import { todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { PAGE_LENGTH, type Page, type PageAsked } from '../../../model/page'
import type { Person } from '../../../model/people/person'
import {
  type HoursBucket,
  type HoursGroup,
  type HoursPerson,
  type HoursQuery,
  type HoursReport,
  isAsked,
  type RosterPerson,
} from '../../../model/time/hours'
import { figureOf, figureOrder, type HoursOrder, nameOrder } from '../../../model/time/hours-order'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { rosterOf } from '../attendance/roster'
import { companyCalendar, plannedPerson } from '../calendar'
import { pastRules } from '../past-rules'
import { patternNames } from '../patterns/pattern-records'
import { timePolicy } from '../policy'
import { isTimeAdmin, managesTime } from '../rights'
import { type KeptFlag, seenFlags } from './hours-flags'
import { hoursPeriod } from './hours-period'
import { addUp, averaged } from './hours-totals'
import { onesHours } from './ones-hours'
import type { OnesHours } from './saved-hours'

/** Hours worked against hours expected, for the people whose attendance the caller sees. */
export function hoursReport(call: ReadCall, query: HoursQuery): HoursReport {
  // `roster` is everybody the caller sees in the period, `counted` only those the query leaves.
  // Scope and filter options come from the first, so that choosing one department doesn't make the
  // others vanish from the choices.
  const { from, to, bucketKind, buckets, roster, counted } = countedHours(call, query)
  const flagged = counted.filter(({ flags }) => flags.length)
  const teams = teamsOf(counted)
  return {
    scope: isTimeAdmin(call) ? 'company' : roster.length > 1 ? 'team' : 'self',
    period: query.period,
    from,
    to,
    today: todayBd(call.now),
    bucketKind,
    buckets,
    series: seriesOf(counted, buckets),
    totals: averaged(addUp(teams.map(({ sums }) => sums))),
    groups: { depts: groupsOf(teams, 'dept'), teams: groupsOf(teams, 'team') },
    flags: worstFirst(flagged)
      .slice(0, MOST_FLAGGED)
      .map(({ person, flags }) => seenFlags(call, person, seriousFirst(flags))),
    flagged: { people: flagged.length, flags: sumOf(flagged, ({ flags }) => flags.length) },
    roster: roster.map(({ row }) => row),
    options: { depts: optionsOf(roster, 'dept'), teams: optionsOf(roster, 'team') },
    policy: timePolicy(call),
    canWarn: managesTime(call),
    canSetPolicy: isTimeAdmin(call),
    meId: call.me.id,
    overtimeOn: pastRules(call).countsOvertime(to),
  }
}

/**
 * Limits the people listed with their flags. The numbers under `flagged` still count everybody.
 */
const MOST_FLAGGED = 100

/** The people of a report, each with their own figures. */
export function hoursPeople(
  call: ReadCall,
  query: HoursQuery,
  { by, down }: HoursOrder,
  { after, limit = PAGE_LENGTH }: PageAsked,
): Page<HoursPerson> {
  // `after` is the place at which the last page ended. With 4 people and a limit of 3, the first
  // page ends at 3 and gives "3" as next; the second ends at 6, holds the fourth person and has no
  // next.
  const end = Number(after ?? 0) + limit
  const pageOf = <Item>(all: Item[]) => all.slice(end - limit, end)
  const pageWith = (items: HoursPerson[], total: number) => ({
    items,
    next: end < total ? String(end) : undefined,
    total,
  })
  if (by === 'name' || by === 'dept') {
    // nobody else's figures have to be known
    const order = nameOrder(by, down)
    // The page is cut before anything is counted, so only its own people's hours are worked out.
    // The total still covers all that the query shows.
    const { counted, total, personOf } = countedHours(call, query, people =>
      pageOf(people.toSorted((one, other) => order(one.row, other.row))),
    )
    return pageWith(counted.map(personOf), total)
  }
  // Any other order depends on figures, so everybody shown has to be counted before the page can
  // be cut.
  const { counted, total, personOf } = countedHours(call, query)
  // thousands lie too far apart in memory to look each up again for every comparison
  const ranked = counted
    .map(one => ({
      ...{ one, name: one.row.name },
      figure: figureOf(by, { totals: one.totals, flags: one.flags.length }),
    }))
    .sort(figureOrder(down))
  // Shifts are looked up for the people of this page only.
  return pageWith(
    pageOf(ranked).map(({ one }) => personOf(one)),
    total,
  )
}

type Roster = ReturnType<typeof rosterOf>

/** `among` picks those to count, where not all that a query shows are wanted. */
function countedHours(call: ReadCall, query: HoursQuery, among = (shown: Roster) => shown) {
  const { ruleOn } = companyCalendar(call)
  const today = todayBd(call.now)
  const period = hoursPeriod(call, query)
  const { from, to } = period
  const roster = rosterOf(call, from, to)
  const names = patternNames(call)

  const { hoursOf } = onesHours(call, period)
  const isShown = isAsked(query)
  // Without a list nobody is left out by it, but an empty list leaves out everybody, as an empty
  // set still counts as given.
  const some = query.among && new Set(query.among)
  const shown = roster.filter(({ row }) => isShown(row) && (!some || some.has(row.id)))
  const counted = among(shown).map(({ person, row }): Counted => {
    const { totals, cells, flags, overtime } = hoursOf(person)
    return { person, row, totals, cells, flags, overtime }
  })
  const personOf = ({ person, row, totals, cells, flags }: Counted): HoursPerson => {
    // The shift is the one planned for the period's last day, or for today while the period still
    // runs, so a change planned for later doesn't show yet. Without a rule or a name for its
    // pattern it stays empty.
    const rule = ruleOn(plannedPerson(person), to < today ? to : today)
    const shift = names.get(rule?.patternId ?? '') ?? ''
    return { ...row, totals, cells, shift, flags: flags.length }
  }
  // Taken before `among` picks a page, as paging needs the number of all who match.
  return { ...period, roster, counted, total: shown.length, personOf }
}

interface Counted extends Omit<OnesHours, 'until'> {
  person: Rec<Person>
  row: RosterPerson
}

/** One person after the other: thousands lie too far apart in memory to go through them for each figure. */
function seriesOf(counted: Counted[], buckets: HoursBucket[]): HoursReport['series'] {
  // One sum for each bucket, in the same order. `people` is everybody counted, also in buckets
  // where some have no figures.
  const series = buckets.map(() => ({
    ...{ workedMin: 0, expectedMin: 0, late: 0, absent: 0 },
    ...{ overtimeMin: 0, people: counted.length },
  }))
  for (const { cells, overtime } of counted)
    for (const [place, sum] of series.entries()) {
      // Cells are matched to buckets by place. A missing cell or figure adds nothing.
      const { w = 0, e = 0, late = 0, absent = 0 } = cells[place] ?? {}
      sum.workedMin += w
      sum.expectedMin += e
      sum.late += late
      sum.absent += absent
      sum.overtimeMin += overtime[place] ?? 0
    }
  return series
}

const isSerious = ({ level }: KeptFlag) => level === 'serious'
/**
 * Flags of the same level keep the order in which they came, as sorting is stable.
 */
const seriousFirst = (flags: KeptFlag[]) =>
  flags.toSorted((one, other) => Number(isSerious(other)) - Number(isSerious(one)))

/** People with more serious ones come first, then those with more. */
const worstFirst = (flagged: Counted[]) =>
  flagged
    .map(one => ({ one, all: one.flags.length, serious: one.flags.filter(isSerious).length }))
    .sort((one, other) => other.serious - one.serious || other.all - one.all)
    .map(({ one }) => one)

type Team = ReturnType<typeof teamsOf>[number]

/** Each team of each department: people are added up once for all sums that a report shows. */
const teamsOf = (counted: Counted[]) =>
  [...groupBy(counted, ({ row }) => row.dept)].flatMap(([dept, theirs]) =>
    [...groupBy(theirs, ({ row }) => row.team)].map(([team, members]) => ({
      ...{ dept, team },
      sums: addUp(members.map(({ totals }) => totals)),
      flags: sumOf(members, ({ flags }) => flags.length),
    })),
  )

/**
 * By department, its teams are merged; by team, teams of the same name in different departments
 * become one group.
 */
const groupsOf = (teams: Team[], key: 'dept' | 'team') =>
  [...groupBy(teams, team => team[key])]
    .map(([name, some]): HoursGroup => {
      // Sums are merged before dividing, so that each person weighs the same. A team of one with a
      // weekly average of 2400 minutes and a team of three with 1200 each come to 6000 / 4 = 1500,
      // not to 1800, the middle of the two averages.
      const totals = averaged(addUp(some.map(({ sums }) => sums)))
      return { name, people: totals.people, totals, flags: sumOf(some, ({ flags }) => flags) }
    })
    .sort((one, other) => one.name.localeCompare(other.name))

const optionsOf = (roster: { row: RosterPerson }[], key: 'dept' | 'team') =>
  [...groupBy(roster, ({ row }) => row[key])]
    .map(([name, members]) => ({ name, n: members.length }))
    .sort((one, other) => one.name.localeCompare(other.name))
