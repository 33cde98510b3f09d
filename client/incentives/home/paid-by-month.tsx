/*
 * Draws what each month paid out as stacked bars, with the same figures as a table. trendSeries
 * picks the people and floors losses at zero, while the Total column uses the month's own total,
 * so the two can differ. A clicked bar is turned back into its month and handed to onMonth.
 */
import { monthAbbr, periodText } from '../../../model/dates'
import { formatTaka, shortTaka } from '../../../model/money-text'
import { ChartCard } from '../../ui/charts/chart-card'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { trendSeries } from './earnings-charts'
import type { HomeViewProps } from './home-view'

export function PaidByMonth({ home, onMonth }: Pick<HomeViewProps, 'home' | 'onMonth'>) {
  const { trend } = home
  // Values follow the order of `trend`, so `place` finds the month and its amounts alike;
  // reordering one alone would put amounts under the wrong month.
  const series = trendSeries(home)
  return (
    <ChartCard
      money
      tour="inc-charts"
      title="Paid out by month"
      desc="Last 6 months, by person. Click a month to open it."
      table={{
        cols: ['Month', ...series.map(({ name }) => name), 'Total'],
        rows: trend.map(({ month, total }, place) => [
          periodText(month),
          ...series.map(({ values }) => formatTaka(values[place])),
          formatTaka(total),
        ]),
      }}
    >
      <StackedBars
        height={240}
        labels={trend.map(({ month }) => monthAbbr(month))}
        series={series}
        yFormat={shortTaka}
        onPick={place => trend[place] && onMonth(trend[place].month)}
        emptyText="Nothing paid out yet. Totals show here once a scheme is live."
      />
    </ChartCard>
  )
}
