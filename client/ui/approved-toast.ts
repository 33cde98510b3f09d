import { toast } from 'sonner'
import { isUnanswered } from '../core/rpc'
import { errorMessage } from './form/error-message'

interface Approval {
  /** what happened, such as "Approved. Rafi hears in a few seconds." */
  done: string
  /** for how long nobody hears of it; 0 where it can't be undone */
  undoSeconds: number
  undo(): Promise<unknown>
}

/** Says that something is approved, with Undo for as long as nobody has heard of it. */
export function approvedToast({ done, undoSeconds, undo }: Approval) {
  const takeBack = async () => {
    try {
      await undo()
      toast('Approval undone. Nobody was told.')
    } catch (error) {
      if (!isUnanswered(error)) return void toast.error(errorMessage(error))
      // it may have arrived all the same; too late for this Undo by then, the service says what takes it back
      toast.error("That may not be undone: there's no connection.", {
        ...{ duration: Number.POSITIVE_INFINITY, action: { label: 'Try again', onClick: takeBack } },
      })
    }
  }
  if (!undoSeconds) return void toast.success(done)
  const duration = Math.max(3, undoSeconds - 2) * 1000
  const id = toast.success(done, { duration, action: { label: 'Undo', onClick: takeBack } })
  // it would wait while somebody points at it, and offer what can't be undone any more
  setTimeout(() => toast.dismiss(id), duration)
}
