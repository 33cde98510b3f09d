/*
 * Turns the overview's key figures into four tiles, three of which open the candidates list with a
 * matching filter.
 */
import type { HiringOverview } from '../../../model/hiring/overview'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { StatTiles } from '../../ui/charts/stat-tiles'

/**
 * The limit itself is still calm: 10 to review has no tone, 11 turns the tile to 'warn'.
 */
const MANY_TO_REVIEW = 10

export function HeadlineTiles({ overview: { kpis, range } }: { overview: HiringOverview }) {
  const { go } = useApp()
  const { openJobs, applicants, toReview, approved, medianDaysToHire } = kpis
  // Null means there is no median and shows as a dash, while 0 is a real figure and goes on to
  // plural. A median of 2.5 rounds to 3.
  const days = medianDaysToHire === null ? undefined : Math.round(medianDaysToHire)
  return (
    <div data-tour="hh-kpis">
      <StatTiles
        items={[
          {
            label: 'Applicants',
            value: applicants,
            sub: plural(openJobs, 'open job'),
            info: 'People who started an application in this period.',
            onClick: () => go('hiring.candidates', range),
          },
          {
            label: 'To review',
            value: toReview,
            ...(toReview > MANY_TO_REVIEW && { tone: 'warn' }),
            info: 'Sent applications waiting for a decision.',
            // Passes no range, unlike the two tiles beside it: what waits for a decision is listed
            // whatever the period.
            onClick: () => go('hiring.candidates', { status: 'open' }),
          },
          {
            label: 'Approved',
            value: approved,
            ...(approved > 0 && { tone: 'good' }),
            onClick: () => go('hiring.candidates', { status: 'approved', ...range }),
          },
          {
            label: 'Time to hire',
            value: days === undefined ? '–' : plural(days, 'day'),
            info: 'Median days from starting the application to approval, for hires in this period.',
          },
        ]}
      />
    </div>
  )
}
