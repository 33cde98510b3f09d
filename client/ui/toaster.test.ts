/*
 * Importing the toaster module is enough to wrap toast's methods, so the test renders nothing.
 */
import { toast } from 'sonner'
import { expect, test, vi } from 'vitest'
import { setHapticsPlayer } from '../core/haptics'
import './toaster'

test('a phone lets the outcome of a step be felt', () => {
  vi.useFakeTimers()
  const felt = vi.fn()
  setHapticsPlayer(felt)
  for (const show of [toast.success, toast.warning, toast.error, toast.info]) {
    vi.advanceTimersByTime(1000)
    show('Done')
  }
  // Four toasts give three calls, since toast.info isn't wrapped.
  expect(felt.mock.calls.flat()).toEqual(['success', 'warn', 'fail'])
})
