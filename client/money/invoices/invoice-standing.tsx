/*
 * Draws the charts above the invoice list from one `InvoiceStanding`: what was invoiced split by
 * how far it is paid, the months, and the customers ranked by amount. Nothing is loaded here.
 * Amounts come in poisha; the month and customer charts get them divided by 100, as taka, and
 * their labels go back through `fromTaka`. A click on the owed or the overdue part calls `onOwed`.
 */
import { monthAbbr, monthYear } from '../../../model/dates'
import type { InvoiceStanding } from '../../../model/money/invoices'
import { formatMoney } from '../../../model/money-text'
import { fromTaka, type Poisha, poisha } from '../../../model/poisha'
import { translate } from '../../core/strings'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { RankedBars } from '../../ui/charts/ranked-bars'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { PartsBar } from '../kit/parts-bar'

const whole = (amount: Poisha) => formatMoney(amount, { decimals: 0 })
/**
 * The axis hands back taka while `formatMoney` takes poisha: 1,250 on the axis is 125,000 poisha.
 * Without `fromTaka` each label would show a hundredth of its amount.
 */
const onAxis = (value: number) => formatMoney(fromTaka(value), { decimals: 0, compact: true })

interface InvoiceStandingPanelProps {
  standing: InvoiceStanding
  /** shows what is owed */
  onOwed(): void
}

/**
 * The first card counts with VAT, the months and the customers without it, so their sums needn't
 * agree.
 */
export function InvoiceStandingPanel({ standing, onOwed }: InvoiceStandingPanelProps) {
  // `overdue_p` is a part of `owed_p`, so it is taken off for the share that isn't due yet: 8,000
  // owed with 3,000 overdue leaves 5,000. Otherwise the bar would count the overdue money twice.
  const { invoiced_p, collected_p, owed_p, overdue_p, months, customers } = standing
  return (
    <div className="grid grid-cols-1 gap-4 lg:grid-cols-2">
      <ChartCard
        money
        tour="inv-stand"
        className="lg:col-span-2"
        title="Where your invoices stand"
        desc={`Invoiced ${whole(invoiced_p)}, with VAT, credit notes taken off.`}
      >
        <PartsBar
          shares
          label={translate('inv.title')}
          parts={[
            { label: 'Collected', amount: collected_p, color: statusColor('good') },
            {
              ...{ label: 'Owed, not yet due', amount: poisha(owed_p - overdue_p) },
              ...{ color: statusColor('warn'), onClick: onOwed },
            },
            {
              label: translate('inv.overdue'),
              amount: overdue_p,
              color: statusColor('critical'),
              onClick: onOwed,
            },
          ]}
        />
      </ChartCard>
      <ChartCard
        money
        tour="inv-months"
        title="Invoiced each month"
        desc="The last twelve months, before VAT, credit notes taken off."
        table={{
          cols: ['Month', 'Invoiced'],
          rows: months.map(({ month, value_p }) => [monthYear(month), whole(value_p)]),
        }}
      >
        <StackedBars
          height={180}
          labels={months.map(({ month }) => monthAbbr(month))}
          series={[
            { name: 'Invoiced', color: seriesColor(0), values: months.map(({ value_p }) => value_p / 100) },
          ]}
          yFormat={onAxis}
          emptyText="Nothing invoiced in the last twelve months."
        />
      </ChartCard>
      {customers.length > 0 && (
        <ChartCard money title="Customers invoiced most" desc="All time, before VAT.">
          <RankedBars
            stack
            rows={customers.map(({ name, value_p }) => ({ key: name, name, value: value_p / 100 }))}
            format={value => whole(fromTaka(value))}
          />
        </ChartCard>
      )}
    </div>
  )
}
