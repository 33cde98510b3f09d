import { toast } from 'sonner'
import { appInSentence } from '../../../model/ai-apps/ai-apps'
import type { AiWaitingAction } from '../../../model/ai-apps/methods'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'

export type Deciding = ReturnType<typeof useDeciding>

/** Answers one thing that an app asked for at a time; `busy` is the one that is being answered. */
export function useDeciding(onAnswered: () => void | Promise<void>) {
  const { busy, step } = useStep()
  async function decide({ id, app }: AiWaitingAction, yes: boolean) {
    if (await step(id, () => rpc('ai.confirm.decide', id, yes)))
      toast.success(
        yes ? `Approved. Go back to ${appInSentence(app)} to carry on.` : 'Declined. Nothing ran.',
      )
    await onAnswered()
  }
  return { busy, decide }
}
