/*
 * Draws a whole plan as stages that fold open, with a row for each step. `AllStepsList` holds
 * which stage is open and hands the callbacks on to the rows, which have no state of their own. A
 * row's button needs both its callback and a step that allows it, so the caller decides what a
 * reader may do by what it passes. Leaving out `onSkip`, for example, takes "Skip…" from every
 * row.
 */
import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { type OnboardingPlan, opensAgain, type PlanStep } from '../../../model/journeys/plan'
import { planStages } from '../../../model/journeys/vocabulary'
import { Badge } from '../../ui/badge'
import { LinkButton } from '../../ui/form/link-button'
import { Card, MetaLine, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Collapse } from '../../ui/motion'
import { OutsideText } from '../../ui/outside-text'
import { dayWord } from '../day-words'
import { StepStatusBadge } from '../status-badges'
import { canAct, doerOf, finishedOf, isCounted, isJoiners, sentBackNote } from './plan-steps'

/**
 * `onOpen` also sets how the rows speak: with it the joiner is "You", without it "Joiner".
 */
interface AllStepsListProps {
  plan: OnboardingPlan
  /** the joiner's own page: does one of their steps */
  onOpen?(step: PlanStep): void
  /** for those who may let a step go, and take that back */
  onSkip?(step: PlanStep): void
  onReopen?(step: PlanStep): void
}

/** Everything of a plan, one stage open at a time. */
export function AllStepsList({ plan, ...actions }: AllStepsListProps) {
  // Starts at the joiner's present stage, read only at mount. If the plan moves on while the list
  // is shown, the "Now" badge moves with it, but the open stage stays as the reader left it.
  const [open, setOpen] = useState(plan.stage)
  return (
    <Section title="All steps">
      <Card tour="steps-all">
        {planStages(plan).map(({ id, t }) => {
          // Rows keep the order of `plan.tasks` within their stage.
          const steps = plan.tasks.filter(({ stage }) => stage === id)
          // A stage without steps gets no heading, which also avoids a "0 of 0".
          if (!steps.length) return null
          // A single id is held, so opening a stage closes the one before it, and a click on the
          // open stage closes that.
          const isOpen = id === open
          return (
            <div key={id} className="border-line border-t first:border-t-0">
              <button
                type="button"
                aria-expanded={isOpen}
                onClick={() => setOpen(isOpen ? '' : id)}
                className="no-hit flex w-full items-center gap-2 px-4 py-3 text-left text-sm transition-colors hover:bg-hover"
              >
                <span className="font-semibold">{t}</span>
                <span className="num text-compact text-muted">
                  · {finishedOf(steps)} of {steps.length}
                </span>
                {id === plan.stage && <Badge tone="violet">Now</Badge>}
                <ChevronDown
                  aria-hidden="true"
                  className={mergeClasses(
                    'ml-auto size-4 text-faint transition-transform',
                    isOpen && 'rotate-180',
                  )}
                />
              </button>
              <Collapse open={isOpen}>
                <ul>
                  {steps.map(step => (
                    <StepRow key={step.id} step={step} plan={plan} {...actions} />
                  ))}
                </ul>
              </Collapse>
            </div>
          )
        })}
      </Card>
    </Section>
  )
}

/**
 * Takes in the list's own props, so that `plan` and the callbacks can be passed down unchanged.
 */
interface StepRowProps extends AllStepsListProps {
  step: PlanStep
}

function StepRow({ plan, step, onOpen, onSkip, onReopen }: StepRowProps) {
  const { title, status, optional, gate, due } = step
  // The quoted note, and only while the step can be acted on. Once the step waits for review again
  // it is undefined, even if the note is still there.
  const sentBack = sentBackNote(step)
  // Locked steps and those waiting for review can be skipped as well. A checkpoint also needs the
  // admin scope: for a manager, a plain "To do" step gives true and one with gate 'W' gives false.
  const maySkip = status !== 'Done' && status !== 'Skipped' && (!gate || plan.scope === 'admin')
  // The label of the joiner's button is chosen in order: a step with a `courseId` says "Open" even
  // when it is counted, then a `count` above 1 says "Log one", and anything else says "Mark done".
  // "Open again…" rests on `opensAgain`, not on `maySkip`.
  return (
    <li className="flex items-start gap-3 border-line border-t px-4 py-3">
      <div className="min-w-0 grow">
        <p className={mergeClasses('text-sm', status === 'Locked' && 'text-muted')}>
          <OutsideText className="font-medium">{title}</OutsideText>
          {optional && <span className="text-muted"> · optional</span>}
          {gate && (
            <Badge tone="violet" className="ml-2 align-middle">
              Checkpoint
            </Badge>
          )}
        </p>
        <MetaLine
          items={[
            doerOf(step, onOpen ? 'You' : 'Joiner'),
            due && `due ${dayWord(due)}`,
            sentBack && <OutsideText>{sentBack}</OutsideText>,
          ]}
        />
      </div>
      <div className="grid shrink-0 justify-items-end gap-1.5 text-compact">
        <StepStatusBadge status={status} late={step.late} />
        {onOpen && isJoiners(step) && canAct(step) && (
          <LinkButton onClick={() => onOpen(step)}>
            {step.courseId ? 'Open' : isCounted(step) ? 'Log one' : 'Mark done'}
          </LinkButton>
        )}
        {onSkip && maySkip && (
          <LinkButton quiet onClick={() => onSkip(step)}>
            Skip…
          </LinkButton>
        )}
        {onReopen && opensAgain(plan, step) && (
          <LinkButton quiet onClick={() => onReopen(step)}>
            Open again…
          </LinkButton>
        )}
      </div>
    </li>
  )
}
