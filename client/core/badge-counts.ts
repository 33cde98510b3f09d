import { useSyncExternalStore } from 'react'
import type { BadgeSummary } from '../../model/shell/methods'
import { onIdentityChange } from './identity'
import { areasOf } from './lazy-parts'
import { watchAreas } from './live'
import { useOwnBadges } from './own-badges'
import { allModules } from './registered-modules'
import { rpc } from './rpc'

const NONE: BadgeSummary = { pages: {}, mywork: 0 }
const ON_RETURN = 15_000
const FRESH = 10_000

let summary: BadgeSummary | undefined
let settledAt = 0
let asking = false
let askAgain = false
let started = false
const listeners = new Set<() => void>()

onIdentityChange(() => {
  summary = undefined
  settledAt = 0
})

/** Reads the counts now; what comes while that runs leads to one more reading after it. */
export async function refreshBadges() {
  if (asking) {
    askAgain = true
    return
  }
  asking = true
  // a failure keeps the old counts; the next change or minute asks again
  summary = await rpc('badges.summary').catch(() => summary)
  asking = false
  settledAt = Date.now()
  for (const listener of listeners) listener()
  if (!askAgain) return
  askAgain = false
  void refreshBadges()
}

/** How many things wait on each page; for guests nothing is asked. */
export function useBadgeCounts(enabled: boolean): BadgeSummary {
  const own = useOwnBadges()
  const counted = useSyncExternalStore(enabled ? subscribe : never, () => (enabled && summary) || NONE)
  return { ...counted, pages: { ...counted.pages, ...own } }
}

function subscribe(listener: () => void) {
  start()
  listeners.add(listener)
  if (!summary || Date.now() - settledAt > FRESH) void refreshBadges()
  return () => void listeners.delete(listener)
}

function start() {
  if (started) return
  started = true
  watchAreas([...new Set(allModules().flatMap(areasOf))], refreshBadges)
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden && Date.now() - settledAt > ON_RETURN) void refreshBadges()
  })
  setInterval(() => listeners.size && !document.hidden && refreshBadges(), 60_000)
}

const never = () => () => {}
