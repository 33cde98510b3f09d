/*
 * Drives watchLeaving with a pretended document and a fake clock, and checks the line that
 * browserLine makes of a user agent. A test sets `page`, dispatches the matching event, lets time
 * pass and compares what reached `sent`. The state has to change before the event, because the
 * listeners read it at the moment they are called.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { LeaveSignal } from '../../../../model/careers/methods'
import { browserLine } from './browser-line'
import { watchLeaving } from './use-leave-signals'

let sent: LeaveSignal[]
let stop: () => void
const page = { isHidden: false, hasFocus: true, full: null as Element | null }

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(page, { isHidden: false, hasFocus: true, full: null })
  vi.spyOn(document, 'hidden', 'get').mockImplementation(() => page.isHidden)
  vi.spyOn(document, 'hasFocus').mockImplementation(() => page.hasFocus)
  Object.defineProperty(document, 'fullscreenElement', { configurable: true, get: () => page.full })
  sent = []
  // push returns the new length, so the first signal is called 1 and the second 2, and `back` can
  // be checked against that.
  stop = watchLeaving(
    () => 'b1',
    async signal => ({ ref: sent.push(signal) }),
  )
})
afterEach(() => {
  // Goes first, while the clock is still the fake one that holds the timeout to be cleared.
  stop()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const happen = (name: string, target: EventTarget = document) => target.dispatchEvent(new Event(name))
function hide(isHidden: boolean) {
  page.isHidden = isHidden
  happen('visibilitychange')
  // No time passes, but the promise of `send` settles, so the leaving has its ref before the test
  // goes on.
  return seconds(0)
}

test('leaving, coming back, and the first paste after it are told', async () => {
  happen('copy')
  await seconds(30)
  await hide(true)
  await hide(false)
  await seconds(59)
  happen('paste')
  // The first paste uses up the return, so this one adds nothing.
  happen('paste')
  expect(sent).toEqual([
    { tab: 1, how: 'hidden', block: 'b1', env: browserLine(), copyAgo: 30 },
    { back: 1 },
    { back: 1, pasteAfter: 59 },
  ])
})

test('another window in front counts after two seconds', async () => {
  page.hasFocus = false
  happen('blur', window)
  await seconds(1.9)
  happen('focus', window)
  // Focus came back at 1.9 s and cleared the check that was due at 2 s.
  await seconds(5)
  expect(sent).toEqual([])
  happen('blur', window)
  await seconds(2)
  expect(sent).toMatchObject([{ how: 'blur', left: 2000 }])
})

test('whoever leaves full screen still has the page before them', async () => {
  page.full = document.body
  happen('fullscreenchange')
  page.full = null
  happen('fullscreenchange')
  // Leaving full screen got ref 1 and this hiding gets 2, so the return names 2.
  await hide(true)
  await hide(false)
  expect(sent).toMatchObject([{ how: 'fullscreen' }, { how: 'hidden' }, { back: 2 }])
})

const SAFARI = 'AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.4'
// Names overlap: the Edge line also says Chrome and Safari, and a Macintosh with five touch points
// is expected to be a tablet.
test.each([
  ['Mozilla/5.0 (Linux; Android 14; K) Chrome/126.0 Mobile Safari/537.36', 'Chrome 126 · Android 14 · Phone'],
  [
    'Mozilla/5.0 (Linux; Android 13; K) SamsungBrowser/25.0 Chrome/121.0 Safari/537.36',
    'Samsung Internet 25 · Android 13 · Tablet',
  ],
  [
    `Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) ${SAFARI} Mobile Safari/604.1`,
    'Safari 17 · iOS 17 · Phone',
  ],
  [
    `Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) ${SAFARI} Safari/605.1.15`,
    'Safari 17 · iPadOS · Tablet',
    5,
  ],
  [
    'Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/126.0 Safari/537.36 Edg/126.0',
    'Edge 126 · Windows · Computer',
  ],
])('%s', (userAgent, line, maxTouchPoints = 0) => {
  const screen = { innerWidth: 390, innerHeight: 844 } as Window & typeof globalThis
  expect(browserLine({ userAgent, maxTouchPoints } as Navigator, screen)).toBe(`${line} · 390×844`)
})
