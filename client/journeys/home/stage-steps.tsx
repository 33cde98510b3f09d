/*
 * Renders the steps of one stage as a card. `StageSteps` splits them into three groups: the
 * joiner's unlocked ones as rows, the locked ones as bare titles in a fold, and other people's in
 * a second fold. The first and last group go through `StepRow`, which decides what can be pressed
 * and takes its second line from `aboutStep`. A press travels up through `onOpen`; nothing here
 * changes the plan.
 */
import { Check, ChevronDown, Flag, Lock, type LucideIcon, Users } from 'lucide-react'
import type { ReactNode } from 'react'
import { isFinished, type OnboardingPlan, type PlanStep } from '../../../model/journeys/plan'
import { unlockLabel } from '../../../model/journeys/vocabulary'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { Fold } from '../../ui/form/fold'
import { Card, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { dayWord } from '../day-words'
import {
  canAct,
  doerOf,
  finishedOf,
  isJoiners,
  reviewerName,
  stepActionLabel,
  stepsBefore,
} from '../steps/plan-steps'

interface StageStepsProps {
  plan: OnboardingPlan
  stage: { id: string; t: string }
  /**
   * Gets the whole step when its button is pressed; a row without a button has no way to call it.
   */
  onOpen(step: PlanStep): void
}

/** What is to be done in one stage: first what the joiner can see to now. */
export function StageSteps({ plan, stage, onOpen }: StageStepsProps) {
  const steps = plan.tasks.filter(step => step.stage === stage.id)
  // Same choice as in `stageProgress`, so the count beside the title agrees with that stage's
  // `done` and `count`. A checkpoint counts even when somebody else owns it.
  const own = steps.filter(step => isJoiners(step) || step.gate)
  // Anything not locked, so finished steps stay in the list, in plan order.
  const open = own.filter(({ status }) => status !== 'Locked')
  const later = own.filter(({ status }) => status === 'Locked')
  // `own` holds the same objects as `steps`, so comparing by identity puts no step in both groups.
  const others = steps.filter(step => !own.includes(step))
  const row = (step: PlanStep) => <StepRow key={step.id} plan={plan} step={step} onOpen={onOpen} />
  return (
    <Section title={stage.t} aside={`${finishedOf(own)} of ${own.length} done`}>
      <Card>
        {own.length === 0 && <p className="px-4 py-3 text-muted text-sm">Nothing for you in this stage.</p>}
        <ul>{open.map(row)}</ul>
        {later.length > 0 && (
          <More icon={Lock} text={`${later.length} more open later`}>
            {later.map(({ id, title }) => (
              <li
                key={id}
                data-vexo-outside=""
                className="border-line border-t px-4 py-3 text-muted text-sm opacity-80"
              >
                {title}
              </li>
            ))}
          </More>
        )}
        {others.length > 0 && (
          <More icon={Users} text={`${plural(others.length, 'step')} by others`}>
            {others.map(row)}
          </More>
        )}
      </Card>
    </Section>
  )
}

const More = ({ icon: Icon, text, children }: { icon: LucideIcon; text: string; children: ReactNode }) => (
  <Fold
    className="border-line border-t first:border-t-0"
    buttonClassName="no-hit w-full gap-2 px-4 py-3 text-muted text-sm transition-colors hover:bg-hover"
    head={
      <>
        <Icon aria-hidden="true" className="size-4" />
        {text}
        <ChevronDown
          aria-hidden="true"
          className="ml-auto size-4 text-faint transition-transform group-aria-expanded:rotate-180"
        />
      </>
    }
  >
    <ul>{children}</ul>
  </Fold>
)

/**
 * One row for anybody's step. The button needs both `isJoiners` and `canAct`, so a step in the
 * fold of others gets none. Lateness colours the second line only until the step is finished.
 */
function StepRow({
  plan,
  step,
  onOpen,
}: { plan: OnboardingPlan; step: PlanStep } & Pick<StageStepsProps, 'onOpen'>) {
  const { title, status, gate, optional, late } = step
  const isDone = isFinished(step)
  return (
    <li className="flex min-h-14 items-center gap-3 border-line border-t px-4 py-2.5 first:border-t-0">
      {gate && <Flag aria-hidden="true" className="size-4 shrink-0 text-violet" />}
      <div className="min-w-0 grow">
        <p className={mergeClasses('font-medium text-sm', isDone && 'text-muted')}>
          <OutsideText>{title}</OutsideText>
          {optional && <span className="font-normal text-muted"> · optional</span>}
        </p>
        <p className={mergeClasses('text-compact text-muted', late && !isDone && 'text-warn')}>
          {aboutStep(plan, step)}
        </p>
      </div>
      {isDone && <Check aria-label="Done" className="size-4 shrink-0 text-good" />}
      {isJoiners(step) && canAct(step) && (
        <Button
          size="sm"
          variant={status === 'Sent back' ? 'default' : 'outline'}
          onClick={() => onOpen(step)}
        >
          {stepActionLabel(step)}
        </Button>
      )}
      {status === 'Pending review' && (
        <span className="max-w-32 shrink-0 text-right text-compact text-muted">
          With {reviewerName(plan, step)}
        </span>
      )}
    </li>
  )
}

/**
 * A plain step names its doer and, if set, the due day. A checkpoint tells what it opens and how
 * many of the steps before it are finished, such as 1 of 2.
 */
function aboutStep(plan: OnboardingPlan, step: PlanStep) {
  const { gate, unlocks, due } = step
  // The brackets matter: `+` binds tighter than `&&`, so without them the due text would replace
  // the doer instead of following it.
  if (!gate) return doerOf(step, 'You') + (due && ` · due ${dayWord(due)}`)
  const before = stepsBefore(plan, step)
  return `Opens ${unlockLabel(gate, unlocks)} · ${finishedOf(before)} of ${before.length}`
}
