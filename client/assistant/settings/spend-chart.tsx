/*
 * Draws spend per day or per month, whichever overTime settles on for the dates, and lists the
 * same points in a table with their questions.
 */
import { rangeLabel } from '../../core/date-ranges'
import { overTime } from '../../core/over-time'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor } from '../../ui/charts/colors'
import { LineChart } from '../../ui/charts/line-chart'
import { axisUsd } from './formats'
import type { UsageChartProps } from './people-charts'

/** What was spent over time, against the company's allowance. */
export function SpendChart({ usage, view, allowance }: UsageChartProps & { allowance: number }) {
  const { isByMonth, points, labels } = overTime(usage.days, ['usd', 'calls'], view.dates)
  // The allowance is for a month, so daily points are held against a thirtieth of it, whatever the
  // month's length: $300 puts the line at $10 a day. An allowance of 0 counts as none, and the
  // chart then gets no target.
  const target = isByMonth
    ? { value: allowance, label: 'Monthly allowance' }
    : { value: allowance / 30, label: 'Daily share of allowance' }
  const period = isByMonth ? 'Month' : 'Day'
  return (
    <ChartCard
      title={`Spend per ${period.toLowerCase()}`}
      desc={`${rangeLabel(view.dates)}, US dollars`}
      table={{
        cols: [period, 'Spend ($)', 'Questions'],
        rows: points.map(point => [point.period, point.usd.toFixed(3), point.calls]),
      }}
    >
      <LineChart
        area
        height={190}
        labels={labels}
        series={[{ name: 'Spend', color: seriesColor(0), values: points.map(({ usd }) => usd) }]}
        yFormat={axisUsd}
        target={allowance ? target : undefined}
      />
    </ChartCard>
  )
}
