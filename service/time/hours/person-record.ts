/*
 * Puts together what one person's attendance page shows. The person is looked up in the roster of
 * those the caller may see, and their last twelve months are counted once; totals, trend, streaks,
 * months, weeks and recent days are all cut from that one count. A period asked for is counted
 * separately, as it may lie outside those months, and brings its reviews and deductions along.
 */
import { addDays, monthEnd, monthStart, monthYear, shortDay, todayBd, weekStart } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import type { DayPlan } from '../../../model/time/day-plan'
import type { PersonRecord, RecordDay } from '../../../model/time/hours'
import { allowanceOf } from '../../../model/time/judged-day'
import { usualHours, weekStartOf } from '../../../model/time/pattern-arithmetic'
import type { ReviewStatus } from '../../../model/time/reviews'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames } from '../../people'
import { timeOf } from '../attendance/attendance-records'
import { hoursText, leaveText } from '../attendance/register'
import { rosterOf } from '../attendance/roster'
import { companyCalendar, plannedPerson } from '../calendar'
import { deductionView } from '../deductions/deduct-time'
import { Deductions } from '../deductions/deduction-records'
import { Patterns } from '../patterns/pattern-records'
import { timePolicy } from '../policy'
import { Reviews } from '../reviews/review-records'
import { answersFor } from '../rights'
import { timeSettings } from '../settings'
import { mayWarn } from '../warnings/warnings'
import { type CountedDay, type CountedWeek, cameOnClock, dayCounter, isLate } from './counted-days'
import { hoursFlags, seenFlags } from './hours-flags'
import { averageWeek, totalsOf } from './hours-totals'

/**
 * The running month is one of them, so on 15 June the year begins on 1 July of the year before.
 */
const MONTHS = 12
/**
 * Counts the running week too: the recent days begin five weeks before its first day.
 */
const RECENT_WEEKS = 6

/** One person's attendance: the period asked for, and the last twelve months. */
export function personRecord(
  call: ReadCall,
  personId: string,
  period: { from: string; to: string } | null,
): PersonRecord {
  const today = todayBd(call.now)
  const yearFrom = monthStart(today, 1 - MONTHS)
  // The roster reaches past today where the period does. Somebody who isn't in it is refused in
  // the same words whether they exist or not.
  const { person, row } =
    rosterOf(call, yearFrom, period && period.to > today ? period.to : today).find(
      one => one.row.id === personId,
    ) ?? refuse("You can't see this person's attendance.", 'forbidden')
  const policy = timePolicy(call)
  const firstWeekday = weekStartOf(timeSettings(call).weeklyOff)
  const { days, weeks } = dayCounter(call, yearFrom, today, { personId })(person)
  // Days go by their own date, but a week belongs whole to the span in which it ends: one from 29
  // May to 4 June counts for June only.
  const between = (from: string, to: string) =>
    totalsOf(
      days.filter(({ day }) => day >= from && day <= to),
      weeks.filter(({ end }) => end >= from && end <= to),
      policy,
    )
  // Two spans that never overlap: on 15 June, 1 April to 15 June is set against 1 January to 31
  // March. An average week of 0 is passed on as null below.
  const [lately, before] = [
    between(monthStart(today, -2), today),
    between(monthStart(today, -5), monthEnd(today, -3)),
  ]
  // Without an average, 0 is compared with the limit below. That limit is in hours and these are
  // minutes: at 48 hours, 2880 is not yet over and 2881 is.
  const weekMin = averageWeek(weeks)
  // Also decides who gets the flags: those who answer for the person and the person themselves,
  // while others get an empty list.
  const answers = answersFor(call, personId)

  return {
    person: { ...row, ...whoOf(call, person, today) },
    today,
    period: period ? periodOf(call, person, period) : undefined,
    canDeduct: answers,
    canWarn: mayWarn(call, personId),
    flags:
      answers || personId === call.me.id
        ? seenFlags(call, row, hoursFlags(personId, { days, weeks }, policy)).reverse()
        : [],
    totals: between(yearFrom, today),
    trend: {
      attendance: [lately.attendanceRate, before.attendanceRate],
      punctuality: [lately.punctuality, before.punctuality],
      avgWeekMin: [lately.avgWeekMin || null, before.avgWeekMin || null],
    },
    streaks: streaksOf(days, weeks),
    months: Array.from({ length: MONTHS }, (_, place) => {
      // Goes forward from the oldest month, so the running one comes last; its totals stop at
      // today, as no later day was counted.
      const month = monthStart(yearFrom, place)
      return { label: monthYear(month).replace(/^(\w{3})\w*/, '$1'), totals: between(month, monthEnd(month)) }
    }),
    weeks: weeks.map(({ start, days: week, worked, expected }) => ({
      key: start,
      label: shortDay(start),
      workedMin: worked,
      expectedMin: expected,
      late: week.filter(isLate).length,
      absent: week.filter(({ status }) => status === 'absent').length,
    })),
    recent: days
      .filter(({ day }) => day >= addDays(weekStart(today, firstWeekday), -7 * (RECENT_WEEKS - 1)))
      .map(({ day, status, attendance, missedOut, workedMin }) => ({
        d: day,
        status,
        in: timeOf(attendance?.in),
        out: timeOf(attendance?.out),
        missed: missedOut,
        workedMin,
      })),
    policy,
    yearAvg: {
      on: !policy.off.includes('yearAvgH'),
      weekMin,
      over: (weekMin ?? 0) > policy.yearAvgH * 60,
      limitH: policy.yearAvgH,
    },
  }
}

