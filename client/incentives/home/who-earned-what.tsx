/*
 * Charts a month's earnings per person, split by scheme, with the same figures as a table. People
 * who earned nothing are left out of both. The table lists all the others, while the chart stops
 * at SHOWN: with 11 earners there are 11 table rows and 8 bars, taken in the order `home.people`
 * has.
 */
import { periodText } from '../../../model/dates'
import { hasEarned } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { useApp } from '../../core/app-context'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { schemeSplit } from './earnings-charts'
import type { HomeViewProps } from './home-view'

const SHOWN = 8

export function WhoEarnedWhat({ home, month }: Pick<HomeViewProps, 'home' | 'month'>) {
  const { go } = useApp()
  const { names } = home
  const people = home.people.filter(hasEarned)
  // Headings and cells both map over this one `schemes` array, which keeps amounts under the right
  // scheme.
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
          // The param is called `name` but carries the person's id, which is how PersonStatement
          // reads it.
          onClick: () => go('incentives.statement', { month, name: id }),
        }))}
      />
    </ChartCard>
  )
}
