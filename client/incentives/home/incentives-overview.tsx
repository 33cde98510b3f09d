/*
 * Shows one month for everybody: key figures, two charts, the schemes and who can earn. The charts
 * get their series and segments from earnings-charts, and the same results head the columns of
 * their tables. Clicking a month in the first chart reports it through onMonth, which leaves the
 * loading to the owner of the data, while clicking a person opens that person's statement.
 */
import { monthAbbr, periodText } from '../../../model/dates'
import { formatTaka, shortTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { deltaOf } from '../../ui/charts/delta'
import { ChartGrid } from '../../ui/charts/report-layout'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Section } from '../../ui/layout'
import { PageLink } from '../../ui/page-link'
import { useDeletedDrafts } from '../deleted-drafts'
import { EligibilityList } from '../earners/eligibility-list'
import { thisMonth } from '../use-by-month'
import { schemeSplit, trendSeries } from './earnings-charts'
import type { HomeViewProps } from './home-view'
import { NoSchemes } from './no-schemes'
import { SchemeList } from './scheme-list'

/** What everybody earned in a month, from which schemes, and who can. */
export function IncentivesOverview({ home, month, onMonth }: HomeViewProps) {
  const { go } = useApp()
  const deleted = useDeletedDrafts()
  // Deleted drafts may still be in the loaded home data. They are dropped here once, and the tiles
  // and the list both get the result, so their counts agree. The charts take `home` unfiltered, as
  // they work from amounts earned and not from this list.
  const schemes = home.schemes.filter(({ id }) => !deleted.has(id))
  return (
    <>
      <MonthTiles home={{ ...home, schemes }} month={month} />
      <ChartGrid className="mt-5 mb-10">
        <PaidByMonth home={home} onMonth={onMonth} />
        <WhoEarnedWhat home={home} month={month} />
      </ChartGrid>
      <Section
        title="Schemes"
        aside={
          <PageLink page="incentives.scheme" params={{ id: 'new' }}>
            New scheme
          </PageLink>
        }
      >
        {schemes.length ? (
          <SchemeList schemes={schemes} onOpen={id => go('incentives.scheme', { id })} />
        ) : (
          <NoSchemes />
        )}
      </Section>
      <Section title="Who can earn" aside={<PageLink page="incentives.people">History and details</PageLink>}>
        <EligibilityList compact />
      </Section>
    </>
  )
}

function MonthTiles({ home, month }: Pick<HomeViewProps, 'home' | 'month'>) {
  const { go } = useApp()
  const { total, people, trend, schemes } = home
  // The last but one month of the trend, which is the month before the one shown as long as the
  // trend ends with that one. A trend of fewer than two months gives undefined, and the tile then
  // has no comparison.
  const before = trend.at(-2)
  // Takes whoever comes first, so the tile depends on the order of `people`. When that is empty
  // there is no name and no click.
  const [top] = people
  // Counts schemes with a draft whatever their status, so one that is active and being changed is
  // in both this number and the live count.
  const drafts = schemes.filter(({ hasDraft }) => hasDraft).length
  return (
    <div data-tour="inc-kpis" data-vexo-money="">
      <StatTiles
        items={[
          {
            label: month === thisMonth() ? 'This month so far' : periodText(month),
            value: formatTaka(total),
            info: 'Everything earned in the month across all schemes, before tax.',
            delta: before && deltaOf(total, before.total, { vs: periodText(before.month), fmt: formatTaka }),
            spark: trend.map(month => month.total),
          },
          {
            label: 'Earned something',
            value: people.filter(person => person.total > 0).length,
            sub: `${plural(people.length, 'person', 'people')} in a scheme`,
          },
          {
            label: 'Top earner',
            value: formatTaka(top?.total),
            sub: top?.name ?? 'Nobody yet',
            onClick: top && (() => go('incentives.statement', { month, name: top.id })),
          },
          {
            label: 'Schemes live',
            value: schemes.filter(({ status }) => status === 'Active').length,
            sub: drafts ? `${drafts} with unpublished changes` : 'All published',
          },
        ]}
      />
    </div>
  )
}

function PaidByMonth({ home, onMonth }: Pick<HomeViewProps, 'home' | 'onMonth'>) {
  const { trend } = home
  // Each series has a value for each month in the order of `trend`, which is why `place` can index
  // both in the table and on a click. The Total column is the month's own total and can be lower
  // than the columns beside it add up to: 100 for one person and −30 for another show as 100, 0
  // and 70.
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

/**
 * Limits the bars alone; the table under the same chart lists all of `people`.
 */
const SHOWN = 8

function WhoEarnedWhat({ home, month }: Pick<HomeViewProps, 'home' | 'month'>) {
  const { go } = useApp()
  const { people, names } = home
  // `schemes` holds all ids for the table's columns, while `segments` and `partsOf` fold those
  // after the fourth into one part. With six schemes the table has six scheme columns and a bar
  // has five parts. The parts have to stay in the order of the segments, so take both from the
  // same call.
  const { schemes, segments, partsOf } = schemeSplit(home)
  return (
    <ChartCard
      money
      title={`Who earned what in ${periodText(month)}`}
      desc="Split by scheme. Click a person for their statement."
      table={{
        cols: ['Person', ...schemes.map(id => names[id] ?? ''), 'Total'],
        rows: people.map(({ name, byScheme, total }) => [
          name,
          ...schemes.map(id => formatTaka(byScheme[id] ?? 0)),
          formatTaka(total),
        ]),
      }}
    >
      <BarList
        segments={segments}
        emptyText="Nobody has earned anything this month yet."
        rows={people.slice(0, SHOWN).map(({ id, name, byScheme, total }) => ({
          ...{ key: id, label: name, value: partsOf(byScheme), display: formatTaka(total) },
          // `name` is the bar's label here, but the statement's parameter of that name takes the
          // id.
          onClick: () => go('incentives.statement', { month, name: id }),
        }))}
      />
    </ChartCard>
  )
}
