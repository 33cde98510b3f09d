import { monthYear } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { sumOf } from '../../model/numbers'
import { useApp } from '../shell'
import { ChartCard } from '../ui/charts/chart-card'
import { statusColor } from '../ui/charts/colors'
import { StackedBars } from '../ui/charts/stacked-bars'
import { ChartSkeleton } from '../ui/skeletons'
import { monthTick } from './months'

const HEIGHT = 240
const LEGEND = 24

/** Who came and who left, month by month. */
export function JoinLeaveChart({ insights }: { insights?: PeopleInsights }) {
  const { go } = useApp()
  if (!insights) return <ChartSkeleton height={HEIGHT + LEGEND} />
  const { headcount } = insights
  const total = (key: 'joined' | 'left') => sumOf(headcount, month => month[key])
  return (
    <ChartCard
      title="Joined and left"
      desc={`Last ${headcount.length} months · ${total('joined')} joined, ${total('left')} left`}
      table={{
        cols: ['Month', 'People', 'Joined', 'Left'],
        rows: headcount.map(({ month, headcount: people, joined, left }) => [
          monthYear(month),
          people,
          joined,
          left,
        ]),
      }}
    >
      <StackedBars
        height={HEIGHT}
        labels={headcount.map(({ month }) => monthTick(month))}
        emptyText="Nobody joined or left in this period."
        yFormat={n => (Number.isInteger(n) ? String(n) : '')}
        onPick={() => go('people.directory')}
        series={[
          { name: 'Joined', color: statusColor('good'), values: headcount.map(({ joined }) => joined) },
          { name: 'Left', color: statusColor('critical'), values: headcount.map(({ left }) => left) },
        ]}
      />
    </ChartCard>
  )
}
