/*
 * Ties a page's registered tour to a button that starts it and a player that is loaded on first
 * use. Both come back as elements for the caller to place, and the tour can also be started from
 * code.
 */
import { lazy, Suspense, useState, useSyncExternalStore } from 'react'
import { TourButton } from '../tour-button'
import { onTourChange, tourFor } from '../tours'

/**
 * lazy wants a default export, so the named one is handed over as such.
 */
export const TourPlayer = lazy(() =>
  import('./tour-player').then(({ TourPlayer }) => ({ default: TourPlayer })),
)

interface TourOptions {
  compact?: boolean
  className?: string
  container?: HTMLElement | null
}

/** A "Tour" button and the player behind it, for a page or panel with a tour of its own. */
export function useTourPlayer(key: string, { compact, className, container }: TourOptions = {}) {
  const tour = useSyncExternalStore(onTourChange, () => tourFor(key))
  // Holds a key and not a yes or no, so a tour stops when the caller moves to another key.
  const [played, setPlayed] = useState<string>()
  const start = () => setPlayed(key)
  const running = played === key && tour !== undefined
  return {
    start,
    running,
    chip: tour && <TourButton onClick={start} compact={compact} className={className} />,
    player: running && (
      <Suspense>
        <TourPlayer
          key={key}
          tour={tour}
          container={container}
          root={container ?? undefined}
          onClose={() => setPlayed(undefined)}
        />
      </Suspense>
    ),
  }
}
