import { useState } from 'react'
import { monthEnd, monthYear, parseIsoDate, shortDay } from '../../../model/dates'
import type { AttendanceMonth, AttendanceMonthRow } from '../../../model/time/attendance'
import type { DayBasis, DayStatus } from '../../../model/time/judged-day'
import { errorString } from '../../core/error-texts'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { mergeClasses } from '../../ui/merge-classes'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { MonthPicker } from '../../ui/pickers/month-picker'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { ToolbarRow } from '../../ui/toolbar'
import { useTime } from '../use-time-boot'
import { ATTENDANCE_STATUS, dayStatusOf } from './day-status'
import { monthCsv, monthTables } from './month-table'

/** The sheet payroll uses: a coded cell a day, and what comes off pay. */
export function MonthSheet({ month: opened, person: openedFor = '' }: { month?: string; person?: string }) {
  const { today, settings } = useTime().boot
  const [month, setMonth] = useState(opened ?? today.slice(0, 7))
  const [person, setPerson] = useState(openedFor)
  const { data, error, reload } = useLoaded(() => rpc('time.attendance.month', month, ''), [month])
  useAreaRefresh(reload)
  const rows = (data?.rows ?? []).filter(({ personId }) => !person || personId === person)
  const chosen = person && rows[0]?.name

  return (
    <section className="grid gap-4">
      <ToolbarRow
        end={
          data && (
            <DownloadButtons
              onClick={() => downloadCsv(`attendance-${month}`, monthCsv(data.days, rows))}
              pdf={() =>
                exportPdf('time.attendance.month', monthTables(data.days, rows), {
                  to: month,
                  ...(chosen && { subtitle: chosen }),
                })
              }
            />
          )
        }
      >
        <MonthPicker value={month} onChange={setMonth} ahead={0} />
        {(data?.rows.length ?? 0) > 1 && (
          <FilterPicker
            label="Person"
            value={person}
            onChange={setPerson}
            options={[
              { id: '', label: 'Everyone' },
              ...(data?.rows ?? []).map(({ personId, name }) => ({ id: personId, label: name })),
            ]}
          />
        )}
      </ToolbarRow>
      {!data && Boolean(error) && <ErrorState error={errorString(error)} retry={reload} />}
      {!data && !error && <SectionSkeleton rows={8} />}
      {data?.rows.length === 0 && (
        <EmptyState title="Nobody to show" body="People who report to you appear here." />
      )}
      {data && rows.length > 0 && (
        <>
          <MonthGrid month={data} rows={rows} today={today} weeklyOff={settings.weeklyOff} />
          <Legend rows={rows} />
          <p className="text-compact text-muted">
            Payroll takes "Days off pay" off basic pay when a new month's salary sheet is opened
            {settings.latesPerDay > 0 && `; every ${settings.latesPerDay} lates count as one day`}.
          </p>
        </>
      )}
    </section>
  )
}

interface MonthGridProps {
  month: AttendanceMonth
  rows: AttendanceMonthRow[]
  today: string
  weeklyOff: number[]
}

function MonthGrid({ month: { days, holidays }, rows, today, weeklyOff }: MonthGridProps) {
  const isClosed = (day: string) =>
    weeklyOff.includes(parseIsoDate(day).getUTCDay()) || Boolean(holidays[day])
  return (
    <div data-tour="att-month" className="quiet-scroll overflow-x-auto rounded-lg border border-line bg-card">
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
    </div>
  )
}

const NAME_CELL = 'sticky left-0 z-10 max-w-44 truncate bg-card px-3 py-2 text-left max-sm:max-w-28'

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

const PLAIN: DayStatus[] = ['off', 'flex']

/** One day's code in its colour. */
function DayCodeChip({ status, basis }: { status: DayStatus; basis: DayBasis | undefined }) {
  const { label, short, color, outlined } = dayStatusOf(status, basis)
  return (
    <span
      className={mergeClasses(
        'mx-auto grid size-6 place-items-center rounded-sm font-medium text-2xs',
        outlined && 'shadow-[inset_0_0_0_1px_var(--line-strong)]',
      )}
      style={{
        background: PLAIN.includes(status) ? 'var(--surface)' : color,
        color: inkOn(status, outlined),
      }}
    >
      <span
        aria-hidden="true"
        className={status === 'holiday' ? 'rounded-xs bg-card px-0.5 leading-tight' : ''}
      >
        {short}
      </span>
      <span className="sr-only">{label}</span>
    </span>
  )
}

/** Status colours are made to be read on paper, so paper reads on them, in both themes. */
function inkOn(status: DayStatus, outlined?: boolean) {
  if (status === 'leave') return '#fff'
  const isOnPaper = outlined || PLAIN.includes(status) || status === 'holiday' || status === 'half_leave'
  return isOnPaper ? 'var(--ink)' : 'var(--paper)'
}

const CODES: DayStatus[] = [
  'present',
  'late',
  'half',
  'absent',
  'leave',
  'half_leave',
  'holiday',
  'off',
  'flex',
]

function Legend({ rows }: { rows: AttendanceMonthRow[] }) {
  const hasWeekly = rows.some(({ days, basis }) =>
    days.some((status, index) => status === 'present' && basis[index] === 'week'),
  )
  return (
    <ul className="flex flex-wrap gap-x-4 gap-y-2 text-compact text-muted">
      {CODES.map(status => (
        <li key={status} className="flex items-center gap-1.5">
          <DayCodeChip status={status} basis="clock" />
          <span aria-hidden="true">{ATTENDANCE_STATUS[status].label}</span>
        </li>
      ))}
      {hasWeekly && (
        <li className="flex items-center gap-1.5">
          <DayCodeChip status="present" basis="week" /> Checked in (weekly hours)
        </li>
      )}
    </ul>
  )
}
