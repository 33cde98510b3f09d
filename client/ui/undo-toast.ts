import { useState } from 'react'
import { toast } from 'sonner'
import { focusAfterRemove } from './focus-restore'
import { pending } from './pending-changes'
import { toastFailed } from './toast-failed'

interface UndoAction {
  /** what happened, such as "Message deleted" */
  done: string
  hide(): void
  restore(): void
  /** makes the change on the service; it must call it before it waits for anything, as the page may be closing */
  run(): unknown
  onDone?(): void
  ms?: number
}

/** Makes a change at once on screen, and on the service when the time for Undo is up. */
export function undoToast({ done, hide, restore, run, onDone, ms = 6000 }: UndoAction) {
  hide()
  const settle = () => {
    clearTimeout(timer)
    return pending.delete(send)
  }
  const send = async () => {
    if (!settle()) return
    // its time can outlast the change, as it waits while somebody points at it
    toast.dismiss(id)
    try {
      await run()
    } catch (error) {
      restore()
      toastFailed(`That didn't go through: ${done}`, error)
      return
    }
    onDone?.()
  }
  const timer = setTimeout(send, ms)
  pending.add(send)
  const id = toast(done, { duration: ms, action: { label: 'Undo', onClick: () => settle() && restore() } })
}

/** The items of a list that were removed on screen and may still come back; each hands its focus on. */
export function useHiddenSet() {
  const [gone, setGone] = useState<ReadonlySet<string>>(new Set())
  return {
    gone,
    hide(id: string) {
      focusAfterRemove(id)
      setGone(ids => new Set([...ids, id]))
    },
    show: (id: string) => setGone(ids => new Set([...ids].filter(other => other !== id))),
  }
}
