/*
 * Turns a plan into the figures of the stat tiles. Three tiles are there for every plan; a target
 * joins if the plan has a metric, and scores once the quiz or the pitch has one. The review tile
 * warns and can be clicked only while something is pending.
 */
import type { OnboardingPlan } from '../../../model/journeys/plan'
import { shareText } from '../../../model/numbers'
import type { StatTile } from '../../ui/charts/stat-tiles'

/** How a plan stands, in a few figures. */
export function planTiles(plan: OnboardingPlan, openReviews: () => void): StatTile[] {
  const { pct, done, total, pending, sentBack, late, metric, scores } = plan
  return [
    { label: 'Plan', value: `${pct}%`, sub: `${done} of ${total} approved` },
    {
      label: 'Waiting for review',
      value: pending,
      sub: `${sentBack || 'none'} sent back`,
      ...(pending > 0 && { tone: 'warn', onClick: openReviews }),
    },
    { label: 'Past due', value: late, sub: "their steps and others'", ...(late > 0 && { tone: 'warn' }) },
    ...(metric
      ? [
          {
            label: metric.name,
            value: metric.started ? metric.target : '–',
            sub: metric.started
              ? `week ${metric.liveWeek} · ${shareText(metric.pct)} of ${metric.base}`
              : 'not started',
          },
        ]
      : []),
    ...(scores.quiz !== null || scores.pitch !== null
      ? [{ label: 'Scores', value: percent(scores.quiz), sub: `quiz · pitch ${percent(scores.pitch)}` }]
      : []),
  ]
}

/**
 * Tests for null rather than falsiness, so that a score of 0 reads as 0%. A quiz of 80 without a
 * pitch shows 80% above "quiz · pitch –".
 */
const percent = (score: number | null) => (score === null ? '–' : `${score}%`)
