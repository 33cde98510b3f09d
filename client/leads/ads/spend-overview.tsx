/*
 * Turns the weeks in view into tiles with totals and a chart stacked by source. The caller must
 * pass at least one week, as the average divides by their number. Weeks arrive newest first, which
 * the tiles rely on, while the chart and its table run from the oldest.
 */
import { dayMonthShort } from '../../../model/dates'
import type { AdSpendList } from '../../../model/leads/ad-spend'
import { formatTaka } from '../../../model/money-text'
import { percentOf, sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { ChartCard } from '../../ui/charts/chart-card'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { type StatTile, StatTiles } from '../../ui/charts/stat-tiles'
import { cameIn, type SpendWeek, seriesOf, sourcesOf } from './spend-figures'

interface SpendOverviewProps {
  weeks: SpendWeek[]
  list: AdSpendList
  /** the days in view, inside a sentence */
  span: string
  /**
   * Empty means all sources. With one picked, the cost tiles are left out, because leads are
   * counted by week and not by source.
   */
  source: string
}

/** What was spent in all, and on what. */
export function SpendOverview({ weeks, list, span, source }: SpendOverviewProps) {
  const total = sumOf(weeks, week => week.total)
  // before is undefined when just one week is in view, and the tile then says so.
  const [latest, before] = weeks
  // The sources come sorted by what they cost, so the first is the largest.
  const [biggest] = sourcesOf(weeks)
  const series = seriesOf(weeks)
  // Reversed to match the values in seriesOf, which also start at the oldest week. Table and chart
  // pair the two by position, so both orders must change together.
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
          // nobody knows which of the ads brought somebody
          ...(source ? [] : costTiles(total, cameIn(list, weeks))),
        ]}
      />
      <ChartCard
        className="mb-10"
        title="Spend by week"
        desc={`Stacked by source · ${list.week.label}`}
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

/**
 * Without leads or customers a dash stands in for the figure, which avoids dividing by zero. A
 * total of 30,000 with 20 leads and 4 customers gives 1,500 a lead and 7,500 a customer.
 */
const costTiles = (total: number, { leads, customers }: ReturnType<typeof cameIn>): StatTile[] => [
  {
    label: 'Cost per lead',
    info: 'What these weeks cost, shared by the leads that came in during them. Those that sellers found themselves don’t count.',
    value: leads ? formatTaka(total / leads) : '–',
    sub: leads ? `${plural(leads, 'lead')} came in` : 'no lead came in',
  },
  {
    label: 'Cost per customer',
    value: customers ? formatTaka(total / customers) : '–',
    sub: customers ? `${plural(customers, 'customer')} among them` : 'no customer among them yet',
  },
]
