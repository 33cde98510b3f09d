/*
 * Shows how exact the reported positions were: a typical radius, a bar in three bands and a list
 * with the same percentages. The card gives the frame, and the part inside falls back to one line
 * of text when the period has no accuracy figures.
 */
import type { LocationsAnswer } from '../../../model/time/locations'
import { ChartCard } from '../../ui/charts/chart-card'

/**
 * The order matters: percentages are matched to bands by index, and the first one is also quoted
 * as the share within 20 m.
 */
const BANDS = [
  { label: 'Within 20 m', color: 'var(--s5)' },
  { label: '20 to 50 m', color: 'var(--s3)' },
  { label: 'Rougher than 50 m', color: 'var(--s1)' },
]

/** How close the reported positions were. */
export const AccuracyCard = ({ accuracy }: Pick<LocationsAnswer, 'accuracy'>) => (
  <ChartCard
    tour="loc-accuracy"
    title="How exact the locations are"
    desc="The accuracy phones and computers reported."
  >
    <AccuracyBands accuracy={accuracy} />
  </ChartCard>
)

function AccuracyBands({ accuracy }: Pick<LocationsAnswer, 'accuracy'>) {
  if (!accuracy) return <p className="text-muted text-sm">No locations in this period.</p>
  // A missing percentage counts as 0, which keeps the band in the list but gives it no width in
  // the bar.
  const bands = BANDS.map((band, index) => ({ ...band, percent: accuracy.percents[index] ?? 0 }))
  // The percentages serve as flex-grow, so 60, 30 and 10 split the bar 6:3:1. Screen readers skip
  // the bar, as the list says the same.
  return (
    <div className="num text-sm">
      <p className="font-semibold text-3xl">±{accuracy.typical} m</p>
      <p className="text-muted">typical, {bands[0]?.percent}% within 20 m</p>
      <div aria-hidden="true" className="mt-4 flex h-3 gap-0.5 overflow-clip rounded-sm">
        {bands.map(({ label, percent, color }) => (
          <span key={label} style={{ flexGrow: percent, background: color }} />
        ))}
      </div>
      <ul className="mt-3 grid gap-1.5">
        {bands.map(({ label, percent, color }) => (
          <li key={label} className="flex items-center gap-2">
            <span aria-hidden="true" className="size-2.5 rounded-sm" style={{ background: color }} />
            <span className="grow">{label}</span>
            <span className="font-medium">{percent}%</span>
          </li>
        ))}
      </ul>
      <p className="mt-4 text-compact text-muted">
        Phones report a likely radius, not a hard edge. A pin counts as home or office when that radius
        reaches it.
      </p>
    </div>
  )
}
