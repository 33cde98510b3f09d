import { useState } from 'react'
import { toast } from 'sonner'
import { errorOrRetry } from '../core/error-texts'

export interface UndoAction {
  /** what happened, such as "Message deleted" */
  done: string
  hide(): void
  restore(): void
  /** makes the change on the service; while the page closes, it must send it within the event (see `sendOnLeave`) */
  run(leaving: boolean): unknown
  onDone?(): void
  ms?: number
}

const pending = new Set<(leaving: boolean) => void>()

// A closing tab gets no later turn: what is still pending is sent now.
addEventListener('pagehide', () => sendPendingNow(true))

/** Sends all that Undo could still take back, before the page, the person or the company changes. */
export function sendPendingNow(leaving = false) {
  for (const send of [...pending]) send(leaving)
}

/** Makes a change at once on screen, and on the service when the time for Undo is up. */
export function undoToast({ done, hide, restore, run, onDone, ms = 6000 }: UndoAction) {
  hide()
  const settle = () => {
    clearTimeout(timer)
    return pending.delete(send)
  }
  const send = async (leaving = false) => {
    if (!settle()) return
    try {
      await run(leaving)
    } catch (error) {
      restore()
      toast.error(errorOrRetry(error))
      return
    }
    onDone?.()
  }
  const timer = setTimeout(send, ms)
  pending.add(send)
  toast(done, { duration: ms, action: { label: 'Undo', onClick: () => settle() && restore() } })
}

/** The items of a list that were removed on screen and may still come back. */
export function useHiddenSet() {
  const [gone, setGone] = useState<ReadonlySet<string>>(new Set())
  return {
    gone,
    hide: (id: string) => setGone(ids => new Set([...ids, id])),
    show: (id: string) => setGone(ids => new Set([...ids].filter(other => other !== id))),
  }
}
