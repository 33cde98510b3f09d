import { useRef, useState } from 'react'
import { addDays, monthEnd, monthYear, parseIsoDate, shortDay } from '../../../model/dates'
import type { AttendanceMonth, AttendanceMonthRow } from '../../../model/time/attendance'
import type { HoursQuery, HoursReport } from '../../../model/time/hours'
import type { DayStatus } from '../../../model/time/judged-day'
import { errorString } from '../../core/error-texts'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useApp } from '../../shell'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { mergeClasses } from '../../ui/merge-classes'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { HoursFilterBar } from '../hours/hours-filter-bar'
import { TeamHoursView } from '../hours/team-hours-view'
import { useTime } from '../use-time-boot'
import { useTodayInView } from '../use-today-in-view'
import { DayCodeChip } from './day-code-chip'
import { ATTENDANCE_STATUS, dayStatusOf } from './day-status'
import { monthCsv, monthTables } from './month-table'

/** Hours against what was expected, and below them the sheet payroll uses: a coded cell a day. */
export function MonthSheet({ month, person = '' }: { month?: string; person?: string }) {
  const { today } = useTime().boot
  const { go } = useApp()
  const [query, setQuery] = useState<HoursQuery>(() => ({
    period: 'month',
    at: month && month !== today.slice(0, 7) ? `${month}-01` : today,
    from: addDays(today, -29),
    to: today,
    dept: '',
    team: '',
    personId: person,
  }))
  const asked = JSON.stringify(query)
  const hours = useLoaded(async () => ({ asked, report: await rpc('time.hours', query) }), [asked])
  useAreaRefresh(hours.reload)
  const report = hours.data?.report
  const isCurrent = hours.data?.asked === asked
  return (
    <div className="grid grid-cols-[minmax(0,1fr)] gap-4">
      <HoursFilterBar
        query={query}
        onChange={setQuery}
        report={report}
        today={today}
        onPolicy={report?.canSetPolicy ? () => go('time.setup', { s: 'rules' }) : undefined}
      />
      {!report && !hours.error && <SectionSkeleton rows={6} />}
      {Boolean(hours.error) && <ErrorState compact error={errorString(hours.error)} retry={hours.reload} />}
      {report && !hours.error && (
        <TeamHoursView report={report} query={query} onQuery={setQuery} fade={!isCurrent} />
      )}
      <DayByDay query={query} report={isCurrent ? report : undefined} />
    </div>
  )
}

interface DayByDayProps {
  query: HoursQuery
  /** of this very query: says who belongs in the sheet */
  report: HoursReport | undefined
}

function DayByDay({ query, report }: DayByDayProps) {
  const { today, settings } = useTime().boot
  const month = (query.period === 'custom' ? query.to : query.at).slice(0, 7)
  const { data, error, reload } = useLoaded(() => rpc('time.attendance.month', month, ''), [month])
  useAreaRefresh(reload)
  const isNarrowed = Boolean(query.dept || query.team || query.personId)
  const shown = isNarrowed ? new Set(report?.people.map(({ id }) => id)) : undefined
  const rows = (data?.rows ?? []).filter(({ personId }) => !shown || shown.has(personId))
  const subtitle = query.personId
    ? (report?.people[0]?.name ?? '')
    : query.dept
      ? `Department: ${query.dept}`
      : query.team && `Team: ${query.team}`
  // until it's known who belongs to the choice, there is nothing to hand out under its name
  const isReady = data && (!isNarrowed || report)
  return (
    <section className="mt-6 grid grid-cols-[minmax(0,1fr)] gap-4">
      <header className="flex flex-wrap items-end gap-3">
        <div className="grow">
          <h2 className="font-semibold">Day by day, {monthYear(month)}</h2>
          <p className="text-compact text-muted">The sheet payroll uses{subtitle && ` · ${subtitle}`}.</p>
        </div>
        {isReady && (
          <DownloadButtons
            onClick={() => downloadCsv(`attendance-${month}`, monthCsv(data.days, rows))}
            pdf={() =>
              exportPdf('time.attendance.month', monthTables(data.days, rows), {
                to: month,
                ...(subtitle && { subtitle }),
              })
            }
          />
        )}
      </header>
      {!data && Boolean(error) && <ErrorState error={errorString(error)} retry={reload} />}
      {!data && !error && <SectionSkeleton rows={8} />}
      {data?.rows.length === 0 && (
        <EmptyState title="Nobody to show" body="People who report to you appear here." />
      )}
      {isReady && data.rows.length > 0 && (
        <>
          {rows.length ? (
            <MonthGrid month={data} rows={rows} today={today} weeklyOff={settings.weeklyOff} />
          ) : (
            <p className="rounded-lg border border-line px-4 py-6 text-muted text-sm">
              Nobody in this view{subtitle && ` (${subtitle})`}.
            </p>
          )}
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
  const box = useRef<HTMLDivElement>(null)
  useTodayInView(box, days[0])
  return (
    <div
      ref={box}
      role="region"
      aria-label="Day by day"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys must reach what scrolls
      tabIndex={0}
      data-tour="att-month"
      className="quiet-scroll overflow-x-auto rounded-lg border border-line bg-card"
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
    </div>
  )
}

const NAME_CELL =
  'sticky left-0 z-10 max-w-44 bg-card px-3 py-2 text-left max-sm:max-w-28 max-sm:leading-tight sm:truncate'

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
