/*
 * Shows how applicants get from an invite to passing a live call, and which sources bring the
 * no-shows. Both cards read one set of interview figures, and each gives its chart and its table
 * the same rows. The first funnel stage decides whether the cards or an empty state appear. Clicks
 * part ways: a funnel bar opens the interviews page, while a source bar goes through drill with
 * that source as the filter.
 */
import type { InterviewFigures } from '../../../model/hiring/analytics'
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import { useApp } from '../../core/app-context'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { FunnelBars } from '../../ui/charts/funnel-bars'
import { ChartGrid } from '../../ui/charts/report-layout'
import { EmptyState } from '../../ui/states'
import { countText, dayCountText, percentText } from '../kit/figure-texts'
import { SourceLabel } from '../kit/source-badge'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** Per cent: above it, something about the invites is wrong. */
const MANY_MISSED = 25

/** Whether people come to their live calls. */
export function InterviewsSection({ figures, drill }: { figures: InterviewFigures; drill: Drill }) {
  const { go } = useApp()
  // Here noShows is the list of sources; inside the bar rows the same name is destructured again
  // as one source's count.
  const { funnel, noShowRate, medianDaysToCall, noShows } = figures
  // False for an empty funnel as well as for a first stage with nobody in it, so the cards are
  // never drawn around zeros.
  const hasCalls = Boolean(funnel[0]?.n)
  return (
    <AnalyticsSection id="interviews" title="Interviews">
      {!hasCalls && (
        <EmptyState
          compact
          title="No live calls in this period"
          body="Add a Live call step to a job, then schedule from Interviews."
        />
      )}
      {hasCalls && (
        <ChartGrid>
          <ChartCard
            title="From invite to passing"
            desc={`No-shows: ${percentText(noShowRate)} · median ${dayCountText(medianDaysToCall)} from sending to the call.`}
            table={{
              cols: ['Stage', 'People', 'Of the stage before'],
              rows: funnel.map(({ label, n, conv }) => [label, n, percentText(conv)]),
            }}
          >
            <FunnelBars
              stages={funnel.map(({ key, label, n }) => ({
                ...{ key, label, value: n },
                // The target is the same for each stage; which one was clicked isn't passed on.
                onClick: () => go('hiring.interviews'),
              }))}
            />
          </ChartCard>
          <ChartCard
            title="No-shows by source"
            desc="Of past calls with attendance marked."
            table={{
              cols: ['Source', 'Marked', 'No-shows', 'Rate'],
              rows: noShows.map(one => [
                ...[APPLICANT_SOURCES[one.source].label, one.marked, one.noShows],
                percentText(one.rate),
              ]),
            }}
          >
            <BarList
              max={100}
              emptyText="Mark who came on Interviews to see this."
              rows={noShows.map(({ source, marked, noShows, rate }) => ({
                key: source,
                label: <SourceLabel source={source} />,
                value: rate ?? 0,
                display: percentText(rate),
                aside: `${countText(noShows)} of ${countText(marked)}`,
                color: (rate ?? 0) > MANY_MISSED ? statusColor('warn') : seriesColor(0),
                // In the fields above, a null rate counts as 0 for the bar and the colour, but the
                // text gets the null itself, so "not known" needn't read as 0%. The warning colour
                // starts above the limit: 25 keeps the normal colour, 26 doesn't.
                onClick: () => drill({ source }),
              }))}
            />
          </ChartCard>
        </ChartGrid>
      )}
    </AnalyticsSection>
  )
}
