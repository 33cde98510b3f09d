/*
 * Checks when a button is felt and when it grows on small screens. A fake player counts the taps
 * and fake timers set the gaps between presses.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { setHapticsPlayer } from '../core/haptics'
import { Button } from './button'

afterEach(() => {
  cleanup()
  vi.useRealTimers()
  // The player outlives a render, so it's taken out before the next test.
  setHapticsPlayer(undefined)
})

test('the main button is felt, once for presses close together; others only when asked', () => {
  vi.useFakeTimers({ now: 1_000_000 })
  const felt = vi.fn()
  const pressed = vi.fn()
  setHapticsPlayer(felt)
  render(
    <>
      <Button onClick={pressed}>Save</Button>
      <Button variant="ghost">Cancel</Button>
      <Button variant="destructive" haptic>
        Delete
      </Button>
    </>,
  )
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))

  press('Save')
  vi.advanceTimersByTime(30)
  press('Save')
  // Two presses 30 ms apart give one tap, but both reach `onClick`.
  expect([felt.mock.calls.length, pressed.mock.calls.length]).toEqual([1, 2])

  // Now 70 ms after the tap, so "Cancel" stays silent for its variant, not for being too soon;
  // "Delete" at the same moment is felt.
  vi.advanceTimersByTime(40)
  press('Cancel')
  expect(felt).toHaveBeenCalledTimes(1)
  press('Delete')
  expect(felt).toHaveBeenCalledTimes(2)
})

test('grows for thumbs unless its height was set', () => {
  render(
    <>
      <Button size="sm">Own</Button>
      <Button size="sm" className="px-1 h-7">
        Set
      </Button>
    </>,
  )
  // Split into whole names, so `h-9` within `max-sm:h-9` doesn't count as a match.
  const look = (name: string) => screen.getByRole('button', { name }).className.split(' ')
  expect(look('Own')).toContain('max-sm:h-9')
  expect(look('Set')).toContain('h-7')
  expect(look('Set')).not.toContain('max-sm:h-9')
})
