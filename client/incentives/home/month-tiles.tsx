/*
 * Sums up a month in four tiles: the total with its change and trend, how many earned, who earned
 * most and how many schemes are live. All of it is worked out from the home data passed in, so a
 * scheme that should not count has to be taken out of `home.schemes` by the caller.
 */
import { periodText } from '../../../model/dates'
import { hasEarned } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { deltaOf } from '../../ui/charts/delta'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { currentMonthBd } from '../use-by-month'
import type { HomeViewProps } from './home-view'

export function MonthTiles({ home, month }: Pick<HomeViewProps, 'home' | 'month'>) {
  const { go } = useApp()
  const { total, people, trend, schemes } = home
  // Undefined when the trend has fewer than two months, which leaves the comparison out.
  const before = trend.at(-2)
  // The first in the order of `people` that hasEarned accepts. If it accepts nobody, the tile says
  // so and can't be clicked.
  const top = people.find(hasEarned)
  // Drafts come first in the tile's small print: 2 among 5 schemes read "2 with unpublished
  // changes". "All published" needs at least one scheme, or else it says "None yet".
  const drafts = schemes.filter(({ hasDraft }) => hasDraft).length
  return (
    <div data-tour="inc-kpis" data-vexo-money="">
      <StatTiles
        items={[
          {
            label: month === currentMonthBd() ? 'This month so far' : periodText(month),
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
            sub: drafts
              ? `${drafts} with unpublished changes`
              : schemes.length
                ? 'All published'
                : 'None yet',
          },
        ]}
      />
    </div>
  )
}
