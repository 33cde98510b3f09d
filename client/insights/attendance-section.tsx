/*
 * Draws the attendance part of the insights: the daily chart, a heatmap of lates, the people
 * absent or late most, and overtime by team where there is some. It keeps no state: picked dates
 * go up through onDates, and the answer for them comes back as attendance, with spans putting its
 * days into words. Until then the former answer stays in view with isStale set. The charts also
 * hand their numbers over as a table.
 */
import type { ReactNode } from 'react'
import { shortDay } from '../../model/dates'
import type { AttendanceInsights } from '../../model/insights/people-insights'
import { useApp } from '../core/app-context'
import type { DateRange } from '../core/date-ranges'
import { BarList } from '../ui/charts/bar-list'
import { ChartCard } from '../ui/charts/chart-card'
import { statusColor } from '../ui/charts/colors'
import { Heatmap } from '../ui/charts/heatmap'
import { ChartGrid, ChartSection } from '../ui/charts/report-layout'
import { DateRangePicker } from '../ui/pickers/date-range-picker'
import { type AttendanceSpans, endingIn } from './attendance-span'
import { DailyAttendanceChart } from './daily-attendance-chart'

/**
 * The warning about three months compares the picked preset with '30d', so that name has to stay
 * the same in both places.
 */
const PRESETS = ['week', 'lastweek', '30d', 'month', 'lastmonth', '90d']
/**
 * Cuts the bars of people, not the table beside them, which lists everybody. Nothing sorts here,
 * so "Most first" rests on the order in which people arrive.
 */
const SHOWN = 6

interface AttendanceSectionProps {
  attendance: AttendanceInsights
  /** of the answer, in words */
  spans: AttendanceSpans
  /**
   * What the picker shows. The charts may cover other days: those of the former answer, or the
   * last 30 when the span was too long.
   */
  dates: DateRange
  /** an answer for these dates is on its way */
  isStale: boolean
  /** in place of one that didn't come */
  failure: ReactNode
  onDates(dates: DateRange): void
}

/** How people came in: each day, when lates happen, and who is absent most. */
export function AttendanceSection(props: AttendanceSectionProps) {
  const { attendance, spans, dates, isStale, failure, onDates } = props
  const { go } = useApp()
  // "chosen" is falsy when the answer isn't for the picked dates. With a preset other than '30d'
  // that brings up the warning, but not while isStale, when the answer in view still belongs to
  // the dates before.
  const { lateHeat, people, overtimeByTeam, chosen } = attendance
  // Opens the register without a day or a person, whichever cell of the heatmap was picked.
  const toRegister = () => go('time.attendance')
  return (
    <ChartSection
      id="i-attendance"
      title="Attendance"
      info="From check-ins, leave and holidays: the last 30 days, or the dates you pick here (up to three months). Click a day or a person to open the register."
      action={<DateRangePicker label="Dates" presets={PRESETS} value={dates} onChange={onDates} />}
    >
      {failure}
      {dates.preset !== '30d' && !chosen && !isStale && (
        <p role="status" className="text-sm text-warn">
          Up to three months at a time, so this shows the last 30 days. Pick a shorter span.
        </p>
      )}
      <DailyAttendanceChart
        attendance={attendance}
        title={`Every day, ${spans.days}`}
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
                // A missing rate counts as null, like a day on which nobody came in.
                const rate = lateHeat.rates[row]?.[col] ?? null
                // Tested against null because a rate of 0 means people came and none was late:
                // that reads "0 late · 0%". With 3 late and a rate of 0.25 it is "3 late · 25%".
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
          title={`Absences and lates ${spans.people}`}
          desc="Most first. Click to open the month sheet"
          table={{
            cols: ['Name', 'Team', 'Absent', 'Late', 'Days to deduct'],
            rows: people.map(({ name, team, absent, late, deduct }) => [name, team, absent, late, deduct]),
          }}
        >
          <BarList
            emptyText={`No absences or lates${endingIn(spans.people)}`}
            segments={[
              { name: 'Absent', color: statusColor('critical') },
              { name: 'Late', color: statusColor('warn') },
            ]}
            rows={people.slice(0, SHOWN).map(({ personId, name, team, absent, late, deduct }) => ({
              key: personId,
              label: name,
              sub: [team, `${absent} absent, ${late} late`].filter(Boolean).join(' · '),
              value: [absent, late],
              display: deduct ? <span className="text-bad">−{deduct} d</span> : '0 d',
              // The register opens on one month, so the end of the span decides: from 3 March to 9
              // April 2026 it is "2026-04".
              onClick: () => go('time.attendance', { p: personId, month: dates.to.slice(0, 7) }),
            }))}
          />
        </ChartCard>
        {overtimeByTeam.length > 0 && (
          <ChartCard
            title={`Overtime ${spans.people}`}
            desc="Hours past the shift and on days off"
            table={{
              cols: ['Team', 'Hours'],
              rows: overtimeByTeam.map(({ team, hours }) => [team, hours]),
            }}
          >
            <BarList
              rows={overtimeByTeam.map(({ team, hours }) => ({
                key: team,
                label: team,
                value: hours,
                display: `${hours} h`,
              }))}
            />
          </ChartCard>
        )}
      </ChartGrid>
    </ChartSection>
  )
}
