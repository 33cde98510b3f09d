export type DeviceKind = 'android' | 'iphone' | 'computer'

export function deviceKind(): DeviceKind {
  const { userAgent, maxTouchPoints } = navigator
  if (/android/i.test(userAgent)) return 'android'
  // an iPad that asks for desktop pages says it's a Mac
  const isIpad = /macintosh/i.test(userAgent) && maxTouchPoints > 1
  return isIpad || /iphone|ipad|ipod/i.test(userAgent) ? 'iphone' : 'computer'
}

export const isAppleMobile = () => deviceKind() === 'iphone'

type BrowserKind = 'edge' | 'firefox' | 'chrome' | 'safari' | 'other'

/** Most browsers also name those whose pages they can show, so the order counts. */
export function browserKind(): BrowserKind {
  const marks = { edge: 'Edg/', firefox: 'Firefox/', chrome: 'Chrome/', safari: 'Safari/' } as const
  const kinds = Object.keys(marks) as (keyof typeof marks)[]
  return kinds.find(kind => navigator.userAgent.includes(marks[kind])) ?? 'other'
}

/** Opened as an app of its own, from a home screen, Dock or taskbar. */
export const isStandalone = () =>
  matchMedia('(display-mode: standalone)').matches ||
  (navigator as { standalone?: boolean }).standalone === true

export const prefersReducedMotion = () =>
  typeof matchMedia === 'function' && matchMedia('(prefers-reduced-motion: reduce)').matches

/** Not on a slow line, nor where somebody pays for what they don't look at. */
export function mayFetchAhead() {
  const { connection } = navigator as { connection?: { saveData?: boolean; effectiveType?: string } }
  return !connection?.saveData && !/(^|-)2g$/.test(connection?.effectiveType ?? '')
}
