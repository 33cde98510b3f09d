/*
 * Shows for each reviewer how many applications they scored, their average, how far they sit from
 * colleagues and how quickly they review. One list feeds both the table and the bars, and a click
 * drills to that reviewer's applicants. Missing figures stay null up to the point of display,
 * where each gets its own wording.
 */
import type { ReviewerFigures } from '../../../model/hiring/analytics'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { plural } from '../../../model/words'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** Points of a hundred: above it, the scoring guide is read differently. */
const FAR_APART = 15

/** Who reviews, how fast, and whether they score alike. */
export const ReviewersSection = ({ reviewers, drill }: { reviewers: ReviewerFigures[]; drill: Drill }) => (
  <AnalyticsSection id="reviewers" title="Reviewers">
    <ChartCard
      title="Who reviews, and how consistently"
      desc="Bar: applications scored. Disagreement above 15: agree together what each score means."
      table={{
        cols: ['Reviewer', 'Reviewed', 'Average /100', 'Disagreement', 'Median hours'],
        rows: reviewers.map(({ name, reviewed, avg, spread, medianHours }) => [
          ...[name, reviewed, avg ?? '–', spread ?? '–', medianHours ?? '–'],
        ]),
      }}
    >
      <BarList
        emptyText="No reviews yet."
        rows={reviewers.map(({ id, name, reviewed, avg, spread, medianHours }) => ({
          ...{ key: id, label: name, value: reviewed },
          sub: `average ${scoreOutOfFive(avg)}${avg === null ? '' : '/5'} · reviews in ${hoursText(medianHours)}`,
          aside: spread === null ? 'no overlap' : `disagrees by ${spread}`,
          color: (spread ?? 0) > FAR_APART ? statusColor('warn') : seriesColor(0),
          // Above, a null spread reads "no overlap" and keeps the normal colour, as does a spread
          // of exactly 15; 16 gets the warning colour.
          onClick: () => drill({ reviewer: id, reviewerName: name }),
        }))}
      />
    </ChartCard>
  </AnalyticsSection>
)

/** "5 h", "2 days" */
export function hoursText(hours: number | null) {
  // Null must be caught first, since it would otherwise count as 0 and read "0 h". Days begin at
  // 48 hours, so the day count is at least 2: 47 gives "47 h", 48 gives "2 days" and 60 gives 2.5,
  // rounded to "3 days".
  if (hours === null) return '–'
  return hours >= 48 ? plural(Math.round(hours / 24), 'day') : `${Math.round(hours)} h`
}
