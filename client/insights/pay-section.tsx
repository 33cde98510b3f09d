/*
 * Shows payroll month by month as a line and the latest month by team as bars. The table of the
 * first card has every month it was given, while the line starts at the first month with pay and
 * needs at least two points. All amounts come from the pay prop, and shortTaka words them on the
 * axis and beside the bars.
 */
import { monthYear } from '../../model/dates'
import type { PayInsights } from '../../model/insights/people-insights'
import { shortTaka } from '../../model/money-text'
import { useApp } from '../core/app-context'
import { BarList } from '../ui/charts/bar-list'
import { ChartCard } from '../ui/charts/chart-card'
import { seriesColor } from '../ui/charts/colors'
import { LineChart } from '../ui/charts/line-chart'
import { ChartGrid, ChartSection } from '../ui/charts/report-layout'
import { monthTick } from './months'

/** What the company pays, as its salary sheets say. */
export function PaySection({ pay: { months, latest, byTeam } }: { pay: PayInsights }) {
  const { go } = useApp()
  // Cuts off only the leading months without pay: totals of 0, 0, 500, 0, 600 become 500, 0, 600,
  // so a later gap stays visible. If no month has pay, findIndex gives -1 and slice(-1) keeps one
  // month at most. That is below the two the line needs, so the hint about saving sheets appears
  // instead.
  const paid = months.slice(months.findIndex(({ total }) => total > 0))
  return (
    <ChartSection
      id="i-pay"
      title="Pay"
      info="From saved salary sheets. Only people with salary access see this."
    >
      <ChartGrid>
        <ChartCard
          title="Payroll each month"
          desc="Total gross pay on the salary sheet"
          table={{
            cols: ['Month', 'Total (৳)', 'People'],
            rows: months.map(({ month, total, people }) => [monthYear(month), total, people]),
          }}
        >
          {paid.length > 1 ? (
            <LineChart
              area
              height={240}
              yFormat={shortTaka}
              labels={paid.map(({ month }) => monthTick(month))}
              series={[{ name: 'Payroll', color: seriesColor(0), values: paid.map(({ total }) => total) }]}
            />
          ) : (
            <p className="text-muted text-sm">Save two months of salary sheets to see the trend.</p>
          )}
        </ChartCard>
        <ChartCard
          title={latest ? `By team, ${monthYear(latest)}` : 'By team'}
          table={{ cols: ['Team', 'Total (৳)'], rows: byTeam.map(({ team, total }) => [team, total]) }}
        >
          <BarList
            emptyText="No salary sheet saved yet."
            rows={byTeam.map(({ team, total }) => ({
              key: team,
              label: team,
              value: total,
              display: shortTaka(total),
              // Each team's bar opens the same salary page; the team itself is not passed on.
              onClick: () => go('compliance.salary'),
            }))}
          />
        </ChartCard>
      </ChartGrid>
    </ChartSection>
  )
}
