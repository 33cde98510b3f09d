import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { approvedToast } from '../../ui/approved-toast'
import { useStep } from '../../ui/form/use-saving'

/** Answers a request; an approval can be undone until the person is told. Without a name it says less, where that stands above. */
export function useLeaveDecision(
  { id, rev: seen, name, taken }: { id: string; rev: number; name?: string; taken?: string | undefined },
  onChange: () => void,
) {
  const { busy, step } = useStep()
  /** until the list shows what came of it, nothing more can be answered */
  const [answered, setAnswered] = useState(false)
  const first = name && firstName(name)

  async function undo() {
    await rpc('time.leave.undo', id)
    setAnswered(false)
    onChange()
  }

  const approve = () =>
    step('approve', async () => {
      const { undoSeconds } = await rpc('time.leave.decide', id, 'approve', '', {
        undo: true,
        seen,
        ...(taken && { taken: true }),
      })
      setAnswered(true)
      onChange()
      const soon = `Approved. ${first ? `${first} hears` : 'They hear'} in a few seconds.`
      const done = undoSeconds ? soon : first ? `Approved. ${first} is told.` : 'Approved'
      approvedToast({ done, undoSeconds, undo })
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
