/*
 * Draws a reply's trail as an ordered list. The shown steps are worked out from the reply and its
 * confirms; without a plan they are the rows themselves, with a plan they are dealt out to its
 * entries and the entries become the rows. States and dealt steps are both read by an entry's
 * position, so all three lists have to keep the same order. A finished reply gets one more row
 * that closes it.
 */
import type { VexoConfirm, VexoReply } from '../../../../model/assistant/conversation'
import { mergeClasses } from '../../../ui/merge-classes'
import { Shimmer } from '../../../ui/shimmer'
import { actionsText } from './actions-text'
import { type PlanState, planStates } from './plan-states'
import { planSteps } from './plan-steps'
import { type ShownStep, shownSteps } from './shown-steps'
import { StepMark } from './step-mark'
import { StepRow } from './step-row'
import { TrailRow } from './trail-row'

interface TrailListProps {
  reply: VexoReply
  confirms: Record<string, VexoConfirm>
}

/** The plan with the steps under its entries, or the steps alone. */
export function TrailList({ reply, confirms }: TrailListProps) {
  const { plan, done } = reply
  const steps = shownSteps(reply, confirms)
  const states = planStates(reply, confirms)
  const stepsOf = planSteps(plan.length, steps)
  // Once the reply is done the closing row follows, so no step or entry counts as last and the
  // line runs on down to it. Until then, place 2 of 3 is the last.
  const isLast = (place: number, list: unknown[]) => !done && place === list.length - 1
  return (
    <ol aria-label={plan.length ? "Vexo's plan" : 'What Vexo did'} className="pt-2">
      {plan.length === 0 &&
        steps.map((step, place) => <StepRow key={step.id} step={step} isLast={isLast(place, steps)} />)}
      {plan.map((entry, place) => (
        <EntryRow
          key={place}
          entry={entry}
          state={states[place] as PlanState}
          steps={stepsOf[place] as ShownStep[]}
          isOver={done}
          isLast={isLast(place, plan)}
        />
      ))}
      {done && <ClosingRow hasError={Boolean(reply.error)} />}
    </ol>
  )
}

interface EntryRowProps {
  entry: string
  state: PlanState
  steps: ShownStep[]
  isOver: boolean
  isLast: boolean
}

/**
 * An entry without steps passes no children, so its row has nothing to open. While the reply goes
 * on, a running or waiting entry opens by itself; `isOver` ends that for the rows nobody has
 * clicked.
 */
const EntryRow = ({ entry, state, steps, isOver, isLast }: EntryRowProps) => (
  <TrailRow
    mark={<StepMark state={state} />}
    label={
      <span className={mergeClasses('min-w-0', state === 'todo' ? 'text-faint' : 'text-muted')}>
        {state === 'run' ? <Shimmer>{entry}</Shimmer> : entry}
        <span className="num ml-2 whitespace-nowrap text-faint text-xs">{actionsText(steps)}</span>
      </span>
    }
    isLast={isLast}
    opensItself={!isOver && (state === 'run' || state === 'wait')}
  >
    {steps.length > 0 && (
      <ol>
        {steps.map((step, place) => (
          <StepRow key={step.id} step={step} isLast={place === steps.length - 1} isSmall />
        ))}
      </ol>
    )}
  </TrailRow>
)

/**
 * Always the end of the line, so it needs no place in a list.
 */
const ClosingRow = ({ hasError }: { hasError: boolean }) => (
  <TrailRow
    mark={<StepMark state={hasError ? 'stop' : 'end'} />}
    label={<span className={hasError ? 'text-bad' : 'text-muted'}>{hasError ? 'Stopped' : 'Done'}</span>}
    isLast
  />
)
