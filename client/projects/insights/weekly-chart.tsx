/*
 * Draws the items added and finished per week as stacked bars, with the same numbers as a table.
 * Labels, table rows and both series are made from the same weeks in the same order, which keeps
 * each value under its own week.
 */
import type { WorkDashboard } from '../../../model/projects/dashboard'
import { ChartCard } from '../../ui/charts/chart-card'
import { OTHER_COLOR, seriesColor } from '../../ui/charts/colors'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { formatDay } from '../lib/day-words'

export const WeeklyChart = ({ weeks }: { weeks: WorkDashboard['weekly'] }) => (
  <ChartCard
    tour="pj-weekly"
    title="Finished and added, each week"
    desc="More added than finished for weeks means the list only grows."
    table={{
      cols: ['Week', 'Added', 'Finished'],
      rows: weeks.map(({ week, added, done }) => [formatDay(week), added, done]),
    }}
  >
    <StackedBars
      height={210}
      labels={weeks.map(({ week }) => formatDay(week))}
      series={[
        { name: 'Added', color: OTHER_COLOR, values: weeks.map(({ added }) => added) },
        { name: 'Finished', color: seriesColor(0), values: weeks.map(({ done }) => done) },
      ]}
    />
  </ChartCard>
)
