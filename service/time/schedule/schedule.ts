/*
 * Builds the schedule for a period: one row for each person shown, one cell for each date, with
 * leave spans, marks and review flags beside them. askedPeople settles who and which dates are
 * asked for, then an away filter and a window of lines may narrow the people before cells are
 * made. coverage and the away filter use a lighter index over everybody asked about. Rows are
 * known by their place in the list, so spans, marks, flags and times must come from the same array
 * as the rows.
 */
import { outranks } from '../../../model/access'
import { bdMoment, daysOf, todayBd } from '../../../model/dates'
import { remembered } from '../../../model/remembered'
import { dayCoverage } from '../../../model/time/day-coverage'
import type { DayPlan, PatternRule } from '../../../model/time/day-plan'
import { weeklyMinutes, weekStartOf } from '../../../model/time/pattern-arithmetic'
import { ACTIVE_REVIEWS } from '../../../model/time/reviews'
import type {
  DayAttendance,
  ScheduleCell,
  ScheduleData,
  ScheduleRequest,
  ScheduleRow,
} from '../../../model/time/schedule'
import { awayRows, type DaysIndex, indexLeave, indexMarks } from '../../../model/time/schedule-index'
import { isClosedWeekday } from '../../../model/time/work-week'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { everyone } from '../../people'
import { companyCalendar } from '../calendar'
import { balancesOf } from '../leave/balances'
import { patternNames } from '../patterns/pattern-records'
import { sourceText } from '../patterns/pattern-rules'
import { Reviews } from '../reviews/review-records'
import { answersFor, managesTime } from '../rights'
import { timeSettings } from '../settings'
import { askedPeople } from './asked-people'
import { attendanceFinder } from './attendance-cells'
import { countedAttendance } from './counted-attendance'
import { marksOf } from './marks'
import { numbered } from './numbered'
import { planCell } from './plan-cell'
import type { ListedPerson } from './schedule-filter'
import { rowsAbout, seenSpans } from './seen-spans'
import { plannedAsSeen, type SeenPerson } from './visible-staff'

