import { toast } from 'sonner'
import { firstWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { focusAfterRemove } from '../../ui/focus-restore'
import { errorMessage } from '../../ui/form/error-message'
import { useStep } from '../../ui/form/use-saving'

/** Answers a request; an approval can be undone until the person is told. */
export function useLeaveDecision({ id, name }: { id: string; name: string }, onChange: () => void) {
  const { busy, step } = useStep()
  const first = firstWord(name)

  async function undo() {
    try {
      await rpc('time.leave.undo', id)
      toast('Approval undone. Nobody was told.')
      onChange()
    } catch (error) {
      toast.error(errorMessage(error))
    }
  }

  const approve = () =>
    step('approve', async () => {
      focusAfterRemove(id)
      const { undoSeconds } = await rpc('time.leave.decide', id, 'approve', '', { undo: true })
      onChange()
      if (!undoSeconds) toast.success(`Approved. ${first} is told.`)
      else
        toast.success(`Approved. ${first} hears in a few seconds.`, {
          duration: Math.max(3, undoSeconds - 2) * 1000,
          action: { label: 'Undo', onClick: undo },
        })
    })

  const decline = (reason: string) =>
    step('reject', async () => {
      focusAfterRemove(id)
      await rpc('time.leave.decide', id, 'reject', reason, {})
      toast.success("Declined. They're told why.")
      onChange()
    })

  return { busy, approve, decline }
}
