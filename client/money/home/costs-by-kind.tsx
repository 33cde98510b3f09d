/*
 * Shows what the costs went to, for the last month or since the start of the books, as a donut
 * beside a list. The chosen span picks one of two sets of rows, and the titles, total, table,
 * slices and bars are worked out from that set on each render. A tap on a slice or on its row
 * opens the same entries.
 */
import { useState } from 'react'
import { monthYear, shortDate } from '../../../model/dates'
import type { OverviewFigures } from '../../../model/money/overview'
import { formatMoney } from '../../../model/money-text'
import { shareText, sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import { ChartCard } from '../../ui/charts/chart-card'
import { OTHER_COLOR, seriesColor } from '../../ui/charts/colors'
import { Donut } from '../../ui/charts/donut'
import { ChoicePills } from '../../ui/form/choice-pills'
import type { DrillStart } from '../drill/drill-sheet'
import { MoneyAmount } from '../kit/money-amount'
import { Section } from './section'

interface CostsByKindProps {
  /**
   * Rows are shown in the order they come in. Nothing here sorts them, though the text promises
   * the biggest first, so that order has to be in the figures already.
   */
  figures: OverviewFigures
  onDrill(start: DrillStart): void
}

/** What the money was spent on, biggest first. */
export function CostsByKind({ figures, onDrill }: CostsByKindProps) {
  // in the first month of the books there is no last month yet
  const [span, setSpan] = useState<'month' | 'all'>(
    figures.where.to < figures.where_all.from ? 'all' : 'month',
  )
  // Both sets have the same shape, so nothing below needs to know which one it got, except the
  // words that name the span.
  const { from, rows } = span === 'month' ? figures.where : figures.where_all
  // The whole that each share is measured against, and the figure in the middle of the donut.
  const total = sumOf(rows, ({ value_p }) => value_p)
  // The longest bar stands for the biggest cost, not for the total. With costs of 60,000, 30,000
  // and 10,000 the shares are 60, 30 and 10 percent, but the bars are 100, 50 and about 17 percent
  // wide. Without rows this is minus infinity, which does no harm as the bars aren't drawn then.
  const most = Math.max(...rows.map(({ value_p }) => value_p))
  // The colour goes by place in the list, so slice, dot and bar of one cost match as long as all
  // three pass the same place. The row with the key 'other' keeps its own colour wherever it
  // stands. A cost may change colour with the span, because its place may change.
  const colorOf = (key: string, place: number) => (key === 'other' ? OTHER_COLOR : seriesColor(place))
  // Shared by the donut and the list, so both open the same drill, grouped by month.
  const open = ({ label, drill }: (typeof rows)[number]) =>
    onDrill({ title: label, spec: drill, by: 'month' })
  return (
    <Section tour="money-where" title="Where the money went">
      <ChartCard
        money
        title={span === 'month' ? `Costs in ${monthYear(from)}` : 'Costs since the start'}
        desc={
          rows.length
            ? `${span === 'all' ? `From ${shortDate(from)}, biggest` : 'Biggest'} first. Tap one for its entries.`
            : undefined
        }
        {...(span === 'month' && {
          explain:
            'What the month cost, whether it is paid yet or not, with what directors paid for the company themselves.',
        })}
        actions={
          <ChoicePills
            label="Span"
            size="sm"
            items={[
              ['month', 'Last month'],
              ['all', 'Since the start'],
            ]}
            value={span}
            onChange={setSpan}
          />
        }
        table={{
          cols: ['Cost', 'Amount'],
          rows: rows.map(({ label, value_p }) => [label, formatMoney(value_p, { decimals: 0 })]),
        }}
      >
        {rows.length ? (
          <div className="grid items-center gap-8 md:grid-cols-[auto_1fr]">
            <Donut
              legend={false}
              size={212}
              center={<MoneyAmount p={poisha(total)} compact />}
              centerLabel="Spent in all"
              slices={rows.map((row, place) => ({
                key: row.key,
                label: row.label,
                value: row.value_p / 100,
                color: colorOf(row.key, place),
                // The slice closes over its own row, so no index has to be matched back to the
                // rows.
                onClick: () => open(row),
              }))}
              className="justify-self-center"
            />
            <ul className="grid grid-cols-1 gap-1">
              {rows.map((row, place) => (
                <li key={row.key}>
                  <button
                    type="button"
                    onClick={() => open(row)}
                    className="w-full rounded-md px-2 py-1.5 text-left text-sm hover:bg-hover"
                  >
                    <span className="flex items-center gap-2">
                      <span
                        className="size-2.5 shrink-0 rounded-[3px]"
                        style={{ background: colorOf(row.key, place) }}
                      />
                      <span className="min-w-0 grow truncate">{row.label}</span>
                      <span className="text-compact text-muted">{shareText(row.value_p / total)}</span>
                      <MoneyAmount p={row.value_p} strong />
                    </span>
                    <span className="mt-1.5 block h-1 rounded-full bg-surface">
                      <span
                        className="block h-full rounded-full"
                        style={{
                          width: `${(100 * row.value_p) / most}%`,
                          background: colorOf(row.key, place),
                        }}
                      />
                    </span>
                  </button>
                </li>
              ))}
            </ul>
          </div>
        ) : (
          <p className="text-muted text-sm">No costs recorded {span === 'month' && 'in this month '}yet.</p>
        )}
      </ChartCard>
    </Section>
  )
}
