/*
 * Shows a joiner's progress as a percentage and a set of stages to choose from. `stageProgress`
 * turns the plan into one entry per stage, and a row of tabs or, on a phone, a list draws them.
 * Which stage is looked at belongs to the parent: a click goes out through `onStage` and comes
 * back as `stage`. That choice is separate from the current stage, which follows from the plan.
 */
import { Check, Flag } from 'lucide-react'
import type { OnboardingPlan } from '../../../model/journeys/plan'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useIsPhone } from '../../ui/use-media'
import { StageTabs } from '../track/stage-tabs'
import { type StageProgress, stageProgress } from './stage-progress'

interface JourneyCardProps {
  plan: OnboardingPlan
  /** id of the stage that is looked at */
  stage: string
  /**
   * Changes what is looked at, not how far the plan is.
   */
  onStage(id: string): void
}

/** How far somebody is through their first weeks, stage by stage. */
export function JourneyCard({ plan, stage, onStage }: JourneyCardProps) {
  const isPhone = useIsPhone()
  const stages = stageProgress(plan)
  // Is -1 when no stage is current, which the heading reads as every stage done. Index 1 of 4
  // stages reads "Stage 2 of 4", followed by the stage's name.
  const now = stages.findIndex(({ isCurrent }) => isCurrent)
  // Both take the same props, so they can be swapped here. The capital letter is needed for JSX to
  // treat it as a component and not as an HTML tag.
  const Stages = isPhone ? StageList : StageRow
  return (
    <section aria-label="Your onboarding journey" data-tour="track">
      <Card className="p-4 md:p-5">
        <div className="mb-3 flex flex-wrap items-baseline gap-x-3">
          <h2 className="font-semibold text-base">Your journey</h2>
          <span className="num font-semibold text-xl">{plan.pct}%</span>
          <span className="ml-auto text-compact text-muted">
            {now < 0 ? 'Every stage done' : `Stage ${now + 1} of ${stages.length} · ${stages[now]?.t}`}
          </span>
        </div>
        <Stages stages={stages} value={stage} onChange={onStage} />
      </Card>
    </section>
  )
}

interface StagesProps {
  stages: StageProgress[]
  value: string
  onChange(id: string): void
}

/**
 * `choice` carries `value` and `onChange` through to the tabs untouched. What is left of a stage
 * after its id, name, fill and current mark goes to `StageDetail`.
 */
const StageRow = ({ stages, ...choice }: StagesProps) => (
  <div data-tour="track-stages" className="-mx-2.5">
    <StageTabs
      {...choice}
      stretch
      stages={stages.map(({ id, t, fill, isCurrent, ...counts }) => ({
        ...{ id, fill, isCurrent, label: t },
        detail: <StageDetail {...counts} />,
      }))}
    />
  </div>
)

/**
 * A stage without steps shows no count, since 0 of 0 would otherwise pass as done and get a check
 * mark. The checkpoint is independent of that and can show on its own.
 */
const StageDetail = ({ done, count, checkpoint }: Pick<StageProgress, 'done' | 'count' | 'checkpoint'>) => (
  <>
    {count > 0 &&
      (done === count ? (
        <Check aria-label="Done" className="size-3.5 text-good" />
      ) : (
        <span className="num">
          {done} of {count}
        </span>
      ))}
    {checkpoint && (
      <span className="num inline-flex items-center gap-1">
        <Flag aria-hidden="true" className="size-3" />
        {checkpoint.opens} {checkpoint.progress}
      </span>
    )}
  </>
)

/**
 * The phone's version marks two things apart: the background shows the stage looked at, the violet
 * ring and dot the current one. A fill of 1 wins over the dot and shows a check. On the right, a
 * stage that isn't full and has no steps stays blank, because `count > 0 &&` gives false, which
 * React doesn't draw.
 */
const StageList = ({ stages, value, onChange }: StagesProps) => (
  <ol data-tour="track-stages" className="-mx-2">
    {stages.map(({ id, t, fill, isCurrent, done, count }) => (
      <li key={id}>
        <button
          type="button"
          aria-current={id === value}
          onClick={() => onChange(id)}
          className={mergeClasses(
            'no-hit flex min-h-11 w-full items-center gap-3 rounded-md px-2 text-left text-sm transition-colors',
            id === value && 'bg-surface',
            (id === value || isCurrent) && 'font-semibold',
          )}
        >
          <span
            aria-hidden="true"
            className={mergeClasses(
              'grid size-5 shrink-0 place-items-center rounded-full border-2 border-line-strong',
              isCurrent && 'border-violet',
              fill === 1 && 'border-0 bg-violet text-on-violet',
            )}
          >
            {fill === 1 ? (
              <Check className="size-3.5" />
            ) : (
              isCurrent && <span className="size-2 rounded-full bg-violet" />
            )}
          </span>
          <span className="min-w-0 grow">{t}</span>
          <span className="num shrink-0 font-normal text-compact text-muted">
            {fill === 1 ? 'Done' : count > 0 && `${done} of ${count}`}
          </span>
        </button>
      </li>
    ))}
  </ol>
)
