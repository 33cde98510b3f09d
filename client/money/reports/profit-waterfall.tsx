/*
 * Draws the steps from profitSteps as a waterfall, with the same steps in a table under their
 * fuller names.
 */
import type { ReportDataset } from '../../../model/money/reports'
import { formatMoney } from '../../../model/money-text'
import { fromTaka } from '../../../model/poisha'
import { ChartCard } from '../../ui/charts/chart-card'
import { Waterfall } from '../../ui/charts/waterfall'
import { profitSteps } from './profit-steps'

export function ProfitWaterfall({ report }: { report: ReportDataset }) {
  const steps = profitSteps(report)
  if (!steps.length) return null
  // Amounts are in poisha, 100 to the taka. The chart gets amount / 100, so 15000 is plotted as
  // 150, and yFormat turns its values back with fromTaka before formatting them.
  return (
    <ChartCard
      money
      title="From revenue to profit"
      desc="Revenue, less each kind of cost, gives the profit or loss for the period."
      table={{
        cols: ['Step', 'Amount'],
        rows: steps.map(({ name, amount }) => [name, formatMoney(amount, { decimals: 0 })]),
      }}
    >
      <Waterfall
        height={200}
        steps={steps.map(({ label, amount, total = false }) => ({ label, value: amount / 100, total }))}
        yFormat={value => formatMoney(fromTaka(value), { decimals: 0, compact: true })}
      />
    </ChartCard>
  )
}
