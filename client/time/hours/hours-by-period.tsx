/*
 * Shows worked, overtime and expected hours for each period, as a chart and a table built from the
 * same joined rows. Labels and dates come from the buckets, figures from the report's series, and
 * the two are matched by position. On week and month charts, a press on a bar narrows the query to
 * it.
 */
import type { HoursBucket, HoursQuery, HoursReport, RosterPerson } from '../../../model/time/hours'
import { ChartCard } from '../../ui/charts/chart-card'
import { HoursChart } from './hours-chart'
import { hoursText, weekSpanText } from './hours-words'

const KINDS = { day: 'Day', week: 'Week', month: 'Month' }

interface HoursByPeriodProps {
  report: HoursReport
  /**
   * Has to start where the report's own buckets start and skip none, or labels would meet the
   * wrong figures.
   */
  buckets: HoursBucket[]
  only: RosterPerson | undefined
  narrow(changed: Partial<HoursQuery>): void
}

/** Hours worked against expected ones, day by day, week by week or month by month. */
export function HoursByPeriod({ report, buckets, only, narrow }: HoursByPeriodProps) {
  const { bucketKind, series, totals, scope, from, to, today } = report
  // Fewer buckets than the report holds are read as a period still running: the span then ends
  // today and says 'so far'.
  const isCut = buckets.length < report.buckets.length
  const who = scope === 'self' ? 'You' : only ? only.name : `${totals.people} people`
  const span = isCut ? `${weekSpanText(from, today)} so far` : weekSpanText(from, to)
  const shown = buckets.map((bucket, index) => ({
    ...bucket,
    ...(series[index] as HoursReport['series'][number]),
  }))
  // Expected hours without any work still get a chart. No buckets at all also counts as empty,
  // which spares the chart a maximum over nothing.
  const isEmpty = shown.every(({ workedMin, expectedMin }) => !workedMin && !expectedMin)
  return (
    <ChartCard
      title={`Hours by ${bucketKind}`}
      desc={`${who}, ${span}. The rule on each bar is what the shifts expect.`}
      table={{
        cols: [KINDS[bucketKind], 'Worked', 'Overtime', 'Expected', 'Late', 'Absent'],
        rows: shown.map(({ label, workedMin, overtimeMin, expectedMin, late, absent }) => [
          label,
          hoursText(workedMin),
          hoursText(overtimeMin),
          hoursText(expectedMin),
          late,
          absent,
        ]),
      }}
    >
      {isEmpty ? (
        <p className="py-10 text-center text-muted text-sm">No hours recorded in this period yet.</p>
      ) : (
        <HoursChart
          height={300}
          columns={shown.map(({ label, workedMin, overtimeMin, expectedMin, people: count }) => ({
            label,
            worked: workedMin,
            overtime: overtimeMin,
            expected: expectedMin,
            people: count,
          }))}
          {...(bucketKind !== 'day' && {
            // The bucket's kind becomes the new period and its first day the anchor. Day charts
            // get no handler.
            onPick: index =>
              narrow({ period: bucketKind as 'week' | 'month', at: buckets[index]?.from ?? from }),
          })}
        />
      )}
    </ChartCard>
  )
}