/** Who works when: each person's planned days, leave and celebrations, as far as the caller may know. */
export function schedule(call: ReadCall, request: ScheduleRequest): ScheduleData {
  const { from, to, group, detail, away, lines } = request
  const { scheduleAll, schedulePendingToPeers, attendanceOn, weeklyOff } = timeSettings(call)
  const today = todayBd(call.now)
  const calendar = companyCalendar(call)
  const names = patternNames(call)
  const { dates, visible, all, personId, grouped, options } = askedPeople(call, request)
  // The filter runs before the window is cut, so a window counts places among those who are away.
  const { groups, listed } = grouped(away ? whoIsAway(call, request, all) : all)
  // From 40 with a count of 20 gives places 40 to 59 of listed; past its end there are fewer rows,
  // or none.
  const shown = lines ? listed.slice(lines.from, lines.from + lines.count) : listed

  const cells = numbered<ScheduleCell>()
  const pats = numbered<{ name: string }>()
  // thousands have the same few
  const weekMinutes = remembered(weeklyMinutes)
  // A pattern id that has no name gets an empty one.
  const patternShown = remembered((rule: PatternRule) => ({
    pat: pats.place({ name: names.get(rule.patternId) ?? '' }),
    src: sourceText(call, rule),
  }))
  const attendance = attendanceFinder(call, from, to, lines && { in: shown.map(({ person }) => person.id) })

  const days = daysShown(call, dates)
  // Closed dates as a set, since every cell asks whether its day is one.
  const closed = new Set(days.flatMap(({ d, off }) => (off ? d : [])))
  const rows = shown.map(({ person, isPeer, rule, gs }): ScheduleRow => {
    const planned = plannedAsSeen(call, { person, isPeer })
    // Weekly minutes follow the pattern of one day, the later of from and today: for a period that
    // is over, today's pattern, and for one ahead, that of its first day.
    const body = calendar.plannedDay(planned, from > today ? from : today).pattern
    return {
      id: person.id,
      name: everyone(call).nameOf(person.id),
      title: person.jobTitle,
      scope: isPeer ? 'peer' : 'full',
      c: dates.map(day => {
        const plan = calendar.plannedDay(planned, day)
        // The steps below write into this cell, so it must not be an object that several days
        // share.
        const cell = planCell(plan, closed.has(day))
        // Placed before anything is added: a colleague's cell holds the plan, without attendance
        // or the mark for another pattern.
        if (isPeer) return cells.place(cell)
        if (plan.patternId && plan.patternId !== rule?.patternId) cell.other = true
        return cells.place(Object.assign(cell, attendance.cellOf(person, day)))
      }),
      gs,
      weekMin: body && !isPeer ? weekMinutes(body) : 0,
      // last: with fields after it, a spread is twenty times slower
      ...(rule && patternShown(rule)),
    }
  })

  return {
    from,
    to,
    today,
    now: bdMoment(call.now),
    weekStart: weekStartOf(weeklyOff),
    attendanceOn,
    tz: companyDetails(call).tz,
    days,
    rows,
    ...(lines && { lines: { from: lines.from, of: listed.length } }),
    cells: cells.list,
    ...seenSpans(call, shown, { from, to }),
    marks: marksOf(call, shown, dates),
    flags: reviewFlags(call, shown, { from, to }),
    ...(detail && {
      actual: shown.flatMap(({ person, isPeer }, r) => {
        // Asked for the first day alone, however long the period is.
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
      ...options(),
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

/**
 * Of two holidays on one day, the later in the calendar's list wins. An optional one goes to opt,
 * another kind to hol, and neither changes off.
 */
function daysShown(call: ReadCall, dates: string[]): ScheduleData['days'] {
  const calendar = companyCalendar(call)
  const holidays = new Map(calendar.holidays.map(holiday => [holiday.day, holiday]))
  return dates.map(d => {
    const holiday = holidays.get(d)
    return {
      d,
      off: isClosedWeekday(calendar, d),
      ...(holiday && (holiday.kind === 'optional' ? { opt: holiday.name } : { hol: holiday.name })),
      ...(holiday?.estimate && { est: true }),
    }
  })
}

/** How many work on each day, of everybody whom a request shows. */
export function coverage(call: ReadCall, request: ScheduleRequest) {
  const { all } = askedPeople(call, request)
  // keys() gives the places 0, 1, 2 and so on, so every row is counted.
  return dayCoverage(daysToCount(call, request, all), [...all.keys()])
}

function whoIsAway(call: ReadCall, request: ScheduleRequest, people: ListedPerson[]) {
  // Rows are places in people, which turns them back into persons.
  return awayRows(daysToCount(call, request, people)).flatMap(row => people[row] ?? [])
}

/** Of thousands, without what only a schedule shows, such as their times. */
function daysToCount(call: ReadCall, { from, to }: ScheduleRequest, people: SeenPerson[]): DaysIndex {
  const { plannedDay } = companyCalendar(call)
  const dates = daysOf(from, to)
  const days = daysShown(call, dates)
  const attendanceOn = countedAttendance(call, dates, people)
  // most people share the plan of a day, and what came of it
  const cellsOn = days.map(({ off }) =>
    remembered((plan: DayPlan) =>
      remembered((att?: DayAttendance): ScheduleCell => ({ ...planCell(plan, off), ...(att && { att }) })),
    ),
  )
  // These cells are shared between people with the same plan and attendance, so whoever reads them
  // must not change one.
  const cells = people.map(seen => {
    const planned = plannedAsSeen(call, seen)
    const attended = seen.isPeer ? undefined : attendanceOn(seen.person)
    return dates.map((d, day) => cellsOn[day]?.(plannedDay(planned, d))(attended?.[day]))
  })
  return {
    data: {
      days,
      rows: people.map(({ person: { id } }) => ({ id, name: everyone(call).nameOf(id) })),
      flags: reviewFlags(call, people, { from, to }),
    },
    ...indexLeave(seenSpans(call, people, { from, to }).spans),
    ...indexMarks(marksOf(call, people, dates)),
    // A row or day outside the index reads as none instead of failing.
    cell: (row, day) => cells[row]?.[day] ?? { k: 'none' },
  }
}

/** Person-days with a review that waits, for who reviews them. */
function reviewFlags(call: ReadCall, shown: SeenPerson[], day: { from: string; to: string }) {
  const reviews = call
    .records(Reviews)
    .find({ day, period: 'day', status: { in: ACTIVE_REVIEWS } })
    .filter(({ personId }) => answersFor(call, personId))
  const rowsOf = rowsAbout(reviews, shown)
  // Somebody shown in several rows gets the flag in each; a review of somebody who isn't shown
  // gives none.
  return reviews.flatMap(({ personId, day: d }) => (rowsOf.get(personId) ?? []).map(r => ({ r, d })))
}
