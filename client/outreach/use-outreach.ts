/*
 * Loads the shared outreach data and works out whether the viewer is an admin.
 */
import { useApp } from '../core/app-context'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'

/** What all pages of Outreach go by. */
export function useOutreach() {
  const { allows } = useApp()
  const loaded = useLoaded(() => rpc('outreach.boot'), [], { seenAs: 'outreach.boot' })
  // The server's answer wins once it is there, even when it is false, because ?? falls back only
  // on null or undefined. Until then the app's own right decides.
  return { ...loaded, isAdmin: loaded.data?.isAdmin ?? allows('outreach.setup') }
}
