/*
 * Draws one chart card at a time from the figures it is given: calls per day, or the funnel from
 * lead to customer. The choice is local state and starts at calls. Both cards carry the same tabs,
 * so the reader can switch either way, and each hands its numbers over a second time as table
 * rows.
 */
import { useState } from 'react'
import type { LeadsFigures } from '../../../model/leads/figures'
import { percentOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { ChartCard } from '../../ui/charts/chart-card'
import { Funnel } from '../../ui/charts/funnel'
import { SegmentedTabs } from '../../ui/charts/report-layout'
import { funnelSteps } from '../team/funnel-steps'
import { CallBars } from '../team/team-charts'

/** Fewer calls on every day need less height. */
const FEW_CALLS = 5

/** Calls day by day, or how far new leads got. */
export function SalesChart({ figures, isTeam }: { figures: LeadsFigures; isTeam: boolean }) {
  const { go } = useApp()
  // Switching loads nothing, as both views read the same figures.
  const [shown, setShown] = useState<'calls' | 'funnel'>('calls')
  const { days, total, answered, funnel } = figures
  const choice = (
    <SegmentedTabs
      label="Chart"
      value={shown}
      onChange={setShown}
      items={[
        ['calls', 'Calls'],
        ['funnel', 'Lead to customer'],
      ]}
    />
  )
  // One day above FEW_CALLS makes the whole chart tall: 3 reached and 3 missed are 6, which gives
  // 280, while a busiest day of exactly 5 stays at 180.
  if (shown === 'calls')
    return (
      <ChartCard
        tour="dash-charts"
        title={isTeam ? 'Team calls per day' : 'My calls per day'}
        desc={`${plural(total, 'call')} · ${percentOf(answered, total)}% reached someone`}
        actions={choice}
        table={{
          cols: ['Day', 'Reached', 'Not reached'],
          rows: days.map(({ day, reached, missed }) => [day, reached, missed]),
        }}
      >
        <CallBars
          days={days}
          height={days.some(({ reached, missed }) => reached + missed > FEW_CALLS) ? 280 : 180}
          emptyText="No calls logged in this period."
        />
      </ChartCard>
    )

  const steps = funnelSteps(figures)
  // Every share is taken of the leads that came in, not of the step before: with 20 in, a step of
  // 5 reads 25%. Without new leads a sentence replaces the funnel, whose stages would otherwise
  // each open the journey.
  return (
    <ChartCard
      tour="dash-charts"
      title="From lead to customer"
      desc="Leads that came in during this period, and how far each got"
      actions={choice}
      table={{
        cols: ['Stage', 'Leads', 'Share'],
        rows: steps.map(({ label, value }) => [label, value, `${percentOf(value, funnel.in)}%`]),
      }}
    >
      {funnel.in > 0 ? (
        <Funnel
          className="min-h-[280px]"
          stages={steps.map(step => ({ ...step, onClick: () => go('leads.journey') }))}
        />
      ) : (
        <p className="py-10 text-center text-muted">No leads came in during this period.</p>
      )}
    </ChartCard>
  )
}
