/*
 * Draws a month of attendance as a table with a row for each person, a coded cell for each day and
 * the totals at the end. MonthGrid makes the headings and hands each person to MonthSheetRow,
 * which walks the same list of days, so headings and cells line up. Both take the total columns
 * from TOTALS and the look of the sticky name column from NAME_CELL.
 */
import { useRef } from 'react'
import { monthEnd, monthYear, shortDay } from '../../../model/dates'
import type { AttendanceMonth, AttendanceMonthRow } from '../../../model/time/attendance'
import { isClosedWeekday, type WorkWeeks } from '../../../model/time/work-week'
import { mergeClasses } from '../../ui/merge-classes'
import { ScrollRegion } from '../../ui/scroll-region'
import { DayCodeChip } from '../day-code-chip'
import { dayStatusOf } from '../day-status'
import { useTodayInView } from '../use-today-in-view'

interface MonthGridProps {
  /**
   * days holds ISO dates in column order; holidays gives the name of a holiday by its date.
   */
  month: Pick<AttendanceMonth, 'days' | 'holidays'>
  rows: AttendanceMonthRow[]
  today: string
  weeks: WorkWeeks
}

/** A line a person: their days, and what pay counts of them. */
export function MonthGrid({ month: { days, holidays }, rows, today, weeks }: MonthGridProps) {
  // A weekday off or a named holiday. This only fades the day's heading; the cell's code comes
  // from the person's own status.
  const isClosed = (day: string) => isClosedWeekday(weeks, day) || Boolean(holidays[day])
  const box = useRef<HTMLDivElement>(null)
  // The first day changes with the month on show, and so tells one month from another.
  useTodayInView(box, days[0])
  return (
    <ScrollRegion
      ref={box}
      aria-label="Day by day"
      data-tour="att-month"
      className="rounded-lg border border-line bg-card"
    >
      <table className="num w-full border-collapse text-center text-compact">
        <thead className="text-muted">
          <tr>
            <th scope="col" className={mergeClasses(NAME_CELL, 'font-medium')}>
              {monthYear(monthEnd(days[0] ?? today))}
            </th>
            {days.map(day => (
              <th
                key={day}
                scope="col"
                aria-current={day === today && 'date'}
                title={holidays[day]}
                className={mergeClasses(
                  'px-0.5 py-2 font-normal',
                  isClosed(day) && 'text-faint',
                  day === today && 'font-semibold text-violet-ink',
                )}
              >
                {Number(day.slice(8))}
              </th>
            ))}
            {TOTALS.map(([label, , hint]) => (
              <th key={label} scope="col" title={hint} className="whitespace-nowrap px-2.5 py-2 font-medium">
                {label}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(row => (
            <MonthSheetRow key={row.personId} row={row} days={days} />
          ))}
        </tbody>
      </table>
    </ScrollRegion>
  )
}

/**
 * The column stays put while the days scroll under it, so it needs its own background and a
 * z-index, or the cells would show through the names.
 */
const NAME_CELL =
  'sticky left-0 z-10 max-w-44 bg-card px-3 py-2 text-left max-sm:max-w-28 max-sm:leading-tight sm:truncate'

/**
 * Headings and cells are both mapped from this list, so a column is added or moved here alone. The
 * tone is used only for a value other than 0; a 0 is faint. Leave adds paid and unpaid days: 2 and
 * 1 show as 3.
 */
const TOTALS: [label: string, value: (row: AttendanceMonthRow) => number, hint?: string, tone?: string][] = [
  ['Present', ({ totals }) => totals.present, 'Late days included'],
  ['Late', ({ totals }) => totals.late, undefined, 'text-warn'],
  ['Absent', ({ totals }) => totals.absent, undefined, 'text-bad'],
  ['Leave', ({ totals }) => totals.leave + totals.unpaid],
  [
    'Days off pay',
    ({ totals }) => totals.deductDays,
    'Days payroll takes off basic pay',
    'font-semibold text-bad',
  ],
]

function MonthSheetRow({ row, days }: { row: AttendanceMonthRow; days: string[] }) {
  return (
    <tr className="border-line border-t">
      <th scope="row" className={mergeClasses(NAME_CELL, 'font-medium text-sm')}>
        {row.name}
      </th>
      {days.map((day, index) => {
        // row.days and row.basis are matched to the date by position, not by key, so they must run
        // in the order of days. A position without a status becomes 'none'.
        const [status, basis] = [row.days[index] ?? 'none', row.basis[index]]
        return (
          <td
            key={day}
            className="p-0.5"
            title={`${shortDay(day, true)}: ${dayStatusOf(status, basis).label}`}
          >
            <DayCodeChip status={status} basis={basis} />
          </td>
        )
      })}
      {TOTALS.map(([label, value, , tone]) => (
        <td key={label} className={mergeClasses('px-2.5', value(row) ? tone : 'text-faint')}>
          {value(row)}
        </td>
      ))}
    </tr>
  )
}
