/*
 * Draws the automatic score of an application as a ring for the whole and a bar for each step that
 * has a percentage. The whole comes ready on the row, while the percentages of the steps are
 * worked out from the answers, so neither is derived from the other here.
 */
import { type ApplicationDetail, stepPercent } from '../../../../model/hiring/review'
import { isCallStep } from '../../../../model/hiring/steps'
import { statusColor } from '../../../ui/charts/colors'
import { InfoTip } from '../../../ui/info-tip'
import { ProgressRing } from '../../../ui/progress'
import { TitledCard } from '../../../ui/titled-card'
import { ScoreBar } from '../../kit/score-bar'

/** What the service marked, as a whole and step by step. */
export function AutoScore({ review: { row, job, answers } }: { review: ApplicationDetail }) {
  // Null means that nothing was marked, which differs from a score of 0: that one still gets its
  // ring. From 60 the ring is good, from 40 it warns and below that it is critical, so 45 warns.
  const score = row.autoScore
  return (
    <div data-tour="hv-auto">
      <TitledCard
        title="Auto score"
        info={
          <InfoTip>
            From the quiz, scenario, number and typing blocks. Written, video and voice answers are for your
            rubric.
          </InfoTip>
        }
      >
        {score === null ? (
          <p className="text-muted text-sm">Nothing auto-marked yet.</p>
        ) : (
          <div className="flex items-center gap-4">
            <ProgressRing
              value={Math.round(score)}
              size={72}
              label={`Auto score ${Math.round(score)}%`}
              color={statusColor(score >= 60 ? 'good' : score >= 40 ? 'warn' : 'critical')}
            />
            <dl className="grid min-w-0 grow gap-2 text-compact">
              {job.steps.map(step => {
                // Undefined leaves the step out. A percentage of 0 must still show, so the check
                // is for undefined and not for a falsy value.
                const percent = stepPercent(answers, step.id)
                if (percent === undefined) return null
                // The pass mark is spread in only for a step that is no call and has a mark other
                // than 0, otherwise ScoreBar doesn't get the prop at all.
                return (
                  <div key={step.id}>
                    <dt className="truncate text-muted">{step.t}</dt>
                    <dd>
                      <ScoreBar
                        value={percent}
                        {...(!isCallStep(step) && step.passMark && { pass: step.passMark })}
                      />
                    </dd>
                  </div>
                )
              })}
            </dl>
          </div>
        )}
      </TitledCard>
    </div>
  )
}
