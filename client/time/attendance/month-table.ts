/*
 * Turns month rows into plain tables for export: monthCsv makes one wide table, monthTables three
 * narrower ones. Both build on marksOf and totalsOf, so the two exports agree.
 */
import type { RowTable } from '../../../model/csv'
import type { AttendanceMonthRow } from '../../../model/time/attendance'
import { dayStatusOf } from '../day-status'

/**
 * Must keep the order and number of what totalsOf returns, as headings and values meet by
 * position.
 */
const TOTAL_HEADS = [
  'Present',
  'Late',
  'Half days',
  'Absent',
  'Paid leave',
  'Unpaid leave',
  'Overtime (h)',
  'Days to deduct',
]

/** The whole sheet in one table. */
export const monthCsv = (days: string[], rows: AttendanceMonthRow[]): RowTable => [
  ['Name', 'Team', ...days.map(day => day.slice(8)), ...TOTAL_HEADS],
  ...rows.map(row => [row.name, row.team, ...marksOf(row), ...totalsOf(row)]),
]

/** In three parts, as a page is only so wide. */
export function monthTables(days: string[], rows: AttendanceMonthRow[]): Record<string, RowTable> {
  // The end is exclusive: 0 to 16 gives days 1 to 16, and 16 onward gives 17 to 31, or 17 to 28 in
  // a short February.
  const half = (from: number, to?: number): RowTable => [
    ['Name', ...days.slice(from, to).map(day => String(Number(day.slice(8))))],
    ...rows.map(row => [row.name, ...marksOf(row).slice(from, to)]),
  ]
  return {
    summary: [['Name', 'Team', ...TOTAL_HEADS], ...rows.map(row => [row.name, row.team, ...totalsOf(row)])],
    days1: half(0, 16),
    days2: half(16),
  }
}

const marksOf = ({ days, basis }: AttendanceMonthRow) =>
  days.map((status, index) => dayStatusOf(status, basis[index]).short)

/**
 * Overtime is kept in minutes and written in hours: 90 becomes "1.5".
 */
const totalsOf = ({ totals }: AttendanceMonthRow) => [
  totals.present,
  totals.late,
  totals.half,
  totals.absent,
  totals.leave,
  totals.unpaid,
  (totals.overtimeMin / 60).toFixed(1),
  totals.deductDays,
]
