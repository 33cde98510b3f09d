/*
 * Tests the trouble dialog with a scripted service and fake timers, so that the looks at the
 * phone's state happen at known moments. Each test opens the dialog with a trouble, lets time pass
 * and checks the words shown and the number of calls. The last one tries the choice of device help
 * directly, without rendering.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { deviceHelp } from './device-help'
import { type LocationTrouble, LocationTroubleDialog } from './location-trouble-dialog'

beforeEach(() => {
  clearReadCache()
  fakeScreen()
  // The timers must be faked before a dialog is rendered, or the wait between looks would run in
  // real time.
  vi.useFakeTimers()
})
afterEach(() => {
  // Unmounting comes first, so that a waiting look is cleared while the fake timers that hold it
  // are still in place.
  cleanup()
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

const ROUGH: LocationTrouble = { dir: 'out', why: 'rough', acc: 400 }
/**
 * Runs the timers inside act and lets the promises between them settle, so the state set after an
 * answer is rendered before the next check.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))

/** The phone's state at each look of the computer. */
function open(trouble: LocationTrouble, looks: ({ done: boolean; expired: boolean } | Error)[]) {
  const service = fakeService(({ fn }) => {
    if (fn === 'time.punch.handoff') return { ok: true, data: { token: 't1', url: 'https://vkx.test/?t=t1' } }
    // Each status call takes the next look from the list, and an Error in it becomes a failed
    // answer. The list has to cover all looks the test lets happen.
    const look = looks.shift()
    return look instanceof Error ? { ok: false, code: 'busy', error: '' } : { ok: true, data: look }
  })
  const onDoneOnPhone = vi.fn()
  const props = { onClose: () => {}, onTryAgain: () => {}, onDoneOnPhone }
  render(<LocationTroubleDialog trouble={trouble} {...props} />)
  return { service, onDoneOnPhone }
}

test('the computer hears what the phone has done, also after a look that failed', async () => {
  const waiting = { done: false, expired: false }
  const said = vi.spyOn(toast, 'success')
  const { service, onDoneOnPhone } = open(ROUGH, [waiting, new Error(), { done: true, expired: false }])
  expect(screen.getByRole('heading', { name: "This device can't find you exactly" })).toBeTruthy()
  // Looks come at about 2000 and 4000 ms: the first is still waiting, the second fails. Neither
  // may report the punch as done.
  await pass(4100)
  expect(onDoneOnPhone).not.toHaveBeenCalled()
  // Now at 6100 ms, past the third look, which finds it done.
  await pass(2000)
  expect(said).toHaveBeenCalledWith('Checked out from your phone.')
  expect(onDoneOnPhone).toHaveBeenCalledOnce()
  await pass(10_000)
  // One call for the handoff and three looks. The further 10 seconds add none, so the looking has
  // ended.
  expect(service.sent).toHaveLength(4)
})

test('an expired code says so and is looked at no more', async () => {
  const { service } = open({ dir: 'in', why: 'denied' }, [{ done: false, expired: true }])
  expect(screen.getByRole('heading', { name: 'Allow location to check in' })).toBeTruthy()
  await pass(9000)
  expect(screen.getByText('The code expired. Close and try again for a new one.')).toBeTruthy()
  // One handoff and one look: in 9 seconds there would be room for four looks if expiry didn't
  // stop them.
  expect(service.sent).toHaveLength(2)
})

test('a phone tells how to turn its location on, and shows no code to scan with itself', async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (Linux; Android 15) Mobile')
  const { service } = open(ROUGH, [])
  await pass(100)
  expect(screen.getByRole('heading', { name: 'Turn on location on this Android phone' })).toBeTruthy()
  expect(screen.queryByText(/your phone's camera/)).toBeNull()
  expect(service.sent).toEqual([])
})

// The first two descriptions each fit two patterns, so they guard the order of the list. The last
// fits none and gets the general help.
test.each([
  ['Mozilla/5.0 (Linux; Android 15) Windows', 'On this Android phone'],
  ['Mozilla/5.0 (iPad; CPU OS 18_0 like Mac OS X)', 'On this iPhone'],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)', 'On this Mac'],
  ['Mozilla/5.0 (X11; Linux x86_64)', 'On this device'],
])('%s gets the help of its own system', (userAgent, title) => {
  expect(deviceHelp(userAgent).title).toBe(title)
})
