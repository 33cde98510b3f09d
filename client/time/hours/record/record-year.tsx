/*
 * Draws the last twelve months of one record: stat cards, limits and flags, charts by month and by
 * week, and a grid of recent days. Each ChartCard is given its figures twice, as rows for its
 * table and as input for the drawing, so a change to what is counted usually has to be made in
 * both. It keeps no state and loads nothing; everything comes from the record passed in.
 */
import { shortDay } from '../../../../model/dates'
import type { PersonRecord } from '../../../../model/time/hours'
import type { DayStatus } from '../../../../model/time/judged-day'
import { firstWord, plural } from '../../../../model/words'
import { onClock } from '../../../core/own-clock'
import { ChartCard } from '../../../ui/charts/chart-card'
import { spreadColor } from '../../../ui/charts/colors'
import { LineChart } from '../../../ui/charts/line-chart'
import { StatCard } from '../../../ui/charts/stat-card'
import { mergeClasses } from '../../../ui/merge-classes'
import { DayCodeChip } from '../../day-code-chip'
import { DayCodeLegend } from '../../day-code-legend'
import { dayStatusOf } from '../../day-status'
import { HoursChart } from '../hours-chart'
import { hoursText, percentText, shareBand } from '../hours-words'
import { Shade } from '../person-grid'
import { LimitsBlock } from './limits-block'
import { RecordFlags } from './record-flags'
import { RecordPart } from './record-part'
import { trendText } from './trend-text'

/**
 * Works without record.period, unlike the section above it on the sheet, because the year's
 * figures sit on the record itself. The whole record is passed on, since LimitsBlock and
 * RecordFlags each pick their own fields from it.
 */
