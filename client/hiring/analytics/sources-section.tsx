/*
 * Shows per link how far its applicants got and what its spend bought. The full list of sources
 * feeds the first chart's table, while its bars and the quality table below share one folded list.
 * Links with spend form a second list with a fold of its own for the cost chart. Clicks on a bar
 * in either chart go through linkFilter to drill, which opens the matching applicants.
 */
import type { SourceFigures } from '../../../model/hiring/analytics'
import { sumOf } from '../../../model/numbers'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { ordinalColor, seriesColor, shadeColor, statusColor } from '../../ui/charts/colors'
import { ChartGrid } from '../../ui/charts/report-layout'
import { useFoldedList } from '../../ui/use-folded-list'
import { countText, takaText } from '../kit/figure-texts'
import { SOURCE_LOOKS } from '../kit/looks'
import { AnalyticsSection } from './section'
import { LinkLabel, linkFilter, linkKey, linkText } from './source-links'
import { SourceQualityTable } from './source-quality-table'
import type { Drill } from './use-analytics'

/**
 * The order must match the array from partsOf, which gives each part without those that got
 * further. With 50 started, 30 finished, 12 passed and 3 hired, the segments are 3, 9, 18 and 20,
 * which add up to 50. If more were hired than passed, that difference is held at 0 instead of
 * going negative.
 */
const PARTS = [
  { name: 'Hired', color: statusColor('good') },
  { name: 'Passed', color: seriesColor(0) },
  { name: 'Finished', color: ordinalColor(6, 1) },
  { name: 'Started', color: shadeColor(0.1) },
]

/**
 * Used for both folds, so the two charts start out with the same limit.
 */
const SHOWN = 12

/** What each link brings, and what that costs. */
export function SourcesSection({ sources, drill }: { sources: SourceFigures[]; drill: Drill }) {
  // The link is drawn under the quality table because it unfolds that table and the first chart
  // together. Paid links are filtered from the full list, not from the shown part, so a link
  // folded away here can still appear under costs.
  const { shown, link: more } = useFoldedList(sources, SHOWN, `Show all ${sources.length} links`)
  const paid = sources.filter(({ spend }) => spend)
  const costs = useFoldedList(paid, SHOWN)
  return (
    <AnalyticsSection id="sources" title="Sources and spend">
      <ChartGrid>
        <ChartCard
          title="What each link brings"
          desc="Hired, passed, finished and started, per link."
          table={{
            cols: ['Link', 'Views', 'Started', 'Finished', 'Passed', 'Hired'],
            rows: sources.map(one => [
              ...[linkText(one), one.views, one.applicants, one.submitted, one.passed, one.hires],
            ]),
          }}
        >
          <BarList
            segments={PARTS}
            rows={shown.map(one => ({
              key: linkKey(one),
              label: <LinkLabel from={one} />,
              value: partsOf(one),
              display: countText(one.applicants),
              aside: `${countText(one.views)} views`,
              // The row's source is spread after the page's own filters in drill, so it replaces a
              // source chosen there.
              onClick: () => drill(linkFilter(one)),
            }))}
          />
        </ChartCard>
        <ChartCard
          title="Cost per hire"
          desc={
            sumOf(paid, one => one.spend)
              ? 'Where the money works hardest.'
              : 'Enter spend on a link to see costs.'
          }
          table={{
            cols: ['Link', 'Spend', 'Per applicant', 'Per hire'],
            rows: paid.map(one => [
              ...[linkText(one), takaText(one.spend), takaText(one.perApplicant), takaText(one.perHire)],
            ]),
          }}
        >
          <BarList
            emptyText="No spend entered yet."
            rows={costs.shown.map(one => ({
              key: linkKey(one),
              label: <LinkLabel from={one} />,
              value: one.perHire ?? 0,
              display: one.perHire === null ? 'No hire' : takaText(one.perHire),
              color: SOURCE_LOOKS[one.source].color,
              ...(one.perApplicant !== null && { aside: `${takaText(one.perApplicant)} / applicant` }),
              // Works for links without a hire too: their bar has length 0 and reads "No hire",
              // but the click still opens their applicants.
              onClick: () => drill(linkFilter(one)),
            }))}
          />
          {costs.link}
        </ChartCard>
      </ChartGrid>
      <SourceQualityTable sources={shown} drill={drill} />
      {more}
    </AnalyticsSection>
  )
}

/** Each part without those that got further. */
const partsOf = ({ hires, passed, submitted, applicants }: SourceFigures) => [
  hires,
  Math.max(0, passed - hires),
  Math.max(0, submitted - passed),
  Math.max(0, applicants - submitted),
]
