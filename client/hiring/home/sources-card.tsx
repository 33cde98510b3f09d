/*
 * Compares where applicants came from, as a table and as bars split into hired and merely applied.
 * A click on a bar opens the candidates of that source in the same period.
 */
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import type { HiringOverview } from '../../../model/hiring/overview'
import { useApp } from '../../core/app-context'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { countText } from '../kit/figure-texts'
import { SourceLabel } from '../kit/source-badge'

export function SourcesCard({ overview: { sources, range } }: { overview: HiringOverview }) {
  const { go } = useApp()
  // The values follow the order of segments, hired first. With 8 applicants and 2 hires a bar gets
  // [2, 6] and shows 8; with 1 applicant and 3 hires it gets [3, 0], as the rest can't go below
  // zero.
  return (
    <ChartCard
      tour="hh-sources"
      title="Sources"
      desc="Applicants and hires by where they came from."
      table={{
        cols: ['Source', 'Applicants', 'Hires'],
        rows: sources.map(({ source, applicants, hires }) => [
          APPLICANT_SOURCES[source].label,
          applicants,
          hires,
        ]),
      }}
    >
      <BarList
        emptyText="No applicants in this period."
        segments={[
          { name: 'Hired', color: statusColor('good') },
          { name: 'Applied', color: seriesColor(0) },
        ]}
        rows={sources.map(({ source, applicants, hires }) => ({
          key: source,
          label: <SourceLabel source={source} />,
          value: [hires, Math.max(0, applicants - hires)],
          display: countText(applicants),
          ...(hires > 0 && { aside: `${hires} hired` }),
          onClick: () => go('hiring.candidates', { source, ...range }),
        }))}
      />
    </ChartCard>
  )
}
