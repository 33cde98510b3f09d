/*
 * Draws the way from VAT on sales to the net amount as a waterfall chart, with the same steps as a
 * table. One list of steps feeds both, so they can't disagree on an amount. The net is taken from
 * the totals as given and is not recomputed from the steps.
 */
import { LEFT_BEFORE, type TaxSummary } from '../../../model/money/tax'
import { formatMoney } from '../../../model/money-text'
import { fromTaka, type Poisha, poisha } from '../../../model/poisha'
import { translate } from '../../core/strings'
import { ChartCard } from '../../ui/charts/chart-card'
import { Waterfall } from '../../ui/charts/waterfall'

const whole = (amount: Poisha) => formatMoney(amount, { decimals: 0 })
/**
 * Turns an amount into a deduction. Negating 0 gives -0 in JavaScript, and the fallback makes it a
 * plain 0; 500 becomes -500.
 */
const less = (amount: Poisha) => poisha(-amount || 0)

/** From the VAT on sales to what is to be paid. */
export function TaxTotals({ totals }: { totals: TaxSummary['totals'] }) {
  const { output_p, input_p, increasing_p, decreasing_p, carried_p, net_p } = totals
  // Optional steps of 0 are left out of the chart but stay in the table. With 100000 on sales,
  // 40000 claimed, 10000 left before and nothing added or reduced, the chart has four bars: 1000,
  // -400, -100 and the net. Its values are divided by 100 into taka, and yFormat turns them back
  // before formatting.
  const steps = [
    { label: 'On sales', name: translate('tax.output'), amount: output_p, total: true },
    { label: 'We claim', name: translate('tax.input'), amount: less(input_p) },
    { label: 'Added', name: translate('tax.increasing'), amount: increasing_p, optional: true },
    { label: 'Reduced', name: translate('tax.decreasing'), amount: less(decreasing_p), optional: true },
    { label: 'Left before', name: LEFT_BEFORE, amount: less(carried_p), optional: true },
    { label: net_p < 0 ? 'Left to claim' : 'To pay', name: translate('tax.net'), amount: net_p, total: true },
  ]
  return (
    <ChartCard
      money
      tour="tax-totals"
      title={`${translate('tax.net')}: ${whole(net_p)}`}
      desc={[
        `${translate('tax.deposited')}: ${whole(totals.vat_deposited_p)}`,
        `${translate('tax.sales')} ${whole(totals.sales_value_p)}`,
        `${translate('tax.purchases')} ${whole(totals.purchase_value_p)}`,
      ].join(' · ')}
      table={{
        cols: ['Step', 'Amount'],
        rows: steps.map(({ name, amount }) => [name, formatMoney(amount)]),
      }}
    >
      <Waterfall
        height={200}
        steps={steps
          .filter(({ amount, optional }) => amount || !optional)
          .map(({ label, amount, total = false }) => ({ label, value: amount / 100, total }))}
        yFormat={value => formatMoney(fromTaka(value), { decimals: 0, compact: true })}
      />
    </ChartCard>
  )
}
