/*
 * Checks how a browser is recognised and named, and how bytes are written for the push keys. The
 * navigator is replaced for each case, so the results don't depend on the machine that runs the
 * tests.
 */
import { expect, test, vi } from 'vitest'
import { browserKind, deviceKind } from '../../core/device'
import { toBase64Url, webAppLabel } from './web-push'

const MAC =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.4 Safari/605.1.15'
const WINDOWS = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/131.0 Safari/537.36'

// The first two cases share one user agent: 5 touch points make it an iPad, 0 a Mac.
test.each([
  ['an iPad that asks for desktop pages', MAC, 5, 'iphone', 'safari', 'Safari on iPad'],
  ['a Mac', MAC, 0, 'computer', 'safari', 'Safari on Mac'],
  [
    'Edge, which also names Chrome and Safari',
    `${WINDOWS} Edg/131.0`,
    0,
    'computer',
    'edge',
    'Edge on Windows',
  ],
  ['Chrome, which also names Safari', WINDOWS, 10, 'computer', 'chrome', 'Chrome on Windows'],
  [
    'a phone',
    'Mozilla/5.0 (Android 14; Mobile) Firefox/133.0',
    5,
    'android',
    'firefox',
    'Firefox on Android',
  ],
  ['something new', 'Browsey/1.0', 0, 'computer', 'other', 'Browser'],
])('%s', (_, userAgent, maxTouchPoints, device, browser, label) => {
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints })
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  expect([deviceKind(), browserKind(), webAppLabel()]).toEqual([device, browser, label])
})

test('keys travel in the alphabet of addresses', () => {
  // Plain Base64 gives '+//+AQ==' for these bytes; both special characters are swapped and the
  // padding is dropped.
  expect(toBase64Url(new Uint8Array([251, 255, 254, 1]).buffer)).toBe('-__-AQ')
  expect(toBase64Url(null)).toBe('')
})
