import { dayMonthShort } from '../../../model/dates'
import type { WorkWeek } from '../../../model/leads/work-week'
import { formatTaka } from '../../../model/money-text'
import { percentOf, sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { ChartCard } from '../../ui/charts/chart-card'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { type SpendWeek, seriesOf, sourcesOf } from './spend-figures'

interface SpendOverviewProps {
  weeks: SpendWeek[]
  workWeek: WorkWeek
  /** the days in view, inside a sentence */
  span: string
  source: string
}

/** What was spent in all, and on what. */
export function SpendOverview({ weeks, workWeek, span, source }: SpendOverviewProps) {
  const total = sumOf(weeks, week => week.total)
  const [latest, before] = weeks
  const [biggest] = sourcesOf(weeks)
  const series = seriesOf(weeks)
  const days = weeks.toReversed().map(({ week }) => dayMonthShort(week))
  return (
    <>
      <StatTiles
        className="mb-6"
        items={[
          { label: `Spent, ${span}`, value: formatTaka(total), sub: plural(weeks.length, 'week') },
          {
            label: 'Average a week',
            value: formatTaka(total / weeks.length),
            sub: source || 'all sources',
          },
          {
            label: 'Latest week',
            value: formatTaka(latest?.total),
            sub: before ? `${formatTaka(before.total)} the week before` : 'the first week here',
          },
          {
            label: 'Biggest source',
            value: biggest ? `${percentOf(biggest.total, total)}%` : '–',
            ...(biggest && { sub: `of the spend went to ${biggest.source}` }),
          },
        ]}
      />
      <ChartCard
        className="mb-10"
        title="Spend by week"
        desc={`Stacked by source · ${workWeek.label}`}
        money
        table={{
          cols: ['Week starting', ...series.map(({ name }) => name)],
          rows: days.map((day, place) => [day, ...series.map(({ values }) => formatTaka(values[place]))]),
        }}
      >
        <StackedBars labels={days} series={series} height={200} />
      </ChartCard>
    </>
  )
}
