/*
 * Lets components render by a media query and render again when it starts or stops matching.
 */
import { useCallback, useSyncExternalStore } from 'react'

/** Whether a media query matches, now and as the window changes. */
export function useMedia(query: string) {
  // Kept per query, as a new function on each render would make React subscribe anew.
  const subscribe = useCallback(
    (changed: () => void) => {
      const media = matchMedia(query)
      media.addEventListener('change', changed)
      return () => media.removeEventListener('change', changed)
    },
    [query],
  )
  return useSyncExternalStore(subscribe, () => matchMedia(query).matches)
}

export const useIsDesktop = () => useMedia('(min-width: 1024px)')
/**
 * From 640 to 1023 px neither this nor `useIsDesktop` holds.
 */
export const useIsPhone = () => useMedia('(max-width: 639px)')
