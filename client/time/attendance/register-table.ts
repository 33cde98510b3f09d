/*
 * Turns attendance days into a table for CSV: the header row first, then one row per day. The
 * cells must keep the header's order, as nothing else ties them.
 */
import type { RowTable } from '../../../model/csv'
import type { AttendanceDay } from '../../../model/time/attendance'
import { onClock } from '../../core/own-clock'
import { dayText } from './register-figures'

export const registerTable = (rows: AttendanceDay[], isToday: boolean): RowTable => [
  ['Name', 'Team', 'Status', 'In', 'Out', 'Late (min)', 'Worked (min)', 'Leave'],
  ...rows.map(row => [
    row.name,
    row.team,
    dayText(row, isToday),
    onClock(row.in),
    onClock(row.out),
    row.lateMin,
    row.workedMin,
    row.leave,
  ]),
]
