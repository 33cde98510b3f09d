/*
 * Sorts the people of a day's register into groups and sums them up in four figures.
 * REGISTER_FILTERS holds the tests, and registerFigures counts with those same tests, so a figure
 * and the list behind its filter agree. dayText words a single day.
 */
import type { AttendanceDay } from '../../../model/time/attendance'
import { dayStatusOf } from '../day-status'
import { HOW_COUNTED, isOftenLate } from '../hours/hours-words'

/**
 * A time alone isn't enough: the status has to be one of these three as well.
 */
const cameIn = ({ status, in: came }: AttendanceDay) =>
  ['present', 'late', 'half'].includes(status) && Boolean(came)
/**
 * Only a day judged by the clock can be on time or late; others who came in go under 'checked'.
 */
const isOnSetStart = ({ basis }: AttendanceDay) => basis === 'clock'
const isAway = ({ status }: AttendanceDay) =>
  ['leave', 'half_leave', 'off', 'holiday', 'none'].includes(status)

/** Ways to look at a day's register; the first four can be chosen. */
export const REGISTER_FILTERS = {
  in: { label: 'In', has: cameIn },
  ontime: { label: 'On time', has: day => cameIn(day) && isOnSetStart(day) && !day.lateMin },
  late: { label: 'Late', has: day => cameIn(day) && isOnSetStart(day) && day.lateMin > 0 },
  notin: { label: 'Not in', has: ({ status }) => status === 'upcoming' || status === 'absent' },
  checked: { label: 'Checked in, no set start', has: day => cameIn(day) && !isOnSetStart(day) },
  anytime: { label: 'Any time', has: day => day.status === 'flex' && !cameIn(day) },
  away: { label: 'Away or off', has: day => isAway(day) && !cameIn(day) },
} satisfies Record<string, { label: string; has(day: AttendanceDay): boolean }>
/**
 * Taken from the keys, so a new filter extends the type by itself.
 */
export type RegisterFilter = keyof typeof REGISTER_FILTERS

interface Figure {
  /**
   * The filter whose rows this figure counts or, for 'ontime', takes a share of.
   */
  filter: RegisterFilter
  label: string
  line: string
  value: string
  detail?: string
  /**
   * From 0 to 100, not a fraction.
   */
  pct?: number
  warn?: boolean
  info?: string
}

/** The day in four numbers. */
export function registerFigures(rows: AttendanceDay[], isToday: boolean): Figure[] {
  const count = (filter: RegisterFilter) => rows.filter(REGISTER_FILTERS[filter].has).length
  const today = isToday ? ' today' : ''
  // People without a set start: those not in yet plus those who came.
  const weekly = count('anytime') + count('checked')
  // What is left after those away and those on weekly hours. With 20 rows, 3 away and 3 weekly, 14
  // are on set hours and 17 are expected.
  const onSet = rows.length - count('away') - weekly
  const expected = onSet + weekly
  // The share on time leaves out those without a set start, as they can't be late. With 8 on time
  // and 2 late it is 80%, however many others came in.
  const cameWithStart = count('ontime') + count('late')
  // Stays undefined when nobody with a set start has come, so the figure shows a dash and not 0%,
  // which would read as everybody late.
  const onTimePct = cameWithStart ? Math.round((count('ontime') / cameWithStart) * 100) : undefined
  const setHours = onSet ? `${onSet} on set hours, ` : ''
  return [
    {
      filter: 'in',
      label: isToday ? 'In today' : 'Came in',
      line: weekly
        ? `${setHours}${weekly} on weekly hours (any time${today}); leave and days off left out`
        : `Of ${expected} expected${today}; leave and days off left out`,
      value: String(count('in')),
      detail: `of ${expected}`,
      pct: expected ? (count('in') / expected) * 100 : 0,
    },
    {
      filter: 'ontime',
      label: 'On time',
      line: cameWithStart
        ? `${count('ontime')} of ${cameWithStart} came in on time`
        : count('checked')
          ? 'Nobody here has a set start time'
          : 'Nobody has come in yet',
      value: onTimePct === undefined ? '—' : `${onTimePct}%`,
      pct: onTimePct ?? 0,
      warn: isOftenLate(onTimePct),
      info: HOW_COUNTED.onTime,
    },
    {
      filter: 'late',
      label: 'Late',
      line: 'In at or after the start plus grace',
      value: String(count('late')),
      warn: count('late') > 0,
    },
    {
      filter: 'notin',
      label: isToday ? 'Not in yet' : 'Absent',
      line: [
        `Of ${onSet} on set hours`,
        count('anytime') && `${count('anytime')} on weekly hours not in${isToday ? ' yet (any time)' : ''}`,
        `${count('away')} away or off`,
      ]
        .filter(Boolean)
        .join(' · '),
      value: String(count('notin')),
    },
  ]
}

/** A flexible day has no hours to be late for. */
export function dayText({ status, basis }: AttendanceDay, isToday: boolean) {
  // Answered before the general label, since the words for a flexible day depend on whether it is
  // today.
  if (status === 'flex') return isToday ? 'Any time today' : 'No set hours'
  return dayStatusOf(status, basis).label
}
