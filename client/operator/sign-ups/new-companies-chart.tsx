/*
 * Draws new companies as stacked bars and hands the same figures to the card as a table. The bars
 * come in days or weeks depending on the length of the span, and the title and description take
 * the unit from the same result.
 */
import type { SignupDay } from '../../../model/operator/methods'
import { type DateRange, rangeLabel } from '../../core/date-ranges'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { opsDay } from '../formats'
import { barsOf } from './sign-up-figures'

export function NewCompaniesChart({ daily, dates }: { daily: SignupDay[]; dates: DateRange }) {
  // Above 62 days the bars turn into weeks counted from the first day: 90 days give 13 bars, the
  // last covering 6 days. Each is labelled with its first day.
  const { unit, bars } = barsOf(daily)
  return (
    <ChartCard
      title={`New companies by ${unit}`}
      desc={`${rangeLabel(dates)}. Each bar is one ${unit} (Dhaka time). Violet: already activated.`}
      table={{
        cols: ['Day', 'New', 'Owners verified', 'Activated'],
        rows: bars.map(({ day, created, verified, activated }) => [
          opsDay(day),
          created,
          verified,
          activated,
        ]),
      }}
    >
      <StackedBars
        height={240}
        labels={bars.map(({ day }) => opsDay(day))}
        emptyText="No new companies in this period yet."
        series={[
          { name: 'Activated', color: seriesColor(0), values: bars.map(({ activated }) => activated) },
          {
            name: 'Not activated yet',
            color: statusColor('quiet'),
            values: bars.map(({ created, activated }) => created - activated),
          },
        ]}
      />
    </ChartCard>
  )
}
