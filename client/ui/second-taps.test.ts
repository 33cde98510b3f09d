/*
 * Clicks a button three times: once in an open dialog, which counts, and twice after it is marked
 * closed, which doesn't. The second click has no detail, as from a key.
 */
import { expect, test, vi } from 'vitest'
import { catchSecondTaps } from './second-taps'

test('a panel that closes does nothing again, whether by a second press or by Enter', () => {
  catchSecondTaps()
  document.body.innerHTML = '<div role="dialog" data-state="open"><button>Close the lead</button></div>'
  const save = vi.fn()
  const button = document.querySelector('button')
  button?.addEventListener('click', save)
  button?.click()
  document.querySelector('[role=dialog]')?.setAttribute('data-state', 'closed')
  button?.click()
  button?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }))
  expect(save).toHaveBeenCalledTimes(1)
})
