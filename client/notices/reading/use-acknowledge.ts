import { toast } from 'sonner'
import type { ReadNotice } from '../../../model/notices/notice'
import { useApp } from '../../core/app-context'
import { announceChange } from '../../core/changed-areas'
import { rpc } from '../../core/rpc'
import { afterDialogsClose, focusAfterRemove } from '../../ui/focus-restore'
import { useStep } from '../../ui/form/use-saving'

/** What a notice asks of its reader: a signature has a page of its own, anything else is one press. */
export function useAcknowledge(onDone?: () => void) {
  const { go } = useApp()
  const { busy, step } = useStep()

  function acknowledge({ id, status, signId }: ReadNotice) {
    if (status === 'to_sign' && signId) return go('sign', { id: signId })
    return step(id, async () => {
      const { open } = await rpc('notices.ack', id)
      if (!open) focusAfterRemove(id)
      // opening it was a change as well: the next one that is only heard of would wait its turn
      announceChange(['notices'])
      onDone?.()
      afterDialogsClose(() =>
        toast.success(open ? 'Acknowledged. It still needs your signature.' : 'Acknowledged. Thank you.'),
      )
    })
  }
  return { busy, acknowledge }
}
