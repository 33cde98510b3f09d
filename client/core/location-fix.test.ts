/*
 * Runs the location code against a fake `navigator` and fake timers. Each `watchPosition` call
 * adds a pair of triggers to `watches`; a test starts a fix, feeds readings or errors through
 * them, and checks what the promise gives. The length of `watches` tells how often the browser was
 * asked, which shows whether an earlier fix was used again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

type Fix = typeof import('./location-fix')

let fix: Fix
const watches: { read(acc: number): void; fail(code: number): void }[] = []
const cleared = vi.fn()

beforeEach(async () => {
  vi.useFakeTimers()
  // The last fix and a running warm-up live in the module; without a new copy, one test's fix
  // could answer the next test's punch.
  vi.resetModules()
  watches.length = 0
  stubNavigator('granted')
  fix = await import('./location-fix')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function stubNavigator(state: string) {
  vi.stubGlobal('navigator', {
    userAgent: 'Mozilla/5.0 (Macintosh)',
    maxTouchPoints: 0,
    geolocation: GEOLOCATION,
    permissions: { query: async () => ({ state }) },
  })
}

const GEOLOCATION = {
  clearWatch: cleared,
  watchPosition(read: (position: unknown) => void, fail: (error: unknown) => void) {
    return watches.push({
      read: accuracy => read({ coords: { latitude: 23.78, longitude: 90.41, accuracy } }),
      fail: code => fail({ code, PERMISSION_DENIED: 1 }),
    })
  },
}
/**
 * Gives a rejection back as a value and handles it at once, so none stands unhandled while the
 * timers advance.
 */
const settled = (promise: Promise<unknown>) =>
  promise.then(
    value => value,
    error => error,
  )

test('the best reading in 12 seconds counts, and an exact one at once', async () => {
  const progress = vi.fn()
  const slow = settled(fix.locate(progress))
  // 80 is no better than 65 and is dropped, so progress hears 65 and 30. Code 3 ends nothing; the
  // timer does, with 30.
  for (const acc of [65.2, 80, 30]) watches[0]?.read(acc)
  watches[0]?.fail(3)
  await vi.advanceTimersByTimeAsync(12_000)
  expect(await slow).toMatchObject({ lat: 23.78, acc: 30, dev: 'computer' })
  expect(progress.mock.calls.map(([acc]) => acc)).toEqual([65, 30])

  const quick = settled(fix.locate())
  watches[1]?.read(18)
  // One clearing for each fix so far. The late refusal below clears once more but can't change a
  // settled promise.
  expect(cleared).toHaveBeenCalledTimes(2)
  watches[1]?.fail(1)
  expect(await quick).toMatchObject({ acc: 18 })
})

test('a failed fix says what was wrong', async () => {
  const denied = settled(fix.locate())
  watches[0]?.fail(1)
  expect(await denied).toBe('denied')
  const nothing = settled(fix.locate())
  await vi.advanceTimersByTimeAsync(12_000)
  expect(await nothing).toBe('unavailable')
  vi.stubGlobal('isSecureContext', false)
  expect(await settled(fix.locate())).toBe('insecure')
  vi.stubGlobal('isSecureContext', true)
  vi.stubGlobal('navigator', { userAgent: '' })
  expect(await settled(fix.locate())).toBe('unsupported')
  expect(fix.locationErrorText('unsupported', 'check in')).toBe(
    "This device can't share its location. Use your phone to check in.",
  )
})

test.each([
  [45, 40, 1],
  [60, 40, 2],
  [45, 70, 2],
])('a punch after a fix of ±%i m, %i s old, asks the device %i times in all', async (acc, age, asked) => {
  // The second round asks `age` seconds after the first reading: for 40, 12 s of waiting plus 28
  // more. 45 m at 40 s is within 50 m and 60 s, so one watch serves both rounds.
  for (const wait of [age, 0]) {
    const punch = fix.locateForPunch()
    await vi.advanceTimersByTimeAsync(0)
    watches.at(-1)?.read(acc)
    await vi.advanceTimersByTimeAsync(12_000)
    await punch
    await vi.advanceTimersByTimeAsync(Math.max(0, wait * 1000 - 12_000))
  }
  expect(watches).toHaveLength(asked)
})

test('a warm-up runs once, only with permission, and a punch waits for it', async () => {
  stubNavigator('prompt')
  fix.warmUpFix()
  await vi.advanceTimersByTimeAsync(0)
  expect(watches).toHaveLength(0)

  stubNavigator('granted')
  fix.warmUpFix()
  fix.warmUpFix()
  await vi.advanceTimersByTimeAsync(0)
  const punch = fix.locateForPunch()
  watches[0]?.read(15)
  expect(await punch).toMatchObject({ acc: 15 })
  expect(watches).toHaveLength(1)
})

test('a punch during a warm-up goes with its first good reading', async () => {
  fix.warmUpFix()
  await vi.advanceTimersByTimeAsync(0)
  const punch = fix.locateForPunch()
  // 90 is over the 50 m limit; 45 lets the punch go while the watch runs on, so 30 is there for
  // the next punch.
  for (const acc of [90, 45]) watches[0]?.read(acc)
  expect(await punch).toMatchObject({ acc: 45 })
  watches[0]?.read(30)
  expect(await fix.locateForPunch()).toMatchObject({ acc: 30 })
  expect(watches).toHaveLength(1)
})

test.each([
  ['DENIED', 'denied', 0],
  ['UNAVAILABLE', 'unavailable', 0],
  ['BROKEN', 'unavailable', 1],
])('in the phone app, a failure %s gives %s', async (code, failure, browserAsked) => {
  const remove = vi.fn(async () => {})
  const locator = { addListener: async () => ({ remove }), locate: () => Promise.reject({ code }) }
  vi.stubGlobal('vkxPhone', { locator })
  // Without a progress callback no listener is added, and `remove` would never run. `BROKEN` falls
  // through to the browser, which gets no reading in 12 s.
  const answer = settled(fix.locate(() => {}))
  await vi.advanceTimersByTimeAsync(12_000)
  expect(await answer).toBe(failure)
  expect(watches).toHaveLength(browserAsked)
  expect(remove).toHaveBeenCalled()
})

test('whoever just set their home checks in from there without a second look', async () => {
  const home = fix.locate()
  watches[0]?.read(18)
  await home
  expect(await fix.locateForPunch()).toMatchObject({ acc: 18 })
  expect(watches).toHaveLength(1)
})
