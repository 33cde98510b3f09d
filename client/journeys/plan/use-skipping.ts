/*
 * Asks for a reason before a step is skipped or reopened, then sends the change and puts the
 * server's answer in the page's data. The caller has to render `dialog` and call `skip` or
 * `reopen` with the step.
 */
import { toast } from 'sonner'
import type { OnboardingPlan, PlanStep } from '../../../model/journeys/plan'
import { rpc } from '../../core/rpc'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import type { JoinerPlanStore } from './use-joiner-plan'

/** Lets a step go that doesn't apply to somebody, and opens one again that was finished by mistake. */
export function useSkipping({ id }: OnboardingPlan, setData: JoinerPlanStore['setData']) {
  // One dialog serves both questions; each `ask` brings its own texts and its own `run`.
  const { ask, dialog } = useConfirmWithReason()
  return {
    dialog,
    // A checkpoint changes only the explanation in the dialog; the request is the same for any
    // step.
    skip: (step: PlanStep) =>
      ask({
        tone: 'warn',
        title: `Skip “${step.title}”?`,
        body: step.gate
          ? "It's a checkpoint: skipping it unlocks what it guards for them now."
          : "Use this for a step that doesn't apply to them. Steps that wait on it move on.",
        kept: 'The step stays on the plan, marked skipped with your reason.',
        placeholder: 'For example: they already have a company phone',
        action: 'Skip step',
        async run(reason) {
          // The success message comes after the awaited answer, so a rejected request shows none
          // and leaves the data alone.
          setData(await rpc('onb.plan.update', id, { skip: step.id, reason }))
          toast.success('Step skipped')
        },
      }),
    reopen: (step: PlanStep) =>
      ask({
        tone: 'warn',
        title: `Open “${step.title}” again?`,
        body: 'Use this for a step that was finished or skipped by mistake. Whoever does it reads your reason.',
        kept: 'Steps that opened after it stay open.',
        placeholder: 'For example: the form isn’t signed yet',
        action: 'Open again',
        async run(reason) {
          // Same method as for skipping: the key, `reopen` or `skip`, tells the server which is
          // meant.
          setData(await rpc('onb.plan.update', id, { reopen: step.id, reason }))
          toast.success('Step open again')
        },
      }),
  }
}
