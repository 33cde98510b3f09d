/*
 * Checks the app lock against a fake phone: what its way of unlocking is called, then turning the
 * lock on and the screen's return after time away. The tests share owner.isThere, which decides
 * whether authenticate resolves or rejects; it and localStorage are reset before each test.
 */
import { act, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakePhone } from '../../core/phone/fake-phone'
import type { Biometry } from '../../core/phone/phone-shell'
import { lockOn, setLock, unlockName } from './app-lock'
import { startLock } from './lock-screen'

const owner = { isThere: true }
const authenticate = vi.fn(async () => {
  if (!owner.isThere) throw new Error('Cancelled')
})

const lockOf = (isAvailable: boolean, deviceIsSecure: boolean, kind: Biometry) => ({
  check: async () => ({ isAvailable, deviceIsSecure, kind }),
  authenticate,
})

const dialog = () => screen.queryByRole('dialog', { name: 'VexoKX is locked' })

beforeEach(() => {
  localStorage.clear()
  owner.isThere = true
})

// Iris has no name of its own, so a secure phone falls back to the passcode.
test.each([
  [true, true, 'faceId', 'Face ID'],
  [true, true, 'iris', 'your passcode'],
  [false, true, 'none', 'your passcode'],
  [false, false, 'none', undefined],
] as const)('a phone with biometry %s, lock %s and %s unlocks with %s', async (has, isSecure, kind, name) => {
  fakePhone({ lock: lockOf(has, isSecure, kind) })
  expect(await unlockName()).toBe(name)
})

test('only the owner turns the lock on; it comes back after a minute away', async () => {
  const phone = fakePhone({ lock: lockOf(true, true, 'fingerprint') })
  owner.isThere = false
  expect([await setLock(true), lockOn()]).toEqual([false, false])
  owner.isThere = true
  expect([await setLock(true), lockOn()]).toEqual([true, true])

  // Only the date is faked: findByRole and userEvent still need real timers.
  vi.useFakeTimers({ toFake: ['Date'] })
  // The screen asks for the owner as it mounts; that has to fail, or the button would be gone
  // before the click.
  owner.isThere = false
  await act(async () => startLock())
  const unlock = await screen.findByRole('button', { name: 'Unlock with fingerprint' })
  owner.isThere = true
  await userEvent.click(unlock)
  expect(dialog()).toBeNull()

  owner.isThere = false
  const goFor = (ms: number) =>
    act(async () => {
      phone.happens.active(false)
      vi.advanceTimersByTime(ms)
      phone.happens.active(true)
    })
  // Each absence counts from its own start, so 59 and 61 seconds don't add up: only the second
  // reaches the limit of 60.
  await goFor(59_000)
  expect(dialog()).toBeNull()
  await goFor(61_000)
  expect(dialog()).not.toBeNull()
  vi.useRealTimers()
})
