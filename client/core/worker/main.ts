/// <reference lib="webworker" />
// The service worker. It keeps the offline page and the icon, never company data, and draws push messages.
import type { PushButton } from '../../../model/push'
import type { RpcEnvelope } from '../../../model/rpc'
import {
  APP_ICON,
  type Drawn,
  drawOutcome,
  drawPush,
  isButton,
  isDeliveryKey,
  type NotificationMemory,
  outcomeText,
  readPush,
} from './notification'
import { CACHE, KEPT_LINK, type KeptLink, type OpenMessage, ownLink, windowToUse } from './open-link'

declare const self: ServiceWorkerGlobalScope

const OFFLINE_PAGE = '/offline.html'

/** Not every browser has it yet. */
interface RoutedInstall {
  addRoutes?(route: { condition: { requestMethod: string }; source: 'network' }): Promise<void>
}

self.addEventListener('install', event => {
  // what a page sends as it closes is lost on the way through a worker
  void (event as RoutedInstall).addRoutes?.({ condition: { requestMethod: 'POST' }, source: 'network' })
  // addAll rejects when either file can't be fetched. The install then fails, and a worker that is
  // already active stays in charge.
  event.waitUntil(keepOfflinePage().then(() => self.skipWaiting()))
})

self.addEventListener('activate', event => {
  // Claiming makes this worker take over pages that are already open, without waiting for them to
  // load again.
  event.waitUntil(dropOldCaches().then(() => self.clients.claim()))
})

self.addEventListener('fetch', event => {
  const { request } = event
  // Only a fetch that rejects falls back to the cache; an answer with an error status is passed on
  // as it came. Requests that match neither branch get no respondWith, so the browser handles them
  // itself.
  if (request.mode === 'navigate') event.respondWith(fetch(request).catch(() => kept(OFFLINE_PAGE)))
  // The offline page shows the icon, so that one comes from the cache as well when the network is gone.
  else if (new URL(request.url).pathname === APP_ICON)
    event.respondWith(fetch(request).catch(() => kept(APP_ICON)))
})

self.addEventListener('push', event => {
  const push = readPush(event.data?.text())
  const { title, options } = drawPush(push, {
    now: Date.now(),
    drawsButtons: 'actions' in Notification.prototype,
  })
  // The worker may be stopped once this settles, so showing and acknowledging are both waited for.
  // Without a valid key the second entry is just false, which Promise.all accepts.
  event.waitUntil(Promise.all([show(title, options), isDeliveryKey(push.ack) && acknowledge(push.ack)]))
})

self.addEventListener('notificationclick', event => {
  const { notification, action } = event
  const { act, link }: NotificationMemory = notification.data ?? {}
  notification.close()
  // A tap that names no known button opens the link. When the notification has no data, `link` is
  // undefined and openLink falls back to "/".
  event.waitUntil(act && isButton(action) ? press(notification, act, action) : openLink(link))
})

async function keepOfflinePage() {
  const cache = await caches.open(CACHE)
  await cache.addAll([OFFLINE_PAGE, APP_ICON])
}

/**
 * Deletes every cache of this origin except CACHE, so anything stored under another name is gone
 * after an activation.
 */
async function dropOldCaches() {
  const names = await caches.keys()
  await Promise.all(names.filter(name => name !== CACHE).map(name => caches.delete(name)))
}

async function kept(path: string) {
  // respondWith needs a Response, so a missing entry becomes a network error instead of undefined.
  return (await caches.match(path)) ?? Response.error()
}

async function acknowledge(key: string) {
  await call('push.ack', key).catch(() => undefined)
}

async function press(notification: Notification, act: string, button: PushButton) {
  // The tapped notification is already closed, so each failure along this chain ends in a sentence
  // that the new one can show.
  const text = await call('push.act', act, button)
    .then(response => response.json())
    .then(outcomeText)
    .catch(() => "Couldn't reach VexoKX. Open it to finish.")
  const { title, options } = drawOutcome(text, notification)
  await show(title, options)
}

async function openLink(to = '/') {
  const link = ownLink(to, self.location.origin)
  if (!link) return
  // Stored before any window is touched; if storing fails, the link is opened all the same.
  await remember(link).catch(() => undefined)

  const window = windowToUse(await self.clients.matchAll({ type: 'window', includeUncontrolled: true }))
  if (!window) return void (await self.clients.openWindow(link))

  await window.focus().catch(() => undefined)
  // A window's url is absolute while the link may be a bare path, so it is resolved first;
  // otherwise the comparison would never match.
  const address = new URL(link, self.location.origin).href
  if (window.url === address) return
  // navigate rejects for a window that this worker doesn't control, and includeUncontrolled lets
  // such windows in. The page is then told by message to open the link itself.
  const moved = await window.navigate(address).catch(() => null)
  if (!moved) window.postMessage({ vkx: 'open', link } satisfies OpenMessage)
}

async function remember(link: string) {
  const cache = await caches.open(CACHE)
  const tap: KeptLink = { link, at: Date.now() }
  // There is one key for all taps, so a later one replaces the link before it.
  await cache.put(
    KEPT_LINK,
    new Response(JSON.stringify(tap), { headers: { 'content-type': 'application/json' } }),
  )
}

/** The keys themselves prove who acts, so there is no session token. */
function call(fn: string, ...args: string[]) {
  return fetch('/api', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ t: '', fn, args } satisfies RpcEnvelope),
  })
}

function show(title: string, options: Drawn) {
  return self.registration.showNotification(title, options)
}
