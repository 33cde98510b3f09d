import { monthYear } from '../../../model/dates'
import type { AttendanceMonthRow } from '../../../model/time/attendance'
import { type HoursQuery, type HoursReport, isAsked } from '../../../model/time/hours'
import type { DayStatus } from '../../../model/time/judged-day'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { DayCodeChip } from '../day-code-chip'
import { DayCodeLegend } from '../day-code-legend'
import { useTime } from '../use-time-boot'
import { MonthGrid } from './month-grid'
import { monthCsv, monthTables } from './month-table'

interface MonthSheetProps {
  query: HoursQuery
  /** of this very query: says who belongs in the sheet */
  report: HoursReport | undefined
}

/** The sheet payroll uses: a coded cell a day. */
export function MonthSheet({ query, report }: MonthSheetProps) {
  const { today, settings } = useTime().boot
  const month = (query.period === 'custom' ? query.to : query.at).slice(0, 7)
  const { data, error, reload } = useLoaded(() => rpc('time.attendance.month', month, ''), [month])
  const isNarrowed = Boolean(query.dept || query.team || query.personId)
  const asked = report?.roster.filter(isAsked(query)) ?? []
  const shown = isNarrowed ? new Set(asked.map(({ id }) => id)) : undefined
  const rows = (data?.rows ?? []).filter(({ personId }) => !shown || shown.has(personId))
  const subtitle = query.personId
    ? (asked[0]?.name ?? '')
    : query.dept
      ? `Department: ${query.dept}`
      : query.team && `Team: ${query.team}`
  const latesPerDay = data?.latesPerDay ?? settings.latesPerDay
  // until it's known who belongs to the choice, there is nothing to hand out under its name
  const isReady = data && (!isNarrowed || report)
  return (
    <section className="mt-6 grid grid-cols-[minmax(0,1fr)] gap-4">
      <header className="flex flex-wrap items-end gap-3">
        <div className="grow">
          <h2 className="font-semibold text-base">Day by day, {monthYear(month)}</h2>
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
      {!data && <NotLoaded rows={8} error={error} retry={reload} />}
      {data?.rows.length === 0 && (
        <EmptyState title="Nobody to show" body="People who report to you appear here." />
      )}
      {isReady && data.rows.length > 0 && (
        <>
          {rows.length ? (
            <MonthGrid month={data} rows={rows} today={today} weeks={settings} />
          ) : (
            <p className="rounded-lg border border-line px-4 py-6 text-muted text-sm">
              Nobody in this view{subtitle && ` (${subtitle})`}.
            </p>
          )}
          <Legend rows={rows} />
          <p className="text-compact text-muted">
            Payroll takes "Days off pay" off basic pay when a new month's salary sheet is opened
            {latesPerDay > 0 && `; every ${latesPerDay} lates count as one day`}.
          </p>
        </>
      )}
    </section>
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
    <DayCodeLegend codes={CODES}>
      {hasWeekly && (
        <li className="flex items-center gap-1.5">
          <DayCodeChip status="present" basis="week" /> Checked in (weekly hours)
        </li>
      )}
    </DayCodeLegend>
  )
}
