/*
 * Shows how applicants fare at each assessment step and hands the questions to their own card.
 * Each step becomes a table row and a bar split into four segments, and a click on the bar opens
 * that step's applicants through drill. Scores and hiring times are read just to find job titles.
 */
import type { HiringAnalytics, StepFigures } from '../../../model/hiring/analytics'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { countText, percentText } from '../kit/figure-texts'
import { QuestionsCard } from './questions-card'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/**
 * Names and colours for the segments, matched by position to the numbers from partsOf, so reorder
 * both together.
 */
const PARTS = [
  { name: 'Passed', color: statusColor('good') },
  { name: 'Below pass mark', color: statusColor('warn') },
  { name: 'Stopped later', color: seriesColor(0) },
  { name: "Didn't finish", color: statusColor('quiet') },
]

interface StepsSectionProps {
  figures: HiringAnalytics
  /** one job is chosen: its name needn't stand at every step */
  isOfOne: boolean
  drill: Drill
}

/** Whether tests and questions tell people apart without losing them. */
export function StepsSection({ figures, isOfOne, drill }: StepsSectionProps) {
  const { steps, questions, scores, time } = figures
  // Steps carry a job id but no title here, so it is looked up in the scores first and then in the
  // hiring times. A job in neither gives undefined, and its bar goes without a subtitle.
  const titleOf = (job: string) =>
    scores.find(({ jobId }) => jobId === job)?.title ?? time.byJob.find(({ jobId }) => jobId === job)?.title
  return (
    <AnalyticsSection id="steps" title="Assessment health">
      <ChartCard
        title="Each step"
        desc="Passed, finished but below the pass mark, and opened but not finished."
        table={{
          cols: ['Step', 'Opened', 'Finished', 'Passed', 'Finish rate', 'Pass rate'],
          rows: steps.map(({ t, started, completed, passed, completion, passRate }) => [
            ...[t, started, completed, passed, percentText(completion), percentText(passRate)],
          ]),
        }}
      >
        <BarList
          emptyText="No steps opened yet."
          segments={PARTS}
          rows={steps.map(step => ({
            key: `${step.jobId} ${step.stepId}`,
            label: step.t,
            sub: isOfOne ? undefined : titleOf(step.jobId),
            value: partsOf(step),
            display: countText(step.started),
            aside: `${percentText(step.completion)} finish · ${percentText(step.passRate)} pass`,
            // A step is named by job and step id together, as in the bar's key, so the job is sent
            // even when the page has none chosen.
            onClick: () => drill({ job: step.jobId, step: step.stepId }),
          }))}
        />
      </ChartCard>
      <QuestionsCard questions={questions} drill={drill} />
    </AnalyticsSection>
  )
}

/**
 * With 40 started, 30 completed, 18 passed and 4 unmarked, the parts are 18, 8, 4 and 10, which
 * add up to the 40 shown beside the bar. Nothing is clamped, so passed and unmarked together must
 * not exceed completed, nor completed exceed started.
 */
const partsOf = ({ started, completed, passed, unmarked }: StepFigures) => [
  passed,
  completed - unmarked - passed,
  unmarked,
  started - completed,
]
