import type { LocationRow } from '../../../model/time/locations'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { approvedShare, dayKindOf, isOpenFlag, shareTone } from './location-figures'

/** The period in four figures. */
export function LocationTiles({ rows, when }: { rows: LocationRow[]; when: string }) {
  const { go } = useApp()
  const { approved, measured, percent } = approvedShare(rows)
  const count = (kind: string) => rows.filter(row => dayKindOf(row) === kind).length
  const shareOf = (part: number) => `${Math.round((part / rows.length) * 100)}%`
  const open = rows.filter(isOpenFlag).length
  const recorded = rows.filter(({ review }) => review?.status === 'recorded').length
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
            value: count('office'),
            sub: rows.length
              ? `${shareOf(count('office'))} of ${plural(rows.length, 'working day')} ${when}`
              : 'No working days yet',
          },
          {
            label: 'Home days',
            value: count('home'),
            sub: rows.length ? `${shareOf(count('home'))} of working days · ${count('away')} elsewhere` : '–',
          },
          {
            label: 'Flagged',
            value: open,
            sub: open || recorded ? `${open} open · ${recorded} recorded ${when}` : 'Nothing flagged',
            onClick: () => go('time.approvals'),
          },
        ]}
      />
    </div>
  )
}
