/*
 * Shows how many applicants reach each stage and on which screen the unfinished ones stopped. The
 * stages feed the funnel chart and also biggestDrop, whose result is named above the list of
 * screens. A click on a bar passes a filter to drill, which opens the applicants behind it.
 */
import type { FunnelCount, HiringAnalytics } from '../../../model/hiring/analytics'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { FunnelBars } from '../../ui/charts/funnel-bars'
import { ChartGrid } from '../../ui/charts/report-layout'
import { percentText } from '../kit/figure-texts'
import { funnelFilter } from '../kit/funnel-filter'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** How far applicants get, and where they stop. */
export function FunnelSection({ figures, drill }: { figures: HiringAnalytics; drill: Drill }) {
  const { funnel } = figures
  const { dropoff } = figures.applicants
  const worst = biggestDrop(funnel)
  return (
    <AnalyticsSection id="funnel" title="Funnel and drop-off">
      <ChartGrid>
        <ChartCard
          title="From seeing the job to staying"
          desc="Click a stage for its applicants."
          table={{
            cols: ['Stage', 'People', 'Moved on', 'Dropped'],
            rows: funnel.map(({ label, n, conv, drop }) => [label, n, percentText(conv), percentText(drop)]),
          }}
        >
          <FunnelBars
            stages={funnel.map(({ key, label, n }) => {
              // Some stages, such as views, have no filter. They get no onClick at all, so their
              // bars open nothing.
              const filter = funnelFilter(key)
              return { key, label, value: n, ...(filter && { onClick: () => drill(filter) }) }
            })}
          />
        </ChartCard>
        <ChartCard
          title="Where people stop"
          desc="Last screen reached by those who didn't send it."
          table={{ cols: ['Screen', 'People'], rows: dropoff.map(({ at, n }) => [at, n]) }}
        >
          {worst && (
            <p className="mb-3 text-sm text-warn">
              Biggest drop: {worst.drop}% before “{worst.label}”.
            </p>
          )}
          <BarList
            emptyText="Nobody stopped part-way."
            rows={dropoff.map(({ at, n }) => ({
              ...{ key: at, label: at, value: n },
              // Limited to applications that were started but not sent, as the last screen reached
              // is counted for those alone.
              onClick: () => drill({ status: 'started', stage: at }),
            }))}
          />
        </ChartCard>
      </ChartGrid>
    </AnalyticsSection>
  )
}

/** The first of the worst; that some hires are still to join or in probation isn't a fault. */
export function biggestDrop(funnel: FunnelCount[]) {
  // The first stage has none before it to lose people from, so its drop is ignored.
  const stages = funnel.slice(1).filter(({ key }) => key !== 'joined' && key !== 'probation')
  // A null drop counts as 0, and the leading 0 keeps an empty list from giving -Infinity.
  const most = Math.max(0, ...stages.map(({ drop }) => drop ?? 0))
  // Drops of 50 and 70 name the stage with 70. If the worst is 0 there is nothing to name, and the
  // caller leaves the sentence out.
  return most ? stages.find(({ drop }) => drop === most) : undefined
}
