import { useEffect, useSyncExternalStore } from 'react'

let title: string | undefined
const listeners = new Set<() => void>()

/** While it stands on a page, its text names the open record, for the way back to it. */
export function RecordTitle({ t }: { t?: string }) {
  useEffect(() => {
    if (!t) return
    change(t)
    return () => {
      if (title === t) change(undefined)
    }
  }, [t])
  return null
}

export const useRecordTitle = () => useSyncExternalStore(subscribe, () => title)

function change(next: string | undefined) {
  title = next
  for (const listener of listeners) listener()
}

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
