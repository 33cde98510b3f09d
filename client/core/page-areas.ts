import { createContext, use } from 'react'
import { useAppEvent } from './app-events'

/**
 * The live areas of what is drawn here, as its module says; empty where somebody is at work and reads again
 * themselves. What belongs to no module hears of every change.
 */
export const LiveAreas = createContext<string[] | undefined>(undefined)

/** Lets a screen read again when something it shows changed elsewhere; `refresh` may tell what went wrong. */
export function useAreaRefresh(refresh?: () => unknown) {
  const shown = use(LiveAreas)
  useAppEvent('vkx:changed', change => {
    if (!refresh || (shown && !shown.some(area => change.areas.includes(area)))) return
    change.handled = true
    change.reads.push(Promise.resolve(refresh()))
  })
}
