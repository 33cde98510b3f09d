import { browserKind, deviceKind, isAppleMobile, isStandalone } from '../../core/device'
import { rpc } from '../../core/rpc'

/** A build setting; without it messages reach phones only. */
export const webPushSupported = () => import.meta.env.VITE_WEB_PUSH === 'on'

const WORKER_PATIENCE = 4_000

let key: Promise<string> | undefined

/** What there is to ask of somebody before this browser can take messages. */
export async function webPushState(): Promise<'unsupported' | 'add-to-home' | 'ask' | 'on' | 'denied'> {
  if (!webPushSupported() || !(await webPushKey())) return 'unsupported'
  if (isAppleMobile() && !isStandalone()) return 'add-to-home'
  if (!('Notification' in window && 'PushManager' in window)) return 'unsupported'
  return { default: 'ask', granted: 'on', denied: 'denied' }[Notification.permission] as 'ask'
}

/** Whether this browser takes messages from now on. */
export async function askWebPush() {
  try {
    const [serviceKey, registration] = await Promise.all([webPushKey(), webPushRegistration()])
    if (!serviceKey || !registration) return false
    if ((await Notification.requestPermission()) !== 'granted') return false
    return await registerWebPush(await ensureSubscription(registration, serviceKey))
  } catch {
    return false
  }
}

/** Registers again a browser that was allowed to take messages earlier. */
export async function refreshWebPush() {
  if (webPushSupported() && 'Notification' in window && Notification.permission === 'granted')
    await askWebPush()
}

/** No company reaches this browser any more, until somebody signs in here again. */
export async function stopWebPush() {
  const registration = webPushSupported() && (await navigator.serviceWorker?.getRegistration())
  if (registration) await (await registration.pushManager.getSubscription())?.unsubscribe()
}

function webPushKey() {
  key ??= rpc('push.webKey').then(
    answer => answer.key,
    () => {
      key = undefined
      return ''
    },
  )
  return key
}

async function webPushRegistration() {
  if (!webPushSupported() || !(await navigator.serviceWorker?.getRegistration())) return undefined
  return Promise.race([
    navigator.serviceWorker.ready,
    new Promise<undefined>(resolve => setTimeout(resolve, WORKER_PATIENCE)),
  ])
}

/** A subscription made for another key of the service never gets a message. */
async function ensureSubscription({ pushManager }: ServiceWorkerRegistration, serviceKey: string) {
  const current = await pushManager.getSubscription()
  if (current && toBase64Url(current.options.applicationServerKey) === serviceKey) return current
  await current?.unsubscribe()
  return pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: serviceKey })
}

async function registerWebPush(subscription: PushSubscription) {
  const { ok } = await rpc('push.register', {
    platform: 'web',
    endpoint: subscription.endpoint,
    keys: {
      p256dh: toBase64Url(subscription.getKey('p256dh')),
      auth: toBase64Url(subscription.getKey('auth')),
    },
    actions: canShowActions(),
    app: webAppLabel(),
  })
  return ok
}

export function toBase64Url(bytes: ArrayBuffer | null) {
  const text = String.fromCharCode(...new Uint8Array(bytes ?? new ArrayBuffer()))
  return btoa(text).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '')
}

const canShowActions = () => ((Notification as { maxActions?: number }).maxActions ?? 0) > 0

/** How the list of somebody's devices calls this one. */
export function webAppLabel() {
  const system = systemName()
  const browserName = BROWSER_NAMES[browserKind()]
  if (isAppleMobile() && isStandalone()) return `${system} Home Screen app`
  return system ? `${browserName} on ${system}` : browserName
}

function systemName() {
  const { userAgent } = navigator
  if (isAppleMobile()) return /ipad|macintosh/i.test(userAgent) ? 'iPad' : 'iPhone'
  if (deviceKind() === 'android') return 'Android'
  if (userAgent.includes('Mac OS X')) return 'Mac'
  return ['Windows', 'Linux'].find(name => userAgent.includes(name))
}

const BROWSER_NAMES = {
  edge: 'Edge',
  firefox: 'Firefox',
  chrome: 'Chrome',
  safari: 'Safari',
  other: 'Browser',
}
