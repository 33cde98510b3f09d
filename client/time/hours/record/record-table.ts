/*
 * Turns a record with a period into the rows of its exports. The CSV is a single table with any
 * deductions appended after a blank row, while the PDF gets separate named tables for the summary,
 * the deductions and the days. Both draw on the same small helpers, so statuses and deductions are
 * worded alike in either file.
 */
import type { RowTable } from '../../../../model/csv'
import { dayOfMoment, WEEKDAY_ABBR, weekdayOf } from '../../../../model/dates'
import { durationText } from '../../../../model/durations'
import type { Deduction } from '../../../../model/time/deductions'
import type { HoursTotals, PersonRecord, RecordDay } from '../../../../model/time/hours'
import { onClock } from '../../../core/own-clock'
import { dayStatusOf } from '../../day-status'
import { hoursText, measureLines, percentText } from '../hours-words'

/**
 * A record whose period is known to be there; callers check that first, and the builders below
 * then read it without testing.
 */
export type WithPeriod = PersonRecord & { period: NonNullable<PersonRecord['period']> }

export function recordFileName({ person, period }: WithPeriod) {
  // Each run of characters other than letters, marks and digits becomes one hyphen, and hyphens at
  // the ends are trimmed: "Night Desk (B)" gives "night-desk-b". Keeping marks (\p{M}) stops names
  // written with combining accents from being split.
  const name = person.name
    .toLowerCase()
    .replaceAll(/[^\p{L}\p{M}\p{N}]+/gu, '-')
    .replaceAll(/^-|-$/g, '')
  return `attendance-${name}-${period.from}-to-${period.to}`
}

export const recordSubtitle = ({ person }: PersonRecord) =>
  [person.name, person.title, person.pid, person.shift.name].filter(Boolean).join(' · ')

/**
 * Zero gives an empty cell, so in the CSV a day without work is blank under h:mm but still 0 under
 * minutes, where a sum needs a number.
 */
const spent = (minutes: number) => (minutes ? durationText(minutes) : '')

/** The days, and below them what was taken off. */
export const recordCsv = ({ period }: WithPeriod): RowTable => [
  [
    'Date',
    'Day',
    'Plan',
    'In',
    'Out',
    'Break (min)',
    'Breaks',
    'Worked (h:mm)',
    'Worked (min)',
    'Late (min)',
    'Status',
    'Leave',
    'Check-in review',
    'Deductions',
  ],
  ...period.days.map(day => [
    day.d,
    WEEKDAY_ABBR[weekdayOf(day.d)] ?? '',
    onClock(day.plan),
    onClock(day.in),
    onClock(day.out),
    day.breakMin,
    day.breaks,
    spent(day.workedMin),
    day.workedMin,
    day.lateMin,
    statusText(day) + (day.lateMin ? ` (${durationText(day.lateMin)} late)` : ''),
    day.leave,
    day.review,
    deductedText(day),
  ]),
  ...(period.deductions.length ? [[], ['Time deductions'], ...deductionRows(period.deductions)] : []),
]

/**
 * The headings and the row cells are matched by position alone, so a column has to be added to
 * both. An empty decidedAt leaves a trailing space after the name, which trim removes. A withdrawn
 * deduction stays listed, with who gave it back and the reason if there is one.
 */
const deductionRows = (deductions: Deduction[]): RowTable => [
  ['Date', 'Taken off', 'Reason', 'Asked by', 'Approved by', 'Status', 'Their side'],
  ...deductions.map(({ day, minutes, reason, requestedBy, decidedBy, decidedAt, theirSide, ...given }) => [
    day,
    durationText(minutes),
    reason,
    requestedBy,
    `${decidedBy} ${decidedAt && dayOfMoment(decidedAt)}`.trim(),
    given.status === 'withdrawn'
      ? `Given back by ${given.withdrawnBy}${given.withdrawReason && `: ${given.withdrawReason}`}`
      : 'Taken off',
    theirSide,
  ]),
]

/**
 * With no deductions the spread receives 0, which adds no key, so the PDF has no empty table. In
 * the Breaks cell a zero total or count is dropped by the filter; 45 minutes over 2 breaks prints
 * the duration followed by "(2)".
 */
export const recordPdf = ({ period }: WithPeriod): Record<string, RowTable> => ({
  summary: [['Measure', 'Value', "How it's counted"], ...recordSummaryRows(period.totals)],
  ...(period.deductions.length && { deductions: deductionRows(period.deductions) }),
  days: [
    ['Date', 'Plan', 'In', 'Out', 'Breaks', 'Worked', 'Late', 'Status', 'Leave', 'Review', 'Deducted'],
    ...period.days.map(day => [
      day.d,
      onClock(day.plan),
      onClock(day.in),
      onClock(day.out),
      [spent(day.breakMin), day.breaks && `(${day.breaks})`].filter(Boolean).join(' '),
      spent(day.workedMin),
      spent(day.lateMin),
      statusText(day),
      day.leave,
      day.review,
      deductedText(day),
    ]),
  ],
})

/**
 * No deduction gives an empty cell, and a deduction without a reason gives the duration with no
 * colon.
 */
const deductedText = ({ deductedMin, deductWhy }: RecordDay) =>
  deductedMin ? durationText(deductedMin) + (deductWhy && `: ${deductWhy}`) : ''

const statusText = ({ status, basis }: RecordDay) => dayStatusOf(status, basis).label

function recordSummaryRows(totals: HoursTotals): RowTable {
  // These choose the explanation in the third column. On time checks came first, so weekly hours
  // are mentioned only when nothing was counted. Leave adds the unpaid days to its figure: 5 and 2
  // show as 7, with "2 unpaid" beside it.
  const { came, weeklyPeople, sched, expectedMin, hoursPct, lateMin, unpaid } = totals
  const lines = measureLines(totals)
  return [
    [
      'On time',
      percentText(totals.punctuality),
      came
        ? lines.onTime
        : weeklyPeople
          ? 'No set start time: weekly hours'
          : 'No set start time in this period',
    ],
    [
      'Attendance',
      percentText(totals.attendanceRate),
      sched || weeklyPeople ? lines.attendance : 'No set working days in this period',
    ],
    [
      'Hours worked',
      hoursText(totals.workedMin),
      expectedMin ? `${percentText(hoursPct)} of ${hoursText(expectedMin)} expected` : 'Nothing expected yet',
    ],
    ['Late', totals.late, lateMin ? `${hoursText(lateMin)} in all` : ''],
    ['Absent', totals.absent, 'Working days with no check-in and no leave'],
    ['Leave', totals.leave + unpaid, unpaid ? `${unpaid} unpaid` : ''],
    ['Overtime', hoursText(totals.overtimeMin), ''],
  ]
}
