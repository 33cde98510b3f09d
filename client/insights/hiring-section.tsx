/*
 * Draws the hiring part of the insights from one answer: the funnel as bars and as a table, with
 * open jobs and recent applicants in the line above.
 */
import type { HiringInsights } from '../../model/insights/people-insights'
import { plural } from '../../model/words'
import { useApp } from '../core/app-context'
import { ChartCard } from '../ui/charts/chart-card'
import { FunnelBars } from '../ui/charts/funnel-bars'
import { ChartSection } from '../ui/charts/report-layout'

/** How many apply, and how far they get. */
export function HiringSection({ hiring: { open, applied30, funnel } }: { hiring: HiringInsights }) {
  // Used by the stages of the funnel, which are copied with a click added; whichever is clicked,
  // the candidates open without a filter.
  const { go } = useApp()
  return (
    <ChartSection id="i-talent" title="Hiring" info="Open jobs and applicants.">
      <ChartCard
        title="Applicants"
        desc={`${plural(open, 'open job')} · ${applied30.toLocaleString('en-IN')} applied in 30 days`}
        table={{ cols: ['Stage', 'People'], rows: funnel.map(({ label, value }) => [label, value]) }}
      >
        <FunnelBars stages={funnel.map(stage => ({ ...stage, onClick: () => go('hiring.candidates') }))} />
      </ChartCard>
    </ChartSection>
  )
}
