/*
 * Loads the journeys through useLoaded and hands out a write helper that puts the answer of a
 * change in place of the loaded data, so no second load is needed.
 */
import { toast } from 'sonner'
import type { JourneysAnswer } from '../../model/journeys/methods'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { useStep } from '../ui/form/use-saving'

/** The company's journeys. Every change of one brings all of them back. */
export function useJourneys() {
  const { data, setData, error, reload } = useLoaded(() => rpc('onb.templates'), [], {
    seenAs: 'onb.templates',
  })
  const { busy, step } = useStep()
  const write = async <Answer extends JourneysAnswer>(run: () => Promise<Answer>, done: string) => {
    // Stays undefined unless run resolves, so a caller can tell from the returned value whether an
    // answer came.
    let answer: Answer | undefined
    await step('write', async () => {
      answer = await run()
      setData(answer)
      toast.success(done)
    })
    return answer
  }
  return { data, setData, error, reload, isBusy: Boolean(busy), write }
}

export type JourneysStore = ReturnType<typeof useJourneys>
