/*
 * Charts the spend over the dates in view, with questions and errors added in the table.
 * `overTime` turns the report's days into points and labels for the range, and one line is drawn
 * from them.
 */
import type { DateRange } from '../../core/date-ranges'
import { overTime } from '../../core/over-time'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor } from '../../ui/charts/colors'
import { LineChart } from '../../ui/charts/line-chart'
import type { OpsChartProps } from './ops-tiles'

export function SpendOverTime({ report, span, scope, dates }: OpsChartProps & { dates: DateRange }) {
  // The points may stand for days or for months, so the title and the first column take their word
  // from `isByMonth`.
  const { isByMonth, points, labels } = overTime(report.days, ['usd', 'calls', 'errors'], dates)
  const period = isByMonth ? 'Month' : 'Day'
  // The axis keeps cents below a dollar and drops them above: 0.5 reads "$0.50" and 12.4 reads
  // "$12".
  return (
    <ChartCard
      title={`Spend per ${period.toLowerCase()}`}
      desc={`${span}, ${scope}`}
      table={{
        cols: [period, 'Spend ($)', 'Questions', 'Errors'],
        rows: points.map(({ period, usd, calls, errors }) => [period, usd.toFixed(3), calls, errors]),
      }}
    >
      <LineChart
        area
        height={190}
        labels={labels}
        series={[{ name: 'Spend', color: seriesColor(0), values: points.map(({ usd }) => usd) }]}
        yFormat={usd => `$${usd.toFixed(usd < 1 ? 2 : 0)}`}
      />
    </ChartCard>
  )
}
