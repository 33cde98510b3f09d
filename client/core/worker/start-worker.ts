import { deviceStorage } from '../device-storage'
import { CACHE, isFresh, KEPT_LINK, type KeptLink, type OpenMessage } from './open-link'

const LAST_OPENED = 'vkx.opened'

/** Registers the service worker, and shows the pages that tapped notifications ask for. */
export async function startWorker(open: (link: string) => void) {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return
  navigator.serviceWorker.addEventListener('message', ({ data }: MessageEvent<OpenMessage | undefined>) => {
    if (data?.vkx === 'open') open(data.link)
  })
  try {
    await navigator.serviceWorker.register('/sw.js')
    const link = await linkToOpen()
    if (link) open(link)
  } catch {
    // A browser that forbids workers or storage shows the app without them.
  }
}

/** The link of the last tap, once: a page loaded again a minute later stays where it is. */
async function linkToOpen() {
  const answer = await caches.match(KEPT_LINK, { cacheName: CACHE })
  const tap: KeptLink | undefined = await answer?.json()
  if (!tap || !isFresh(tap, Date.now()) || deviceStorage.get(LAST_OPENED) === String(tap.at)) return
  deviceStorage.set(LAST_OPENED, String(tap.at))
  const { pathname, search, hash } = location
  return tap.link === pathname + search + hash ? undefined : tap.link
}
