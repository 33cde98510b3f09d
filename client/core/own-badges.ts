import { useSyncExternalStore } from 'react'
import { listeners } from './listeners'

/** Counts that a module knows on its own, by page: it hears of each change sooner than the service is asked. */
let counts: Record<string, number> = {}
const changes = listeners()

export function setPageBadge(page: string, count: number) {
  if (counts[page] === count) return
  counts = { ...counts, [page]: count }
  changes.tell()
}

export const useOwnBadges = () => useSyncExternalStore(changes.add, () => counts)
