/*
 * Pairs each comparable figure of a person with a heading and a function that writes its cell, and
 * lists ready-made sort orders. The keys of the column record double as the sort keys a heading
 * press sends, so a key has to stay a valid figure name. The record's type makes the compiler ask
 * for a column for each figure but 'early'.
 */
import type { HoursPerson } from '../../../model/time/hours'
import type { HoursFigure, HoursOrder } from '../../../model/time/hours-order'
import { HOW_COUNTED, hoursText, percentText } from './hours-words'

interface EveryoneColumn {
  label: string
  hint?: string
  text(person: HoursPerson): string
}

const count = (label: string, of: (person: HoursPerson) => number): EveryoneColumn => ({
  label,
  // A count of 0 shows as a dash: 3 late days read '3', none read '—'.
  text: person => (of(person) ? String(of(person)) : '—'),
})
const share = (label: string, hint: string, of: (person: HoursPerson) => number | null): EveryoneColumn => ({
  label,
  hint,
  // Unlike a count, a share of 0 isn't swapped for a dash here; 0 and null both go to percentText,
  // which settles the wording.
  text: person => percentText(of(person)),
})

/** The figures of a person that can be compared. */
export const EVERYONE_COLUMNS: Record<Exclude<HoursFigure, 'early'>, EveryoneColumn> = {
  worked: { label: 'Worked', text: ({ totals }) => hoursText(totals.workedMin) },
  pct: share(
    'Of expected',
    'Hours worked as a share of the hours their working pattern expects',
    ({ totals }) => totals.hoursPct,
  ),
  attendance: share('Attendance', HOW_COUNTED.attendance, ({ totals }) => totals.attendanceRate),
  punctuality: share('On time', HOW_COUNTED.onTime, ({ totals }) => totals.punctuality),
  late: count('Late', ({ totals }) => totals.late),
  absent: count('Absent', ({ totals }) => totals.absent),
  leave: count('Leave', ({ totals }) => totals.leave + totals.unpaid),
  flags: count('Flags', ({ flags }) => flags),
}

/** The orders to choose from where there are no headings to press. */
export const PHONE_SORTS: (HoursOrder & { label: string })[] = [
  { label: 'Most flags', by: 'flags', down: true },
  { label: 'Most hours', by: 'worked', down: true },
  { label: 'Lowest % of expected', by: 'pct', down: false },
  { label: 'Most late', by: 'late', down: true },
  { label: 'Most absent', by: 'absent', down: true },
  { label: 'Lowest attendance', by: 'attendance', down: false },
  { label: 'Least on time', by: 'punctuality', down: false },
  { label: 'Name', by: 'name', down: false },
]
