/*
 * Draws a stacked bar for each day, split by how people came in, with the same counts as a table.
 * KINDS drives both, and a click on a bar opens the attendance register.
 */
import { shortDay } from '../../model/dates'
import type { AttendanceInsights } from '../../model/insights/people-insights'
import { useApp } from '../core/app-context'
import { ChartCard } from '../ui/charts/chart-card'
import { seriesColor, statusColor } from '../ui/charts/colors'
import { StackedBars } from '../ui/charts/stacked-bars'
import { useIsPhone } from '../ui/use-media'

/**
 * The order here is that of the table's columns and of the series. A key must be a field of a
 * day's counts; "as const" keeps the keys literal, so that day[key] is type-checked.
 */
const KINDS = [
  { key: 'present', name: 'On time', color: statusColor('good') },
  { key: 'late', name: 'Late', color: statusColor('warn') },
  { key: 'half', name: 'Half day', color: statusColor('serious') },
  { key: 'absent', name: 'Absent', color: statusColor('critical') },
  { key: 'leave', name: 'On leave', color: seriesColor(0) },
] as const

interface DailyAttendanceChartProps {
  attendance: AttendanceInsights
  title: string
  desc: string
  emptyText: string
  /** as the table names it */
  dayText?(day: string): string
}

/** How people came in, day by day. */
export function DailyAttendanceChart({
  attendance,
  title,
  desc,
  emptyText,
  dayText = day => shortDay(day, true),
}: DailyAttendanceChartProps) {
  const { go } = useApp()
  const isPhone = useIsPhone()
  // Labels and the values of the series are both mapped from this list, so a position means the
  // same day in all of them.
  const { daily } = attendance
  return (
    <ChartCard
      title={title}
      desc={desc}
      table={{
        cols: ['Day', ...KINDS.map(({ name }) => name)],
        rows: daily.map(day => [dayText(day.day), ...KINDS.map(({ key }) => day[key])]),
      }}
    >
      <StackedBars
        height={240}
        labels={daily.map(({ day }) => shortDay(day))}
        ticksEvery={isPhone ? 10 : 5}
        emptyText={emptyText}
        onPick={() => go('time.attendance')}
        series={KINDS.map(({ key, name, color }) => ({ name, color, values: daily.map(day => day[key]) }))}
      />
    </ChartCard>
  )
}
