/*
 * Draws two charts from the same figures: calls per day, split by whether someone was reached, and
 * the funnel of leads that came in. Both cards also hand their numbers over as a table, built from
 * the same arrays as the bars and stages, so the two views can't disagree. The range serves the
 * wording alone; nothing is filtered by it here.
 */
import { dayMonthShort } from '../../../model/dates'
import type { LeadsFigures } from '../../../model/leads/figures'
import { percentOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import type { DateRange } from '../../core/date-ranges'
import { ChartCard } from '../../ui/charts/chart-card'
import { OTHER_COLOR, seriesColor } from '../../ui/charts/colors'
import { Funnel } from '../../ui/charts/funnel'
import { ChartGrid } from '../../ui/charts/report-layout'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { funnelSteps } from './funnel-steps'
import { periodWords } from './period-words'

interface TeamChartsProps {
  figures: LeadsFigures
  range: DateRange
}

/** Calls day by day, and how far the leads of a period got. */
export function TeamCharts({ figures, range }: TeamChartsProps) {
  const { go } = useApp()
  const { total, answered, days } = figures
  // Steps that the company doesn't have are already gone, so the chart and the table list the same
  // ones.
  const steps = funnelSteps(figures)
  // The base for the shares in the table: with 40 leads in and 10 paid, the last row says 25%. At
  // 0 a sentence takes the place of the funnel.
  const cameIn = figures.funnel.in
  // Of the funnel's stages, just the first gets a click, which leads to the list of all leads.
  return (
    <ChartGrid>
      <ChartCard
        tour="team-charts"
        title="Calls per day"
        desc={`${plural(total, 'call')} · ${percentOf(answered, total)}% reached someone`}
        table={{
          cols: ['Day', 'Reached', 'Not reached'],
          rows: days.map(({ day, reached, missed }) => [day, reached, missed]),
        }}
      >
        <CallBars days={days} emptyText="No calls in this range yet." />
      </ChartCard>
      <ChartCard
        title="Funnel"
        desc={`Leads that came in ${periodWords(range)}, and how far they got`}
        table={{
          cols: ['Stage', 'Leads', 'Share of came in'],
          rows: steps.map(({ label, value }) => [label, value, `${percentOf(value, cameIn)}%`]),
        }}
      >
        {cameIn > 0 ? (
          <Funnel
            stages={steps.map(step =>
              step.key === 'in' ? { ...step, onClick: () => go('leads.list', { tab: 'all' }) } : step,
            )}
          />
        ) : (
          <p className="py-10 text-center text-muted">No leads came in {periodWords(range)}.</p>
        )}
      </ChartCard>
    </ChartGrid>
  )
}

interface CallBarsProps {
  days: LeadsFigures['days']
  emptyText: string
  height?: number
}

/**
 * Labels and both series are mapped from the same days in the same order, since a bar is put
 * together by position. Reached and missed stack up to the calls of that day.
 */
export const CallBars = ({ days, emptyText, height = 220 }: CallBarsProps) => (
  <StackedBars
    height={height}
    emptyText={emptyText}
    labels={days.map(({ day }) => dayMonthShort(day))}
    series={[
      { name: 'Reached', color: seriesColor(0), values: days.map(({ reached }) => reached) },
      { name: 'Not reached', color: OTHER_COLOR, values: days.map(({ missed }) => missed) },
    ]}
  />
)
