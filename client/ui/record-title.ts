import { useContext, useEffect, useSyncExternalStore } from 'react'
import { listeners } from '../core/listeners'
import { InnerPage } from './entry-key'

let title: string | undefined
const changes = listeners()

/** While it stands on a page, its text names the open record, for the way back to it. */
export function RecordTitle({ t }: { t?: string }) {
  const inner = useContext(InnerPage)
  useEffect(() => {
    if (!t || inner) return
    change(t)
    return () => {
      if (title === t) change(undefined)
    }
  }, [t, inner])
  return null
}

export const useRecordTitle = () => useSyncExternalStore(changes.add, () => title)

function change(next: string | undefined) {
  title = next
  changes.tell()
}
