import { outranks } from '../../../model/access'
import { bdMoment, daysOf, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { personOn } from '../../../model/people/person'
import { dayCoverage } from '../../../model/time/day-coverage'
import { weeklyMinutes, weekStartOf } from '../../../model/time/pattern-arithmetic'
import { ACTIVE_REVIEWS } from '../../../model/time/reviews'
import type { ScheduleCell, ScheduleData, ScheduleRequest, ScheduleRow } from '../../../model/time/schedule'
import { awayRows, indexSchedule } from '../../../model/time/schedule-index'
import { isClosedWeekday } from '../../../model/time/work-week'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { companyCalendar, plannedPerson } from '../calendar'
import { balancesOf } from '../leave/balances'
import { patternNames } from '../patterns/pattern-records'
import { sourceText } from '../patterns/pattern-rules'
import { Reviews } from '../reviews/review-records'
import { answersFor, managesTime } from '../rights'
import { timeSettings } from '../settings'
import { attendanceFinder } from './attendance-cells'
import { markFinder } from './marks'
import { numbered } from './numbered'
import { planCell } from './plan-cell'
import { filterOptions, groupLabels, inGroups, isShown } from './schedule-filter'
import { seenSpans } from './seen-spans'
import { plannedAsSeen, type SeenPerson, visibleStaff } from './visible-staff'

const LONGEST = 100

/** Who works when: each person's planned days, leave and celebrations, as far as the caller may know. */
export function schedule(call: ReadCall, request: ScheduleRequest): ScheduleData {
  const { from, to, show, group, detail, away, lines } = request
  const dates = daysOf(from, to)
  if (!dates.length || dates.length > LONGEST) refuse('Choose a period of three months at most.')
  const { scheduleAll, schedulePendingToPeers, attendanceOn, weeklyOff } = timeSettings(call)
  const today = todayBd(call.now)
  const calendar = companyCalendar(call)
  const names = patternNames(call)
  const shownAsOn = from > today ? from : to < today ? to : today
  const patternOf = (person: SeenPerson['person']) => calendar.ruleOn(plannedPerson(person), shownAsOn)

  const visible = visibleStaff(call, from).map(({ person, isPeer }) => ({
    person: personOn(person, shownAsOn),
    isPeer,
  }))
  const all = visible.filter(isShown(call, show, person => patternOf(person)?.patternId))
  const [, personId] = show.split('person:')
  if (personId && !all.length) refuse("You can't see this person's schedule.", 'forbidden')

  const groupsOf = groupLabels(call, group, person => names.get(patternOf(person)?.patternId ?? ''))
  const { groups, listed } = inGroups(away ? whoIsAway(call, request, all) : all, groupsOf, Boolean(lines))
  const shown = lines ? listed.slice(lines.from, lines.from + lines.count) : listed

  const cells = numbered<ScheduleCell>()
  const pats = numbered<{ name: string }>()
  const marksOn = markFinder(call)
  const attendance = attendanceFinder(call, from, to, lines && { in: shown.map(({ person }) => person.id) })

  const closed = new Set(dates.filter(day => isClosedWeekday(calendar, day)))
  const rows = shown.map(({ person, isPeer, gs }): ScheduleRow => {
    const planned = plannedAsSeen(call, { person, isPeer })
    const rule = patternOf(person)
    const body = calendar.plannedDay(planned, from > today ? from : today).pattern
    return {
      id: person.id,
      name: everyone(call).nameOf(person.id),
      title: person.jobTitle,
      scope: isPeer ? 'peer' : 'full',
      c: dates.map(day => {
        const plan = calendar.plannedDay(planned, day)
        const cell = planCell(plan, closed.has(day))
        if (isPeer) return cells.place(cell)
        if (plan.patternId && plan.patternId !== rule?.patternId) cell.other = true
        return cells.place(Object.assign(cell, attendance.cellOf(person, day)))
      }),
      ...(rule &&
        !isPeer && {
          pat: pats.place({ name: names.get(rule.patternId) ?? '' }),
          src: sourceText(call, rule),
        }),
      gs,
      weekMin: body && !isPeer ? weeklyMinutes(body) : 0,
    }
  })

  const holidays = new Map(calendar.holidays.map(holiday => [holiday.day, holiday]))
  return {
    from,
    to,
    today,
    now: bdMoment(call.now),
    weekStart: weekStartOf(weeklyOff),
    attendanceOn,
    tz: companyDetails(call).tz,
    days: dates.map(d => {
      const holiday = holidays.get(d)
      return {
        d,
        off: closed.has(d),
        ...(holiday && (holiday.kind === 'optional' ? { opt: holiday.name } : { hol: holiday.name })),
        ...(holiday?.estimate && { est: true }),
      }
    }),
    rows,
    ...(lines && { lines: { from: lines.from, of: listed.length } }),
    cells: cells.list,
    ...seenSpans(call, shown, { from, to }),
    marks: shown.flatMap(({ person, isPeer }, r) =>
      dates.flatMap(d => marksOn(person, d, isPeer).map(mark => ({ r, d, ...mark }))),
    ),
    flags: reviewFlags(call, shown, { from, to }),
    ...(detail && {
      actual: shown.flatMap(({ person, isPeer }, r) => {
        const times = isPeer ? undefined : attendance.timesOf(person, from)
        return times ? [{ r, ...times }] : []
      }),
    }),
    pats: pats.list,
    groups,
    group,
    opts: {
      ...(personId && {
        pick: visible.map(({ person }) => [person.id, person.name, person.team, person.jobTitle]),
      }),
      ...filterOptions(call, visible, person => patternOf(person)?.patternId ?? '', names),
    },
    me: {
      fullOthers: managesTime(call),
      owner: outranks(call.me.role, 'owner'),
      settings: { scheduleAll, schedulePendingToPeers },
    },
    ...(personId &&
      !shown[0]?.isPeer && {
        bal: balancesOf(call, personId).map(({ name, color, left, taken }) => ({ name, color, left, taken })),
      }),
  }
}

/** How many work on each day, of everybody whom a request shows. */
export function coverage(call: ReadCall, request: ScheduleRequest) {
  const index = everybodysDays(call, request)
  return dayCoverage(index, [...index.data.rows.keys()])
}

function whoIsAway(call: ReadCall, request: ScheduleRequest, people: SeenPerson[]) {
  const index = everybodysDays(call, { ...request, away: undefined })
  const away = new Set(awayRows(index).map(row => index.data.rows[row]?.id))
  return people.filter(({ person }) => away.has(person.id))
}

const everybodysDays = (call: ReadCall, request: ScheduleRequest) =>
  indexSchedule(schedule(call, { ...request, group: 'none', detail: undefined, lines: undefined }))

/** Person-days with a review that waits, for who reviews them. */
function reviewFlags(call: ReadCall, shown: SeenPerson[], day: { from: string; to: string }) {
  const rowsOf = groupBy([...shown.keys()], row => shown[row]?.person.id)
  return call
    .records(Reviews)
    .find({ day, status: { in: ACTIVE_REVIEWS } })
    .filter(({ personId }) => answersFor(call, personId))
    .flatMap(({ personId, day: d }) => (rowsOf.get(personId) ?? []).map(r => ({ r, d })))
}
