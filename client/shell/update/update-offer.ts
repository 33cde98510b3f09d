import { useSyncExternalStore } from 'react'
import { listeners } from '../../core/listeners'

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
const changes = listeners()

/** Whoever looks for newer versions tells of one here; without one the last offer is over. */
export function offerUpdate(next?: UpdateOffer) {
  offer = next
  changes.tell()
}

export const useUpdateOffer = () => useSyncExternalStore(changes.add, () => offer)