/**
 * The shift is taken from today's plan, not from the period asked for. Departments without a known
 * name are left out.
 */
function whoOf(call: ReadCall, person: Rec<Person>, today: string) {
  const departments = departmentNames(call)
  const plan = companyCalendar(call).plannedDay(plannedPerson(person), today)
  // For a rotating pattern only today's entry is passed on, so the hours are those of today's
  // shift. Where there is no pattern, start and end stay undefined.
  const hours = usualHoursOf(plan)
  return {
    title: person.jobTitle,
    depts: person.departmentIds.flatMap(id => departments.get(id) ?? []),
    start: person.startDate || undefined,
    shift: {
      name: call.records(Patterns).get(plan.patternId ?? '')?.name ?? '',
      start: hours?.start,
      end: hours?.end,
      breakMin: allowanceOf(plan),
    },
  }
}

/** Where shifts change from week to week, those of the day. */
const usualHoursOf = ({ pattern, day }: DayPlan) =>
  pattern && usualHours(pattern.arrangement === 'rotating' ? { ...pattern, days: day ? [day] : [] } : pattern)

/**
 * Counts anew from `from` to `to` rather than filtering the year's days, so its weeks are those
 * the counter gives for this span.
 */
function periodOf(call: ReadCall, person: Rec<Person>, { from, to }: { from: string; to: string }) {
  const { days, weeks } = dayCounter(call, from, to, { personId: person.id })(person)
  const totals = totalsOf(days, weeks, timePolicy(call))
  // One word for each day, from reviews of single days only; a day without one gets an empty text.
  const reviews = new Map(
    call
      .records(Reviews)
      .find({ personId: person.id, day: { from, to }, period: 'day' })
      .map(({ day, status }) => [day, REVIEW_WORDS[status]]),
  )
  // A withdrawn deduction is listed only if somebody had decided on it; one withdrawn before that
  // is left out, as are those still waiting.
  const deductions = call
    .records(Deductions)
    .find({ personId: person.id, day: { from, to } }, { by: 'day' })
    .filter(({ status, decidedBy }) => status === 'approved' || (status === 'withdrawn' && decidedBy))
  return {
    from,
    to,
    totals,
    days: days.map(day => ({ ...recordDay(day), review: reviews.get(day.day) ?? '' })),
    deductions: deductions.map(deduction => deductionView(call, deduction)),
  }
}

/**
 * Typed by `ReviewStatus`, so a new status won't compile until it has its words here.
 */
const REVIEW_WORDS: Record<ReviewStatus, string> = {
  open: 'Review open',
  asked: 'Review open, asked',
  replied: 'Review open, answered',
  dismissed: 'Review dismissed',
  recorded: 'Review recorded',
}

/**
 * Leaves out `review`, which the caller adds from its own map. A day without attendance still
 * gives a row, with 0 breaks.
 */
function recordDay(day: CountedDay): Omit<RecordDay, 'review'> {
  const { attendance } = day
  return {
    d: day.day,
    plan: hoursText(day),
    in: timeOf(attendance?.in),
    out: timeOf(attendance?.out),
    breakMin: day.breakMin,
    breaks: attendance?.breaks.length ?? 0,
    workedMin: day.workedMin,
    lateMin: day.lateMin,
    status: day.status,
    basis: day.basis,
    leave: leaveText(day),
    deductedMin: day.deductedMin,
    deductWhy: day.deductWhy,
  }
}

/** Days off, holidays and leave neither add to a run nor end it. */
function streaksOf(days: CountedDay[], weeks: CountedWeek[]) {
  // `onTime` is the run still going on the last day, `bestOnTime` the longest of all. On time
  // twice, a day off, on time, late, on time gives 1 and 3.
  let onTime = 0
  let bestOnTime = 0
  for (const day of days) {
    // A day that is present but not by the clock doesn't add to the run.
    if (day.status === 'present' && cameOnClock(day)) onTime++
    else if (isLate(day) || ['half', 'absent'].includes(day.status)) onTime = 0
    bestOnTime = Math.max(bestOnTime, onTime)
  }
  // A week in which nothing was expected is not perfect, however much was worked. A single late
  // minute or a missed check-out spoils one even if the hours were reached.
  const isPerfect = ({ days: week, worked, expected }: CountedWeek) =>
    expected > 0 &&
    worked >= expected &&
    week.every(({ status, lateMin, missedOut }) => status !== 'absent' && !lateMin && !missedOut)
  return { onTime, bestOnTime, perfectWeeks: weeks.filter(isPerfect).length }
}
