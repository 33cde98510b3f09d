import { useSyncExternalStore } from 'react'

/** A newer version of the app that somebody can move to when it suits them. */
export interface UpdateOffer {
  /** of the Android app, or of the page */
  kind: 'apk' | 'web'
  version?: string
  notes?: string
  /** starts the update; may answer a sentence to show */
  act(): Promise<string | undefined>
}

let offer: UpdateOffer | undefined
const listeners = new Set<() => void>()

/** Whoever looks for newer versions tells of one here; without one the last offer is over. */
export function offerUpdate(next?: UpdateOffer) {
  offer = next
  for (const listener of listeners) listener()
}

export const useUpdateOffer = () => useSyncExternalStore(subscribe, () => offer)

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
