/*
 * Shows, for one job at a time, how auto scores spread around the pass mark and whether reviewers'
 * scores line up with them. The panel holds the chosen job and passes its scores to both cards, so
 * they can't show different jobs. Clicking a bar drills to the applicants in that score range,
 * while clicking a dot opens that applicant directly.
 */
import { type ReactNode, useState } from 'react'
import type { JobScores } from '../../../model/hiring/analytics'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { useApp } from '../../core/app-context'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { ChartGrid } from '../../ui/charts/report-layout'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { SelectField } from '../../ui/select-field'
import { EmptyState } from '../../ui/states'
import { ScoreScatter } from '../kit/score-scatter'
import { correlationOf } from './correlation'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** Of fewer pairs it says nothing. */
const ENOUGH = 5

/** How tests mark people, and whether reviewers agree with them. */
export function ScoresPanel({ scores, drill }: { scores: JobScores[]; drill: Drill }) {
  const [job, setJob] = useState(scores[0]?.jobId)
  // The state remembers an id, not the scores, so fresh figures are picked up by themselves. If
  // the remembered job is no longer among them, the first one shows; with no jobs at all this is
  // undefined and the empty state appears.
  const shown = scores.find(({ jobId }) => jobId === job) ?? scores[0]
  return (
    <AnalyticsSection id="scores" title="Scores">
      {!shown && (
        <EmptyState
          compact
          title="No scores yet"
          body="Scores show once applications with auto-marked steps are sent."
        />
      )}
      {shown && (
        <ChartGrid>
          <ScoresCard
            scores={shown}
            drill={drill}
            choice={
              scores.length > 1 && (
                <SelectField
                  aria-label="Job"
                  value={shown.jobId}
                  onChange={event => setJob(event.target.value)}
                >
                  {scores.map(({ jobId, title }) => (
                    <option key={jobId} value={jobId}>
                      {title}
                    </option>
                  ))}
                </SelectField>
              )
            }
          />
          <AgreementCard scores={shown} />
        </ChartGrid>
      )}
    </AnalyticsSection>
  )
}

/**
 * The job select is built by the panel, which owns the state, and is only placed here. With a
 * single job it is false and nothing is drawn.
 */
interface ScoresCardProps {
  scores: JobScores
  drill: Drill
  choice: ReactNode
}

function ScoresCard({ scores: { jobId, title, passMark, buckets }, drill, choice }: ScoresCardProps) {
  // Judges a bucket by its upper end, so each one gets a single colour. With a pass mark of 60,
  // the bucket 50–60 is below; with 65, the bucket 60–70 counts whole as at or above. Without a
  // pass mark none is below. Each bucket's count goes into one series and 0 into the other, so a
  // bar never shows both colours.
  const isBelow = (to: number) => passMark !== null && to <= passMark
  return (
    <ChartCard
      title={`Auto scores · ${title}`}
      desc={
        passMark === null ? 'No pass mark set.' : `Pass mark ${passMark}: violet at or above it, grey below.`
      }
      actions={choice}
      table={{ cols: ['Score', 'Applicants'], rows: buckets.map(({ from, to, n }) => [`${from}–${to}`, n]) }}
    >
      <StackedBars
        height={240}
        labels={buckets.map(({ from }) => String(from))}
        series={[
          {
            ...{ name: 'Below pass mark', color: statusColor('quiet') },
            values: buckets.map(({ to, n }) => (isBelow(to) ? n : 0)),
          },
          {
            ...{ name: 'At or above', color: seriesColor(0) },
            values: buckets.map(({ to, n }) => (isBelow(to) ? 0 : n)),
          },
        ]}
        onPick={at => {
          // Bucket 60–70 drills to 60 through 69, while one ending at 100 keeps its end so that
          // full marks are included. An index without a bucket falls back to the whole range.
          const { from, to } = buckets[at] ?? { from: 0, to: 100 }
          // whoever has the next one's first score is counted there
          drill({ job: jobId, scoreMin: String(from), scoreMax: String(to === 100 ? to : to - 1) })
        }}
      />
    </ChartCard>
  )
}

function AgreementCard({ scores: { pairs, passMark } }: { scores: JobScores }) {
  // Reviews are held out of 100 and divided by 20 for the chart, so 80 is drawn at 4. The
  // correlation uses the undivided values, which gives the same result because scaling doesn't
  // change it. It shows from 5 pairs on; with 1 to 4 the dots appear alone.
  const { go } = useApp()
  return (
    <ChartCard
      title="Auto score against reviewers"
      desc="Each dot is an applicant. Click one to open them."
      table={{
        cols: ['Applicant', 'Auto score', 'Review /5'],
        rows: pairs.map(({ id, auto, review }) => [id, auto, scoreOutOfFive(review)]),
      }}
    >
      {pairs.length === 0 && <p className="text-muted text-sm">Shows once applicants have been reviewed.</p>}
      {pairs.length > 0 && (
        <ScoreScatter
          points={pairs.map(({ id, auto, review }) => ({ id, x: auto, y: review / 20 }))}
          xLabel="Auto score"
          yLabel="Review /5"
          xLine={passMark ?? undefined}
          onPick={id => go('hiring.candidate', { id })}
        />
      )}
      {pairs.length >= ENOUGH && (
        <p className="mt-3 text-muted text-sm">
          Correlation: {correlationOf(pairs.map(({ auto, review }) => [auto, review])).toFixed(2)}. Above 0.3
          means the quiz and the reviewers agree.
        </p>
      )}
    </ChartCard>
  )
}
