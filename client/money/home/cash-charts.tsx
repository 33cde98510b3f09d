/*
 * Draws the cash section of the overview in two views: money in and out by month, and the steps
 * that lead from the opening to the closing balance. The section holds which view is on and passes
 * the same pills into either chart, so the switch stays in place. Amounts come in poisha, go to
 * the charts in taka and to the tables as formatted text. Picking a bar opens the entries behind
 * it.
 */
import { useState } from 'react'
import { monthAbbr, monthEnd, monthYear, shortDay } from '../../../model/dates'
import type { OverviewFigures } from '../../../model/money/overview'
import { formatMoney } from '../../../model/money-text'
import { fromTaka, type Poisha } from '../../../model/poisha'
import { firstWord } from '../../../model/words'
import { ChartCard } from '../../ui/charts/chart-card'
import { MoneyFlow } from '../../ui/charts/money-flow'
import { Waterfall } from '../../ui/charts/waterfall'
import { ChoicePills } from '../../ui/form/choice-pills'
import type { DrillStart } from '../drill/drill-sheet'
import { Section } from './section'

/**
 * The charts plot taka: 4,500,000 poisha become 45,000.
 */
const taka = (amount: Poisha) => amount / 100
/**
 * The axis hands back plotted taka, so they are turned into poisha again before formatting.
 */
const onAxis = (value: number) => formatMoney(fromTaka(value), { decimals: 0, compact: true })
/**
 * Takes poisha straight from the figures, so it must not be given what `taka` returns.
 */
const inTable = (amount: Poisha) => formatMoney(amount, { decimals: 0 })

interface CashChartsProps {
  figures: OverviewFigures
  onDrill(start: DrillStart): void
}

/** Money in and out of each month, or what changed the cash since. */
export function CashCharts({ figures, onDrill }: CashChartsProps) {
  // Kept above both views, since switching unmounts one chart and mounts the other.
  const [view, setView] = useState<'cash' | 'why'>('cash')
  const actions = (
    <ChoicePills
      label="Cash view"
      size="sm"
      items={[
        ['cash', 'Cash'],
        ['why', 'Why it changed'],
      ]}
      value={view}
      onChange={setView}
    />
  )
  return (
    <Section tour="money-flow" title="Cash">
      {view === 'cash' ? (
        <Flow figures={figures} onDrill={onDrill} actions={actions} />
      ) : (
        <Why figures={figures} onDrill={onDrill} actions={actions} />
      )}
    </Section>
  )
}

type ViewProps = CashChartsProps & { actions: React.ReactNode }

/**
 * The labels, the three series and the table rows are all mapped from `flows` in the same order,
 * so one index means the same month in each of them.
 */
function Flow({ figures: { flows, today }, onDrill, actions }: ViewProps) {
  return (
    <ChartCard
      money
      title="Money in and out"
      desc="Money in above the line, money out below. The line underneath is cash at each month end."
      explain="What reached the company’s accounts in each month, and what left them. Money moved between them is neither."
      actions={actions}
      table={{
        cols: ['Month', 'In', 'Out', 'Net', 'Balance'],
        rows: flows.map(({ month, in_p, out_p, balance_p }) => [
          monthYear(month),
          ...[in_p, out_p, (in_p - out_p) as Poisha, balance_p].map(inTable),
        ]),
      }}
    >
      <MoneyFlow
        labels={flows.map(({ month }) => monthAbbr(month))}
        inflow={flows.map(({ in_p }) => taka(in_p))}
        outflow={flows.map(({ out_p }) => taka(out_p))}
        balance={{ name: 'Cash at month end', values: flows.map(({ balance_p }) => taka(balance_p)) }}
        yFormat={onAxis}
        onPick={index => {
          // The index counts months as they were plotted; one without a flow opens nothing.
          const flow = flows[index]
          if (!flow) return
          // A month still running is cut off at today, a full one at its last day: `2025-02`
          // becomes `2025-02-01`, whose month end is 28 February.
          const { month, partial, drill } = flow
          onDrill({
            title: `Cash movements, ${monthYear(month)}`,
            spec: { ...drill, to: partial ? today : monthEnd(`${month}-01`) },
          })
        }}
      />
    </ChartCard>
  )
}

/**
 * The chart adds a bar at both ends of the steps, and that shifts its index by one against
 * `steps`. Chart labels are cut to their first word to fit; the table and the title of the drill
 * keep the full label.
 */
function Why({ figures: { why }, onDrill, actions }: ViewProps) {
  const { from, to, opening_p, closing_p, steps } = why
  return (
    <ChartCard
      money
      title="Why cash changed"
      desc={`${shortDay(from)} to ${shortDay(to)}: from the opening balance, by what the money was for, to now.`}
      explain="Only what moved the company’s own cash. A cost that isn’t paid yet, or that a director paid, changed nothing here."
      actions={actions}
      table={{
        cols: ['Step', 'Amount'],
        rows: [
          ['Start', inTable(opening_p)],
          ...steps.map(({ label, value_p }) => [label, inTable(value_p)]),
          ['Now', inTable(closing_p)],
        ],
      }}
    >
      <Waterfall
        steps={[
          { label: 'Start', value: taka(opening_p), total: true },
          ...steps.map(({ label, value_p }) => ({ label: firstWord(label), value: taka(value_p) })),
          { label: 'Now', value: taka(closing_p), total: true },
        ]}
        yFormat={onAxis}
        onPick={index => {
          // With three steps the bars run from 0 to 4. Bar 1 is `steps[0]`, while 0 and 4 are the
          // balances, give `steps[-1]` and `steps[3]`, and so open nothing.
          const step = steps[index - 1]
          if (step) onDrill({ title: step.label, spec: step.drill })
        }}
      />
    </ChartCard>
  )
}
