/*
 * Posts faults of the client to the service. `reportUncaughtErrors` hooks two window events and
 * passes them to `reportClientError`, which filters, counts and cuts before it sends and can also
 * be called directly. The `sent` set is both the memory of reported faults and the counter against
 * `MOST`.
 */
import { pageKeyFromAddress } from '../../core/address'
import { getToken } from '../../core/identity'
import { phoneShell } from '../../core/phone/phone-shell'
import { SERVICE_ORIGIN } from '../../core/service-origin'
import { WEB_BUILD } from './reload-into-new-build'

type Kind = 'error' | 'rejection' | 'boundary' | 'manual'

const MOST = 10
const NOT_OURS =
  /Failed to fetch|NetworkError|Load failed|The network connection was lost|AbortError|Can't reach VexoKX/i

const sent = new Set<string>()

/** Tells the service that something broke here: each fault once, ten in a page load, never a lost connection. */
export function reportClientError(error: unknown, kind: Kind = 'manual', { stack }: { stack?: string } = {}) {
  // Cut before the key is made, so messages that agree in their first 500 characters count as one
  // fault.
  const msg = textOf(error).slice(0, 500)
  const key = `${kind}|${msg}`
  // Tested before `add`, so a lost connection uses up none of the ten. With the kind in the key,
  // one message can go once as `error` and once as `rejection`.
  if (NOT_OURS.test(msg) || sent.has(key) || sent.size >= MOST) return
  sent.add(key)
  const report = {
    t: getToken() || undefined,
    kind,
    msg,
    stack: (stack ?? (error instanceof Error ? error.stack : '') ?? '').slice(0, 4000),
    page: pageKeyFromAddress(),
    build: WEB_BUILD || 'app',
    platform: phoneShell()?.platform ?? 'web',
    ua: navigator.userAgent.slice(0, 300),
  }
  // `keepalive` lets the request outlive the page. Without the empty catch, a failed report would
  // itself come back through `unhandledrejection`.
  fetch(`${SERVICE_ORIGIN}/api/client-errors`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(report),
    credentials: 'omit',
    keepalive: true,
  }).catch(() => {})
}

export function reportUncaughtErrors() {
  addEventListener('error', ({ error, message, filename, lineno, colno }) => {
    // Browsers tell only `Script error.` of faults in scripts from another origin, which leaves
    // nothing to trace.
    if ((!error && !message) || /^Script error\.?$/.test(message)) return
    reportClientError(error ?? message, 'error', {
      stack: error?.stack ?? [filename, lineno, colno].join(':'),
    })
  })
  addEventListener('unhandledrejection', ({ reason }) => {
    // a refusal of the service that a screen didn't show is no fault of the code
    if (typeof reason?.code === 'string' && reason.code !== 'error') return
    reportClientError(reason, 'rejection')
  })
}

function textOf(error: unknown) {
  if (error instanceof Error) return `${error.name}: ${error.message}`
  if (typeof error === 'string') return error
  try {
    // `JSON.stringify` gives undefined for undefined or a function, and throws on a cycle;
    // `String` steps in for both.
    return JSON.stringify(error) ?? String(error)
  } catch {
    return String(error)
  }
}
