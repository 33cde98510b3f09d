/*
 * Shows the month's payroll sheet for the people a query picks, and exports it as CSV or PDF.
 * MonthSheet turns the query into one whole month, loads its rows page by page and passes them to
 * MonthGrid and Legend. The same load function serves the exports through allPages, so a download
 * holds everybody and not just the pages on screen.
 */
import { daysOf, monthEnd, monthYear } from '../../../model/dates'
import type { PageAsked } from '../../../model/page'
import type { AttendanceMonthRow } from '../../../model/time/attendance'
import type { HoursQuery, HoursReport } from '../../../model/time/hours'
import type { DayStatus } from '../../../model/time/judged-day'
import { rpc } from '../../core/rpc'
import { allPages, usePages } from '../../core/use-pages'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { DayCodeChip } from '../day-code-chip'
import { DayCodeLegend } from '../day-code-legend'
import { useTime } from '../use-time-boot'
import { MonthGrid } from './month-grid'
import { monthCsv, monthTables } from './month-table'

interface MonthSheetProps {
  /**
   * Used only to look up a person's name; the sheet loads its rows without it.
   */
  query: HoursQuery
  /** of this very query */
  report: HoursReport | undefined
}

/** The sheet payroll uses: a coded cell a day. */
export function MonthSheet({ query, report }: MonthSheetProps) {
  const { today, settings } = useTime().boot
  const { dept, team, personId } = query
  // The sheet covers a single month, whatever the period. A custom range goes by its end:
  // 2026-11-20 to 2026-12-05 gives "2026-12", and all of December is shown.
  const month = (query.period === 'custom' ? query.to : query.at).slice(0, 7)
  // Worked out here rather than taken from the answer, as the exports need the same list for their
  // headings.
  const days = daysOf(`${month}-01`, monthEnd(`${month}-01`))
  const load = async (asked: PageAsked) => {
    const { rows, ...sheet } = await rpc('time.attendance.month', month, { dept, team, personId, ...asked })
    // The rows are renamed to items, the name under which the pages are read below; the rest of
    // the sheet, such as latesPerDay, goes along unchanged.
    return { ...sheet, items: rows }
  }
  // The second argument names whatever load depends on besides the page. A new filter used in load
  // belongs here too, or the old rows could stay on screen.
  const { list: data, next, more, error, reload } = usePages(load, { month, dept, team, personId })
  const rows = data?.items ?? []
  // The narrowest choice wins: person, then department, then team. It is empty when nothing is
  // chosen, and also while the report with the person's name isn't there.
  const subtitle = personId
    ? (report?.roster.find(({ id }) => id === personId)?.name ?? '')
    : dept
      ? `Department: ${dept}`
      : team && `Team: ${team}`
  // The sheet's own rule goes before the current setting. A 0 is kept by ?? and leaves out the
  // sentence about lates.
  const latesPerDay = data?.latesPerDay ?? settings.latesPerDay
  return (
    <section className="mt-6 grid grid-cols-[minmax(0,1fr)] gap-4">
      <header className="flex flex-wrap items-end gap-3">
        <div className="grow">
          <h2 className="font-semibold text-base">Day by day, {monthYear(month)}</h2>
          <p className="text-compact text-muted">The sheet payroll uses{subtitle && ` · ${subtitle}`}.</p>
        </div>
        {data && (
          <DownloadButtons
            onClick={async () => downloadCsv(`attendance-${month}`, monthCsv(days, await allPages(load)))}
            pdf={async () =>
              exportPdf('time.attendance.month', monthTables(days, await allPages(load)), {
                to: month,
                ...(subtitle && { subtitle }),
              })
            }
          />
        )}
      </header>
      {!data && <NotLoaded rows={8} error={error} retry={reload} />}
      {data && !rows.length && (
        <EmptyState
          title={subtitle ? `Nobody in this view (${subtitle})` : 'Nobody to show'}
          body={subtitle ? undefined : 'People who report to you appear here.'}
        />
      )}
      {data && rows.length > 0 && (
        <>
          <MonthGrid month={data} rows={rows} today={today} weeks={settings} />
          <MoreRows next={next} more={more} />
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

/**
 * The order here is the order handed to the legend. 'none', which the grid falls back to for a day
 * without a status, isn't listed.
 */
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
  // A weekly-hours day has the status 'present' too and differs only in its basis, so the extra
  // entry appears once a loaded row has such a day.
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
