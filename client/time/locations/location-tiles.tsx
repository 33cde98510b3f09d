/*
 * Sums up a period in four tiles. The first measures single check-ins and check-outs, while the
 * shares for office and home are of working days, so the percentages don't add up to one whole.
 */
import { percentOf } from '../../../model/numbers'
import { approvedPercent, type LocationCounts } from '../../../model/time/location-figures'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { shareTone } from './location-figures'

/** The period in four figures. */
export function LocationTiles({ total, when }: { total: LocationCounts; when: string }) {
  const { go } = useApp()
  const { days, office, home, away, approved, measured, open, recorded } = total
  // Undefined means there is no share to show: the tile then has a dash and no tone, which keeps
  // it apart from a real 0%.
  const percent = approvedPercent(total)
  // With 20 days, 5 at the office read 25%. The tiles call this just when there are days to divide
  // by.
  const shareOf = (part: number) => `${percentOf(part, days)}%`
  // The last tile counts open flags; recorded ones stand beside them, so it says nothing is
  // flagged when both are 0.
  return (
    <div data-tour="loc-figures">
      <StatTiles
        items={[
          {
            label: 'From an approved place',
            value: percent === undefined ? '–' : `${percent}%`,
            tone: shareTone(percent),
            sub: measured
              ? `${approved} of ${measured} check-ins and outs were at home or an office`
              : 'Set homes or offices to measure this',
          },
          {
            label: 'Office days',
            value: office,
            sub: days
              ? `${shareOf(office)} of ${plural(days, 'working day')} ${when}`
              : 'No working days yet',
          },
          {
            label: 'Home days',
            value: home,
            sub: days ? `${shareOf(home)} of working days · ${away} elsewhere` : '–',
          },
          {
            label: 'Flagged',
            value: open,
            sub: open || recorded ? `${open} open · ${recorded} recorded ${when}` : 'Nothing flagged',
            onClick: () => go('projects.mywork'),
          },
        ]}
      />
    </div>
  )
}
