/*
 * Sums the period up in five tiles: started, finished, hired, cost per hire and past probation.
 * The first two come from the funnel's stage counts, the others from totals over the sources and
 * the quality figures. Four tiles call drill to open their applicants; cost per hire has no list
 * behind it.
 */
import type { HiringAnalytics } from '../../../model/hiring/analytics'
import { percentOf, sumOf } from '../../../model/numbers'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { countText, percentText, takaText } from '../kit/figure-texts'
import { stageCount } from './stage-count'
import type { Drill } from './use-analytics'

/**
 * Below this share the Finished tile warns: 3 of 10 does, 4 of 10 doesn't.
 */
const FEW_FINISH = 0.4
/**
 * Reaching this share is enough for the good tone, so 7 of 10 gets it.
 */
const MANY_STAY = 0.7

/** The period in five numbers. */
export function HeadlineNumbers({ figures, drill }: { figures: HiringAnalytics; drill: Drill }) {
  const { sources, quality } = figures
  // The names on the left match the keys by position, so both must be kept in the same order.
  const [views, started, submitted] = ['views', 'started', 'submitted'].map(key =>
    stageCount(figures, key),
  ) as [number, number, number]
  const hires = sumOf(sources, one => one.hires)
  // Cost per hire needs both totals: 10,000 over 3 hires gives 3333, while no hires or no spending
  // gives null instead of a misleading 0.
  const spend = sumOf(sources, one => one.spend)
  const stayed = sumOf(quality.bySource, one => one.stayed)
  // Until some source has a known count above 0, the last tile is given a whole of 0 and so shows
  // no percent, rather than a 0% that would look like everyone left.
  const isKnown = quality.bySource.some(one => one.known > 0)
  // A whole of 0 becomes null, which avoids dividing by it.
  const shareText = (part: number, whole: number) => percentText(whole ? percentOf(part, whole) : null)
  return (
    <div data-tour="ha-kpis">
      <StatTiles
        items={[
          {
            label: 'Started',
            value: started,
            sub: `${countText(views)} views`,
            onClick: () => drill(),
          },
          {
            label: 'Finished',
            value: shareText(submitted, started),
            info: 'Of those who started, how many sent the whole application. Aim for 60% on frontline jobs.',
            ...(started > 0 && submitted / started < FEW_FINISH && { tone: 'warn' }),
            onClick: () => drill({ status: 'sent' }),
          },
          { label: 'Hired', value: hires, onClick: () => drill({ status: 'approved' }) },
          {
            label: 'Cost per hire',
            value: takaText(hires && spend ? Math.round(spend / hires) : null),
            info: "Money entered on links, divided by hires. Staff time isn't included.",
          },
          {
            label: 'Past probation',
            value: shareText(stayed, isKnown ? hires : 0),
            info: 'Hires still here after probation, from People.',
            ...(hires > 0 && stayed / hires >= MANY_STAY && { tone: 'good' }),
            onClick: () => drill({ status: 'approved' }),
          },
        ]}
      />
    </div>
  )
}
