import { useEffect, useReducer } from 'react'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'

/** What telling of a call leaves behind, so that it can be taken back for a while. */
export interface SavedCall {
  /** one for each thing that was written, in that order; undone from the last to the first */
  tokens: string[]
  /** by this device's clock, in ms */
  at: number
}

/** Ends half a minute before the service forgets how to undo it. */
const UNDO_TIME = 870_000
const LOOK_EVERY = 30_000

const calls = new Map<string, SavedCall>()
const changes = listeners()
onIdentityChange(() => calls.clear())

/** By lead. */
export const savedCallStore = {
  get(id: string) {
    const saved = calls.get(id)
    return saved && Date.now() - saved.at < UNDO_TIME ? saved : undefined
  },
  set(id: string, saved: SavedCall) {
    calls.set(id, saved)
    changes.tell()
  },
  drop(id: string) {
    calls.delete(id)
    changes.tell()
  },
}

export function useSavedCall(id: string) {
  const [, lookAgain] = useReducer((times: number) => times + 1, 0)
  useEffect(() => {
    const stop = changes.add(lookAgain)
    const timer = setInterval(lookAgain, LOOK_EVERY)
    return () => {
      stop()
      clearInterval(timer)
    }
  }, [])
  return savedCallStore.get(id)
}
