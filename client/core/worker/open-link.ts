// A tapped notification names the page to show. The worker moves a window there, and also keeps the link: an app on
// an iPhone's home screen can come forward, or start, without moving to it.
export const CACHE = 'vkx-offline-v1'
export const KEPT_LINK = '/__vkx-open'
const KEPT_FOR = 2 * 60_000

export interface KeptLink {
  link: string
  /** ms */
  at: number
}

export interface OpenMessage {
  vkx: 'open'
  link: string
}

/** Path, query and fragment of a link on this origin; nothing for any other. */
export function ownLink(link: string, origin: string) {
  try {
    const address = new URL(link, origin)
    return address.origin === origin ? address.pathname + address.search + address.hash : undefined
  } catch {}
}

export function isFresh({ at }: KeptLink, now: number) {
  return now - at <= KEPT_FOR
}

export function windowToUse<Window extends { focused: boolean; visibilityState: string }>(
  windows: readonly Window[],
) {
  return windows.find(w => w.focused) ?? windows.find(w => w.visibilityState === 'visible') ?? windows[0]
}
