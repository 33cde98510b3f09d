import { AI_APPS, type AiAppId, LOCAL_APP } from '../../../model/ai-apps/ai-apps'

interface Place {
  /** its name, which comes from the address alone: apps may call themselves anything */
  app: string
  under: AiAppId
  host: string
  /** it runs on the computer of whoever connects it */
  loopback: boolean
}

/** The app that an address leads to, if it's one to which people may be sent back. */
export function placeAt(address: string, known: readonly (readonly [app: string, place: string])[]) {
  const url = URL.canParse(address) ? new URL(address) : undefined
  if (!url || url.username || url.password || url.hash) return undefined
  if (url.protocol === 'http:' && LOOPBACK.has(url.hostname))
    return { app: LOCAL_APP, under: 'claude', host: url.host, loopback: true } satisfies Place
  // an encoded slash or dot may lead elsewhere once it's read there
  if (url.protocol !== 'https:' || url.search || url.pathname.includes('%')) return undefined
  const path = url.host + url.pathname
  const [id] =
    known.find(([, place]) => path === place || (place.endsWith('/') && path.startsWith(place))) ?? []
  const app = AI_APPS.find(one => one.id === id)
  return app && ({ app: app.name, under: app.id, host: url.host, loopback: false } satisfies Place)
}

const LOOPBACK = new Set(['localhost', '127.0.0.1', '[::1]'])

/** Apps on a computer take whichever port is free. */
export function isSamePlace(asked: string, registered: string) {
  if (asked === registered) return true
  if (!URL.canParse(asked) || !URL.canParse(registered)) return false
  const [one, other] = [new URL(asked), new URL(registered)]
  if (one.protocol !== 'http:' || !LOOPBACK.has(one.hostname)) return false
  one.port = other.port
  return one.href === other.href
}
