/*
 * Drives the hook with faked window sizes, focus and timers, and reads the outcome from
 * `data-keyboard` on the root element.
 */
import { cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePhone } from '../../core/phone/fake-phone'
import { useKeyboardFlag } from './use-keyboard-flag'

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('innerWidth', 390)
  vi.stubGlobal('innerHeight', 800)
  document.body.innerHTML = '<input id="name"><input id="agreed" type="checkbox">'
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  window.vkxPhone = undefined
})

function sizeTo(height: number, width = 390) {
  vi.stubGlobal('innerHeight', height)
  vi.stubGlobal('innerWidth', width)
  dispatchEvent(new Event('resize'))
  vi.advanceTimersByTime(200)
  return document.documentElement.hasAttribute('data-keyboard')
}
const focus = (id: string) => {
  document.getElementById(id)?.focus()
  // A change of focus is measured after 150 ms and one more frame; 200 ms covers both.
  vi.advanceTimersByTime(200)
}

test('the keyboard is open while somebody types in a page that became much lower', () => {
  renderHook(useKeyboardFlag)
  expect(sizeTo(600)).toBe(false)
  focus('agreed')
  expect(sizeTo(600)).toBe(false)
  focus('name')
  // Against the full height of 800, 700 is 100 lower and passes for a browser bar, while 600 is
  // 200 lower and beyond the 150 allowed.
  expect([sizeTo(700), sizeTo(600)]).toEqual([false, true])
  // the phone was turned
  expect(sizeTo(390, 800)).toBe(false)
})

test('what the phone app says of its keyboard counts alone', () => {
  let tell = (_open: boolean) => {}
  fakePhone({
    onKeyboard(hear) {
      tell = hear
      return () => {}
    },
  })
  // The phone has to be faked before this, since the hook subscribes once, on mount.
  renderHook(useKeyboardFlag)
  tell(true)
  expect(sizeTo(800)).toBe(true)
  tell(false)
  focus('name')
  // By measure this would be an open keyboard, 300 lower with a text field in focus, but the phone
  // said closed.
  expect(sizeTo(500)).toBe(false)
})
