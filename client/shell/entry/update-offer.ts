import { useSyncExternalStore } from 'react'

/** A newer VexoKX, and the way to it. */
export interface UpdateOffer {
  /** the phone app, or the page itself */
  kind: 'apk' | 'web'
  version?: string
  notes?: string
  /** may answer with what the person has to do next */
  act(): Promise<string | undefined>
}

let current: UpdateOffer | undefined
const listeners = new Set<() => void>()

/** Shows an offer in the app's frame, in place of the one before; nothing takes it away. */
export function offerUpdate(offer?: UpdateOffer) {
  current = offer
  for (const listener of listeners) listener()
}

export const useUpdateOffer = () => useSyncExternalStore(subscribe, () => current)

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
