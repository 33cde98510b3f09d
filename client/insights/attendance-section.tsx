import { dayRangeText, shortDay } from '../../model/dates'
import type { AttendanceInsights } from '../../model/insights/people-insights'
import type { DateRange } from '../core/date-ranges'
import { useApp } from '../shell'
import { BarList } from '../ui/charts/bar-list'
import { ChartCard } from '../ui/charts/chart-card'
import { statusColor } from '../ui/charts/colors'
import { Heatmap } from '../ui/charts/heatmap'
import { ChartGrid, ChartSection } from '../ui/charts/report-layout'
import { DateRangePicker } from '../ui/pickers/date-range-picker'
import { DailyAttendanceChart } from './daily-attendance-chart'

const PRESETS = ['7d', '30d', '90d', 'month', 'lastmonth']
const SHOWN = 6

interface AttendanceSectionProps {
  attendance: AttendanceInsights
  dates: DateRange
  onDates(dates: DateRange): void
}

/** How people came in: each day, when lates happen, and who is absent most. */
export function AttendanceSection({ attendance, dates, onDates }: AttendanceSectionProps) {
  const { go } = useApp()
  const { lateHeat, people, chosen } = attendance
  const span = chosen ? dayRangeText(dates.from, dates.to) : 'last 30 days'
  const toRegister = () => go('time.attendance')
  return (
    <ChartSection
      title="Attendance"
      desc="From check-ins, leave and holidays: the last 30 days, or up to three months that you pick."
      action={<DateRangePicker label="Dates" presets={PRESETS} value={dates} onChange={onDates} />}
    >
      <DailyAttendanceChart
        attendance={attendance}
        title={`Every day, ${span}`}
        desc="Who came in on time, late, half a day, was absent or on leave"
        emptyText="No check-ins to show yet."
      />
      <ChartGrid>
        <ChartCard
          title="When people come in late"
          desc="Share of arrivals that were late, by weekday and week"
          table={{
            cols: ['Weekday', ...lateHeat.cols.map(week => shortDay(week))],
            rows: lateHeat.rows.map((weekday, row) => [weekday, ...(lateHeat.values[row] ?? [])]),
          }}
        >
          {lateHeat.rows.length ? (
            <Heatmap
              title="Late arrivals by weekday and week"
              rows={lateHeat.rows}
              cols={lateHeat.cols.map(week => shortDay(week))}
              values={lateHeat.values}
              rate={(row, col) => lateHeat.rates[row]?.[col]}
              fmtCell={(count, row, col) => {
                const rate = lateHeat.rates[row]?.[col] ?? null
                return rate === null ? 'Nobody in' : `${count} late · ${Math.round(rate * 100)}%`
              }}
              labelWidth={84}
              legendLow="On time"
              legendHigh="Often late"
              onPick={toRegister}
            />
          ) : (
            <p className="text-muted text-sm">No check-ins to show yet.</p>
          )}
        </ChartCard>
        <ChartCard
          title={`Absences and lates, ${span}`}
          desc="Most first"
          table={{
            cols: ['Name', 'Team', 'Absent', 'Late'],
            rows: people.map(({ name, team, absent, late }) => [name, team, absent, late]),
          }}
        >
          <BarList
            emptyText="No absences or lates."
            segments={[
              { name: 'Absent', color: statusColor('critical') },
              { name: 'Late', color: statusColor('warn') },
            ]}
            rows={people.slice(0, SHOWN).map(({ personId, name, absent, late }) => ({
              key: personId,
              label: name,
              value: [absent, late],
              display: `${absent} absent, ${late} late`,
              onClick: toRegister,
            }))}
          />
        </ChartCard>
      </ChartGrid>
    </ChartSection>
  )
}