export function RecordYear({ record }: { record: PersonRecord }) {
  // These totals cover the year, not the period of the same name inside record.period; months
  // carry their own, renamed to "of" in the callbacks so that they don't hide these. Only the line
  // chart uses rated, while its table still lists every month. A rate that is null in a rated
  // month is plotted as 0, so a month kept because of came can show an attendance point at the
  // bottom of the chart.
  const { totals, trend, streaks, months, weeks, recent } = record
  // a month away, or one on weekly hours, isn't one of nobody coming
  const rated = months.filter(({ totals: of }) => of.attendanceRate !== null || of.came)
  // Where trendText has nothing to say, ?? puts a fixed line under the figure. The month table
  // adds unpaid days to leave, so 3 and 1 read 4. In the week grid shareBand's number completes
  // the name of a CSS variable, and the Shade legend uses the same numbers: 1 to 5 up to all
  // expected hours, 6 beyond. A week with nothing worked and nothing expected gets a border to set
  // it apart. In a recent day's tooltip a recorded check-out wins over missed, and "no check-out"
  // appears only without one.
  return (
    <RecordPart title="The last twelve months">
      <div className="grid grid-cols-[minmax(0,1fr)] gap-4">
        <div className="grid grid-cols-2 gap-3 lg:grid-cols-4">
          <StatCard
            label="Attendance"
            value={percentText(totals.attendanceRate)}
            sub={trendText(trend.attendance, 'points') ?? 'last 12 months'}
          />
          <StatCard
            label="On time"
            value={percentText(totals.punctuality)}
            sub={trendText(trend.punctuality, 'points') ?? `${totals.late} late in 12 months`}
          />
          <StatCard
            label="A week, on average"
            value={hoursText(totals.avgWeekMin)}
            sub={trendText(trend.avgWeekMin, 'minutes') ?? 'hours worked'}
          />
          <StatCard
            label="On time in a row"
            value={plural(streaks.onTime, 'day')}
            sub={`Best ${streaks.bestOnTime} · ${streaks.perfectWeeks} perfect weeks`}
          />
        </div>
        <LimitsBlock record={record} />
        <RecordFlags record={record} />
        <ChartCard
          title="Hours by month"
          desc="Worked against what the shift expects, the last twelve months."
          table={{
            cols: [
              'Month',
              'Worked',
              'Expected',
              'Overtime',
              'Late',
              'Early',
              'No check-out',
              'Absent',
              'Leave',
              'Attendance',
              'On time',
            ],
            rows: months.map(({ label, totals: of }) => [
              label,
              hoursText(of.workedMin),
              hoursText(of.expectedMin),
              hoursText(of.overtimeMin),
              of.late,
              of.early,
              of.missedOut,
              of.absent,
              of.leave + of.unpaid,
              percentText(of.attendanceRate),
              percentText(of.punctuality),
            ]),
          }}
        >
          <HoursChart
            height={190}
            columns={months.map(({ label, totals: of }) => ({
              label: firstWord(label),
              worked: of.workedMin,
              overtime: of.overtimeMin,
              expected: of.expectedMin,
            }))}
          />
        </ChartCard>
        <ChartCard
          title="Attendance and punctuality"
          desc="Each month, as a share of working days."
          table={{
            cols: ['Month', 'Attendance', 'On time'],
            rows: months.map(({ label, totals: of }) => [
              label,
              percentText(of.attendanceRate),
              percentText(of.punctuality),
            ]),
          }}
        >
          {rated.length ? (
            <LineChart
              height={170}
              labels={rated.map(({ label }) => firstWord(label))}
              yFormat={percent => `${Math.round(percent)}%`}
              series={[
                {
                  name: 'Attendance',
                  color: spreadColor(0),
                  values: rated.map(({ totals: of }) => of.attendanceRate ?? 0),
                },
                {
                  name: 'On time',
                  color: spreadColor(1),
                  values: rated.map(({ totals: of }) => of.punctuality ?? 0),
                },
              ]}
            />
          ) : (
            <p className="py-10 text-center text-muted text-sm">No set working days yet.</p>
          )}
        </ChartCard>
        <ChartCard
          title="Every week of the year"
          desc="Each square a week, shaded by the share of expected hours worked."
          table={{
            cols: ['Week of', 'Worked', 'Expected', 'Late', 'Absent'],
            rows: weeks.map(({ label, workedMin, expectedMin, late, absent }) => [
              label,
              hoursText(workedMin),
              hoursText(expectedMin),
              late,
              absent,
            ]),
          }}
        >
          <ul className="grid grid-cols-13 gap-1 sm:grid-cols-26">
            {weeks.map(({ key, label, workedMin, expectedMin, late, absent }) => (
              <li
                key={key}
                title={[
                  `Week of ${label}: ${hoursText(workedMin)} of ${hoursText(expectedMin)}`,
                  late > 0 && `${late} late`,
                  absent > 0 && `${absent} absent`,
                ]
                  .filter(Boolean)
                  .join(', ')}
                className={mergeClasses(
                  'aspect-square rounded-sm',
                  !workedMin && !expectedMin && 'border border-line',
                )}
                style={{ background: `var(--s${shareBand(workedMin, expectedMin)})` }}
              />
            ))}
          </ul>
          <p className="mt-3 flex flex-wrap items-center gap-1 text-compact text-muted">
            Less
            {[1, 2, 3, 4, 5].map(band => (
              <Shade key={band} band={band} />
            ))}
            All expected
            <Shade band={6} /> More
          </p>
        </ChartCard>
        <section>
          <h3 className="mb-2 font-semibold text-sm">The last six weeks</h3>
          <ul className="grid w-fit grid-cols-7 gap-1">
            {recent.map(({ d, status, in: came, out, missed, workedMin }) => (
              <li
                key={d}
                title={[
                  `${shortDay(d, true)}: ${dayStatusOf(status).label}`,
                  came && `in ${onClock(came)}`,
                  out ? `out ${onClock(out)}` : missed && 'no check-out',
                  workedMin > 0 && hoursText(workedMin),
                ]
                  .filter(Boolean)
                  .join(', ')}
              >
                <DayCodeChip status={status} basis="clock" />
              </li>
            ))}
          </ul>
          <div className="mt-3">
            <DayCodeLegend codes={CODES} />
          </div>
        </section>
      </div>
    </RecordPart>
  )
}

/**
 * The statuses explained under the six-week grid, handed to the legend in this order. The list is
 * kept by hand: a status that turns up in recent but is not named here still gets its chip, only
 * without an entry in the legend. Standing below the component does no harm, because it is read at
 * render, after the module has finished loading.
 */
const CODES: DayStatus[] = ['present', 'late', 'half', 'absent', 'leave', 'holiday', 'off']
