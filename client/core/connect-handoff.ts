import { tabStorage } from './device-storage'

/** An outside AI app sent the browser here; its question outlasts a sign-in, but not a day. */
const KEPT = 'vkx.connect'
const KEPT_FOR = 600_000

export const isConnecting = () => location.pathname === '/connect'

/** Once at the start, as signing in changes the address. */
export function keepConnectQuery() {
  if (isConnecting()) tabStorage.set(KEPT, JSON.stringify({ q: location.search.slice(1), at: Date.now() }))
}

/** What the app asks with, if it still waits for an answer. */
export function pendingConnect() {
  if (isConnecting() && location.search.length > 1) return location.search.slice(1)
  const { q = '', at = 0 } = kept()
  if (q && Date.now() - at < KEPT_FOR) return q
  clearConnectHandoff()
  return undefined
}

export const clearConnectHandoff = () => tabStorage.set(KEPT, '')

function kept(): { q?: string; at?: number } {
  try {
    return JSON.parse(tabStorage.get(KEPT)) ?? {}
  } catch {
    return {}
  }
}
