/*
 * Drives `usePeekGestures` with keys, mouse and finger on a small page and checks when it calls
 * `open` and `close`. The buttons carry their target as JSON, a page key followed by its params.
 * `fireEvent` returns false once a handler has prevented the default, which is how the tests see
 * that Space was taken. Fake timers measure the hold, and a click handler on the body counts the
 * presses that get through.
 */
import { cleanup, fireEvent, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { usePeekGestures } from './use-peek-gestures'

const open = vi.fn()
const close = vi.fn()
const press = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  document.body.innerHTML = `
    <button id="karim" data-peek-to='["people.profile",{"id":"karim"}]'><b>Karim</b></button>
    <button id="salma" data-peek-to='["people.profile",{"id":"salma"}]' data-peek-touch="off"></button>
    <button id="pay" data-peek-to='["payroll",{}]'></button>
    <button id="broken" data-peek-to='people'></button>
    <button id="plain"></button>
    <input id="field">`
  document.body.onclick = press
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  // The mocks are shared by all tests, so without this a count would include calls from the test
  // before.
  vi.clearAllMocks()
})

const at = (id: string) => document.getElementById(id) as HTMLElement
const listen = (isOpen = false) =>
  renderHook(() => usePeekGestures({ isOpen, allows: page => page !== 'payroll', open, close }))
/** Whether the page still gets the key. */
const space = (target: HTMLElement = document.body, how = {}) =>
  fireEvent.keyDown(target, { key: ' ', ...how })
const KARIM = { page: 'people.profile', params: { id: 'karim' } }

test('Space looks into what lies under the mouse, or has the focus', () => {
  listen()
  // The pointer enters the inner `<b>`, so the link has to be found on an element around it.
  fireEvent.pointerOver(at('karim').firstElementChild as Element, { pointerType: 'mouse' })
  expect(space()).toBe(false)
  at('salma').focus()
  // The mouse was last over `karim`, yet the focused `salma` wins; its `data-peek-touch="off"`
  // doesn't hold back the keyboard.
  space(at('salma'))
  expect(open.mock.calls.map(([to]) => to.params.id)).toEqual(['karim', 'salma'])
})

test.each([
  ['a broken link', 'broken', {}],
  ["a page one can't open", 'pay', {}],
  ['a key held down', 'karim', { repeat: true }],
  ['another shortcut', 'karim', { ctrlKey: true }],
])('Space keeps its meaning for %s', (_name, id, how) => {
  listen()
  fireEvent.pointerOver(at(id), { pointerType: 'mouse' })
  expect(space(document.body, how)).toBe(true)
  expect(open).not.toHaveBeenCalled()
})

test('Space closes the panel, but types a blank in a field and presses a button inside', () => {
  document.body.insertAdjacentHTML('beforeend', '<div data-peek-panel><button id="edit"></button></div>')
  listen(true)
  expect(space(at('field'))).toBe(true)
  at('edit').focus()
  expect(space(at('edit'))).toBe(true)
  expect(close).not.toHaveBeenCalled()
  // With the panel open, Space on another row closes it and doesn't look into that row.
  at('karim').focus()
  expect(space(at('karim'))).toBe(false)
  expect([close, open].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
})

test('Space is left to a dialog for as long as it lies over the page', () => {
  document.body.insertAdjacentHTML('beforeend', '<div id="dialog" role="dialog" data-state="open"></div>')
  listen()
  at('karim').focus()
  expect(space(at('karim'))).toBe(true)
  // Nothing renders the hook again here, so the dialog has to be looked for at each key press.
  at('dialog').remove()
  expect(space(at('karim'))).toBe(false)
  expect(open).toHaveBeenCalledTimes(1)
})

const finger = { pointerType: 'touch', clientX: 20, clientY: 20 }

test('a finger held for 450 ms looks into a row without opening it, once', () => {
  listen()
  fireEvent.pointerDown(at('karim'), finger)
  vi.advanceTimersByTime(449)
  expect(open).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(open).toHaveBeenCalledWith(KARIM)
  fireEvent.pointerUp(at('karim'), finger)
  // The click that ends the hold is swallowed before it reaches the body; the next one counts
  // again.
  fireEvent.click(at('karim'))
  expect(press).not.toHaveBeenCalled()
  fireEvent.click(at('karim'))
  expect(press).toHaveBeenCalledTimes(1)
})

test('the tap after a hold counts, also when the hold ended without a click', () => {
  listen()
  fireEvent.pointerDown(at('karim'), finger)
  vi.advanceTimersByTime(450)
  fireEvent.pointerUp(at('karim'), finger)
  // No click followed the hold, so this new touch must end the swallowing, or the tap on `plain`
  // would be lost.
  fireEvent.pointerDown(at('plain'), finger)
  fireEvent.click(at('plain'))
  expect(press).toHaveBeenCalledTimes(1)
})

// Moving from x 20 to 29, 9 pixels, is enough to give up the hold.
test.each([
  ['moves on', 'karim', () => fireEvent.pointerMove(at('karim'), { ...finger, clientX: 29 })],
  ['lifts', 'karim', () => fireEvent.pointerUp(at('karim'), finger)],
  ['holds what refuses it', 'salma', () => {}],
])('a finger that %s opens nothing', (_name, id, act) => {
  listen()
  fireEvent.pointerDown(at(id), finger)
  act()
  // Well past the 450 ms of a hold, so a timer still running would have fired.
  vi.advanceTimersByTime(1_000)
  expect(open).not.toHaveBeenCalled()
})
