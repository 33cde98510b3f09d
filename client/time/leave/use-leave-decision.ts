import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useStep } from '../../ui/form/use-saving'

/** Answers a request; an approval can be undone until the person is told. Without a name it says less, where that stands above. */
export function useLeaveDecision(
  { id, rev: seen, name }: { id: string; rev: number; name?: string },
  onChange: () => void,
) {
  const { busy, step } = useStep()
  /** until the list shows what came of it, nothing more can be answered */
  const [answered, setAnswered] = useState(false)
  const first = name && firstName(name)

  async function undo() {
    try {
      await rpc('time.leave.undo', id)
      setAnswered(false)
      toast('Approval undone. Nobody was told.')
      onChange()
    } catch (error) {
      toast.error(errorMessage(error))
    }
  }

  const approve = () =>
    step('approve', async () => {
      const { undoSeconds } = await rpc('time.leave.decide', id, 'approve', '', { undo: true, seen })
      setAnswered(true)
      onChange()
      if (!undoSeconds) toast.success(first ? `Approved. ${first} is told.` : 'Approved')
      else
        toast.success(`Approved. ${first ? `${first} hears` : 'They hear'} in a few seconds.`, {
          duration: Math.max(3, undoSeconds - 2) * 1000,
          action: { label: 'Undo', onClick: undo },
        })
    })

  const decline = (reason: string) =>
    step('reject', async () => {
      await rpc('time.leave.decide', id, 'reject', reason, { seen })
      setAnswered(true)
      toast.success(first ? "Declined. They're told why." : 'Declined')
      onChange()
    })

  return { busy, isClosed: answered || Boolean(busy), approve, decline }
}
