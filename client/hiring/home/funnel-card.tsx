/*
 * Shows the hiring funnel as bars and as a table, both built from the same stages, and leads from
 * a stage to its applicants.
 */
import type { HiringOverview } from '../../../model/hiring/overview'
import { useApp } from '../../core/app-context'
import { ChartCard } from '../../ui/charts/chart-card'
import { FunnelBars } from '../../ui/charts/funnel-bars'
import { percentText } from '../kit/figure-texts'
import { funnelFilter } from '../kit/funnel-filter'

export function FunnelCard({ overview: { funnel, range } }: { overview: HiringOverview }) {
  const { go } = useApp()
  return (
    <ChartCard
      tour="hh-funnel"
      title="Where applicants get to"
      desc="Click a stage to see those applicants."
      table={{
        cols: ['Stage', 'People', 'Of the stage before'],
        rows: funnel.map(({ label, n, conv }) => [label, n, percentText(conv)]),
      }}
    >
      <FunnelBars
        stages={funnel.map(({ key, label, n }) => {
          // A stage without a filter gets no onClick at all, so it can't be clicked. The others
          // open the candidates list narrowed to that stage and the overview's period.
          const filter = funnelFilter(key)
          return {
            ...{ key, label, value: n },
            ...(filter && { onClick: () => go('hiring.candidates', { ...filter, ...range }) }),
          }
        })}
      />
    </ChartCard>
  )
}
