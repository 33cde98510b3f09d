import { toast } from 'sonner'
import type { PlanChange } from '../../../model/journeys/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useStep } from '../../ui/form/use-saving'

/** Under this name an answer is kept, so that the next page about the same person has it at once. */
export const useJoinerPlan = (person: string) =>
  useLoaded(() => rpc('onb.plan', person), [person], { seenAs: `onb.plan.${person}` })

export type JoinerPlanStore = ReturnType<typeof useJoinerPlan>

/** Changes of a plan that need no form: each says when it's done. */
export function usePlanChange(plan: string, setData: JoinerPlanStore['setData']) {
  const { busy, step } = useStep()
  return {
    isBusy: Boolean(busy),
    change: (changed: PlanChange, done: string) =>
      step('change', async () => {
        setData(await rpc('onb.plan.update', plan, changed))
        toast.success(done)
      }),
  }
}
