/*
 * Draws people joining and leaving as one stacked bar per month and hands the card a table of the
 * same months. It serves two places: onHome switches the title, description, table columns and
 * month labels, while the bars and the click through to the directory stay the same. Both the bars
 * and the totals are read from insights.headcount, and without insights a skeleton is returned
 * instead.
 */
import { monthAbbr, monthYear } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { sumOf } from '../../model/numbers'
import { useApp } from '../core/app-context'
import { ChartCard } from '../ui/charts/chart-card'
import { statusColor } from '../ui/charts/colors'
import { StackedBars } from '../ui/charts/stacked-bars'
import { ChartSkeleton } from '../ui/skeletons'
import { monthTick } from './months'

const HEIGHT = 240
/**
 * Counts only towards the skeleton, which gets 240 + 24 = 264, while the bars themselves are given
 * 240.
 */
const LEGEND = 24

interface JoinLeaveChartProps {
  insights?: PeopleInsights
  onHome?: boolean
}

/** Who came and who left, month by month. */
export function JoinLeaveChart({ insights, onHome = false }: JoinLeaveChartProps) {
  const { go } = useApp()
  if (!insights) return <ChartSkeleton height={HEIGHT + LEGEND} />
  const { headcount } = insights
  // These totals appear only in the home description. If both are 0 that part is dropped, so
  // twelve quiet months read just "Last 12 months".
  const joined = sumOf(headcount, month => month.joined)
  const left = sumOf(headcount, month => month.left)
  return (
    <ChartCard
      title={onHome ? 'Joining and leaving' : 'Joined and left'}
      desc={
        onHome
          ? `Last ${headcount.length} months${joined + left ? ` · ${joined} joined, ${left} left` : ''}`
          : 'People in and out each month'
      }
      table={
        onHome
          ? {
              cols: ['Month', 'Headcount', 'Joined', 'Left'],
              rows: headcount.map(each => [each.month, each.headcount, each.joined, each.left]),
            }
          : {
              cols: ['Month', 'Joined', 'Left'],
              rows: headcount.map(({ month, joined, left }) => [monthYear(month), joined, left]),
            }
      }
    >
      <StackedBars
        height={HEIGHT}
        labels={headcount.map(({ month }) => (onHome ? monthAbbr(month) : monthTick(month)))}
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
