/*
 * Draws a pill at the top of the screen while the net state reports offline or trouble, and in
 * that time keeps asking the service's health address. A probe that succeeds calls markReachable
 * and sets no further timer; one that fails plans the next with a longer wait. The pill goes when
 * the store reports neither flag.
 */
import { WifiOff } from 'lucide-react'
import { useEffect, useSyncExternalStore } from 'react'
import { getNetState, markReachable, onNetState } from '../../core/net-state'
import { SERVICE_ORIGIN } from '../../core/service-origin'

const FIRST = 3_000
const LONGEST = 30_000

/** Says so while the service can't be reached, and looks for it with growing patience. */
export function OfflineBanner() {
  const { offline, trouble } = useSyncExternalStore(onNetState, getNetState)
  const away = offline || trouble

  // Depends on the joined flag, so a change from offline to trouble doesn't start the waits over.
  useEffect(() => {
    if (!away) return
    let wait = FIRST
    let timer = setTimeout(probe, wait)
    async function probe() {
      if (navigator.onLine && (await isThere())) return markReachable()
      // The waits run 3, 4.8, 7.7, 12.3 and 19.7 seconds, then stay at 30, because 19.7 × 1.6
      // would be 31.5.
      wait = Math.min(wait * 1.6, LONGEST)
      timer = setTimeout(probe, wait)
    }
    return () => clearTimeout(timer)
  }, [away])

  if (!away) return null
  return (
    <div className="pointer-events-none fixed inset-x-0 top-[calc(var(--safe-area-inset-top,env(safe-area-inset-top,0px))+8px)] z-80 flex justify-center">
      <p
        role="status"
        className="pointer-events-auto flex items-center gap-2 rounded-full bg-primary px-4 py-2 font-medium text-compact text-on-primary shadow-float max-sm:px-3 max-sm:py-1 max-sm:text-xs"
      >
        <WifiOff className="size-4 shrink-0" aria-hidden="true" />
        {offline
          ? "You're offline. VexoKX catches up when you're back."
          : "Can't reach VexoKX. Trying again…"}
      </p>
    </div>
  )
}

/**
 * A network error or a timeout after 6 seconds becomes false, so probe needs no catch. Without
 * no-store, a cached answer could pass for a service that is there.
 */
const isThere = () =>
  fetch(`${SERVICE_ORIGIN}/health`, { cache: 'no-store', signal: AbortSignal.timeout(6_000) }).then(
    response => response.ok,
    () => false,
  )
